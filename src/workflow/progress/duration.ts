import { trStr } from '@/core/utilsI18n';

const UNITS = [
  [24 * 60 * 60, '天', ' d '],
  [60 * 60, '小时', ' h '],
  [60, '分', ' min '],
  [1, '秒', ' s'],
] as const;

/** How long something took, from the largest unit that it reaches: "1小时0分5秒". */
export function durationText(from: string, to: string): string {
  let left = Math.max(0, Math.floor((timeOf(to) - timeOf(from)) / 1000));
  const first = UNITS.findIndex(([seconds]) => left >= seconds);
  const parts = UNITS.slice(first < 0 ? -1 : first).map(([seconds, chinese, english]) => {
    const count = Math.floor(left / seconds);
    left %= seconds;
    return count + trStr(chinese, english);
  });
  return parts.join('');
}

/** "2026-03-12 09:26:00" is a local time, whichever character stands between its numbers. */
const timeOf = (text: string) => new Date(text.replaceAll('-', '/')).getTime();
