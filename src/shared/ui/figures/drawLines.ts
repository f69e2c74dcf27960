import { CategoryScale, Chart, LinearScale, LineController, LineElement, PointElement, Tooltip } from 'chart.js'
import { chartColor } from './chartColors'

Chart.register(CategoryScale, LinearScale, LineController, LineElement, PointElement, Tooltip)

export interface Lines {
  /** Below the chart, from left to right. */
  labels: readonly string[]
  lines: readonly { name: string; values: readonly number[] }[]
}

/** Takes font and colours from where the canvas stands. To be destroyed by whoever calls it. */
export function drawLines(canvas: HTMLCanvasElement, { labels, lines }: Lines, labelCount: number) {
  const style = getComputedStyle(canvas)
  const [ink, line, sheet] = ['--ink', '--line', '--sheet'].map((name) => style.getPropertyValue(name))
  const font = { family: style.fontFamily, size: parseFloat(style.fontSize) }
  const fitting = Math.floor(canvas.parentElement!.clientWidth / (5 * font.size))
  const last = labels.length - 1
  const steps = Math.max(2, Math.min(labelCount, fitting)) - 1
  const stride = Math.max(1, Math.ceil(last / steps))
  return new Chart(canvas, {
    type: 'line',
    data: {
      labels: [...labels],
      datasets: lines.map(({ name, values }, place) => ({
        label: name,
        data: [...values],
        borderColor: chartColor(place),
        borderWidth: 2,
        cubicInterpolationMode: 'monotone',
        // a single day would be no line
        pointRadius: values.length > 1 ? 0 : 3,
        pointBackgroundColor: sheet,
        pointHoverRadius: 5,
        pointHoverBackgroundColor: sheet,
        pointHoverBorderWidth: 2,
      })),
    },
    options: {
      animation: false,
      maintainAspectRatio: false,
      // a finger that moves on scrolls the page
      events: ['click', 'mousemove', 'mouseout'],
      interaction: { mode: 'index', intersect: false },
      scales: {
        x: {
          // a single point stands in the middle
          offset: !last,
          // in even steps up to the last
          afterBuildTicks(axis) {
            axis.ticks = labels.flatMap((_, value) => ((last - value) % stride ? [] : { value }))
          },
          grid: { display: false },
          border: { display: false },
          ticks: {
            color: ink,
            font,
            autoSkip: false,
            maxRotation: 0,
            align: last ? 'inner' : 'center',
          },
        },
        y: {
          beginAtZero: true,
          suggestedMax: 4,
          grid: { color: line, drawTicks: false },
          border: { display: false },
          ticks: { color: ink, font, maxTicksLimit: 5, precision: 0, padding: 8 },
        },
      },
      plugins: { tooltip: { backgroundColor: ink, titleFont: font, bodyFont: font, padding: 10, boxPadding: 4 } },
    },
  })
}
