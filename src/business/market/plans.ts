/** The plans of a colleague, by their days. */
import { strict } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { PLAN, type PlanDocument, type PlanMark } from './records';

const ask = <T>(call: string, date: string, createdUserId: string): Promise<T> =>
  strictRequest<T>(`/api/customer/marketPlan/${call}?${new URLSearchParams({ date, createdUserId })}`, {
    method: 'POST',
  });

/** What stands on each day of the month in which the date lies. */
export const getCounts = (date: string, staffId: string): Promise<Record<string, PlanMark[]>> =>
  ask('getCount', date, staffId);

export const getMarketPlanList = (date: string, staffId: string): Promise<PlanDocument[]> =>
  ask('getInfoList', date, staffId);

export const removeMarketPlanById = (id: string): Promise<unknown> => strict.deleteDocument({ ...PLAN, id });
