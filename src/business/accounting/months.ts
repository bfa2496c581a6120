/** Which months the books are open for: this one, and the last one of the same year during the first working days. */

interface Today {
  /** "YYYY-MM-DD" */
  today: string;
  /** The working days for which the last month stays open are over. */
  isOver: boolean;
}

const monthOf = (date: string) => Number(date.slice(5, 7));

export const isLaterMonth = (date: string, today: string): boolean => date.slice(0, 7) > today.slice(0, 7);

export function isMonthOpen(date: string, { today, isOver }: Today): boolean {
  if (date.slice(0, 4) !== today.slice(0, 4) || isLaterMonth(date, today)) return false;
  const monthsAgo = monthOf(today) - monthOf(date);
  return monthsAgo === 0 || (monthsAgo === 1 && !isOver);
}
