/** A point of a line: a group's amount in a period. */
export interface ChartRow {
  groupName: string;
  name: string;
  value: number;
}

/** "2026Q4": periods sort as texts. */
export const quarterOf = (day: string): string => `${day.slice(0, 4)}Q${Math.ceil(Number(day.slice(5, 7)) / 3)}`;

/** The quarter of a day and those before it, the earliest first. */
export function lastQuarters(day: string, count: number): string[] {
  const last = Number(day.slice(0, 4)) * 4 + Math.ceil(Number(day.slice(5, 7)) / 3) - 1;
  return Array.from({ length: count }, (_, at) => last - count + 1 + at).map(
    (quarter) => `${Math.floor(quarter / 4)}Q${(quarter % 4) + 1}`,
  );
}

/** Each group has an amount in each period, if only 0: lines would leap over what is missing. */
export const filled = (rows: readonly ChartRow[], periods: readonly string[]): ChartRow[] =>
  [...new Set(rows.map(({ groupName }) => groupName))].flatMap((groupName) =>
    periods.map(
      (name) => rows.find((row) => row.groupName === groupName && row.name === name) ?? { groupName, name, value: 0 },
    ),
  );
