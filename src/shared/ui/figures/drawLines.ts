import { CategoryScale, Chart, LinearScale, LineController, LineElement, PointElement, Tooltip } from 'chart.js'
import { chartColor } from './chartColors'

Chart.register(CategoryScale, LinearScale, LineController, LineElement, PointElement, Tooltip)

export interface Lines {
  /** The texts below the chart, from left to right. */
  labels: readonly string[]
  lines: readonly { name: string; values: readonly number[] }[]
}

/** Draws a chart with the font and colours of the canvas' surroundings. The caller has to destroy it. */
export function drawLines(canvas: HTMLCanvasElement, { labels, lines }: Lines, labelCount: number) {
  const style = getComputedStyle(canvas)
  const [ink, line, sheet] = ['--ink', '--line', '--sheet'].map((name) => style.getPropertyValue(name))
  const font = { family: style.fontFamily, size: parseFloat(style.fontSize) }
  const fitting = Math.floor(canvas.parentElement!.clientWidth / (5 * font.size))
  const last = labels.length - 1
  const steps = Math.max(2, Math.min(labelCount, fitting)) - 1
  const stride = Math.max(1, Math.ceil(last / steps))
  /** Labels stand at equal distances, up to the last one. */
  const isDue = (place: number) => (last - place) % stride === 0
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
        // a line of one day would not be visible without a point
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
      // touch events are left out, so that a finger can scroll the page over the chart
      events: ['click', 'mousemove', 'mouseout'],
      interaction: { mode: 'index', intersect: false },
      scales: {
        x: {
          // a single point stands in the middle
          offset: !last,
          // The first tick's label begins at its point, which is right for the first point only: it always has a tick.
          afterBuildTicks(axis) {
            axis.ticks = labels.flatMap((_, value) => (value && !isDue(value) ? [] : { value }))
          },
          grid: { display: false },
          border: { display: false },
          ticks: {
            color: ink,
            font,
            autoSkip: false,
            callback: (place) => (isDue(Number(place)) ? labels[Number(place)] : ''),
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
