/** Shares of the projects, by department and by place. */
import { roundTo } from '@/core/money';
import { homeAnswer } from '@/home/panels';

interface DepartmentInfo {
  /** The id of the organisation in charge. */
  chiefDept?: string;
  /** A code of the parameter type "home". */
  location?: string;
}

export const apiGetDepartmentInfoList = () =>
  homeAnswer<{ content: DepartmentInfo[]; totalElements: number }>('departmentInfo');

export interface Share {
  name: string;
  percent: number;
}

export const shareOf = (part: number, whole: number): number => (whole ? roundTo((part / whole) * 100) : 0);

interface Place {
  name: string;
  /** In the current language. */
  title?: string;
  children?: readonly Place[];
}

const holds = (place: Place, code: string): boolean =>
  place.name === code || Boolean(place.children?.some((one) => holds(one, code)));

/** Cities and their districts count under their province; what lies in none counts together. */
export function sharesByPlace(codes: readonly (string | undefined)[], provinces: readonly Place[]): Share[] {
  const counts = new Map<string, number>();
  for (const code of codes) {
    const name = (code && provinces.find((province) => holds(province, code))?.title) || '';
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  return [...counts].map(([name, count]) => ({ name, percent: shareOf(count, codes.length) }));
}
