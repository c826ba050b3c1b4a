/** A number with exactly these decimals, as the language writes it: "4.25" is "4,25" in French. */
export const numberText = (
  value: number,
  language: string | null | undefined,
  decimals: number,
  style: 'decimal' | 'percent' = 'decimal',
): string =>
  value.toLocaleString(language ?? undefined, {
    style,
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    useGrouping: false,
  });
