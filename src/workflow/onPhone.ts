const lists = import.meta.glob<readonly string[]>('/src/**/phoneProcesses.ts', {
  eager: true,
  import: 'phoneProcesses',
});
const whole = new Set(Object.values(lists).flat());

/** Whether the forms of a process are made for a phone, too. Of the others one gives one's opinion there. */
export const isWholeOnPhone = (process: string): boolean => whole.has(process.split(':')[0] ?? '');
