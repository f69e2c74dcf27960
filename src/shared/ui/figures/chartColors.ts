/** The colours of lines and parts by their place, the same in all charts. */
const chartColors = [
  ...['#5961F9', '#F02423', '#FFC700', '#EE6666', '#73C0DE'],
  ...['#3CA272', '#FC8452', '#9A60B4', '#ea7ccc'],
]
export const chartColor = (place: number) => chartColors[place % chartColors.length]
