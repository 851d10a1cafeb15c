/** To the cent: sums of prices carry traces such as 37.989999999999995. */
export const toCents = (yuan: number) => Math.round(Number((yuan * 100).toPrecision(12))) / 100

export const formatCents = (yuan: number) => toCents(yuan).toFixed(2)
