/**
 * What opens an operation besides a permission: a setting, a role that a parameter type lists, the first working days of a
 * month. The server checks all of them again.
 */
import { businessDate } from '@/core/clock';
import { signedInUser } from '@/core/user';
import { demandItems, getWeekdays } from '../params';
import { judgeRole1 } from './checks';

/** The value of a setting: what stands under "01" in its type. Rejects when it could not be read. */
export async function settingOf(typeName: string): Promise<string | undefined> {
  const item = (await demandItems(typeName)).find(({ name }) => name === '01');
  return item?.shortName || undefined;
}

/** Whether the user holds one of the roles that a type lists. */
export async function isListedRole(typeName: string): Promise<boolean> {
  const userRole = signedInUser().userRole?.flatMap(({ code }) => code ?? []);
  return (await judgeRole1({ roleParameter: await demandItems(typeName), userRole })) === '1';
}

export interface MonthStart {
  /** For how many working days it lasts; NaN where nobody has set it. */
  days: number;
  isOver: boolean;
}

/** The first working days of the month, as many as a setting says. */
export async function monthStart(typeName: string): Promise<MonthStart> {
  const today = businessDate();
  const [setting, passed] = await Promise.all([
    settingOf(typeName),
    getWeekdays({ startDate: `${today.slice(0, 8)}01`, endDate: today }),
  ]);
  const days = Number(setting ?? Number.NaN);
  return { days, isOver: passed > days };
}
