/** What the sales plan, whom they follow, and the talks that they had. */
import type { BusinessDocument } from '@/core/documents';
import { englishNameIn } from '@/core/utilsI18n';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'archive' }) as const;

export const PLAN = place('market_plan_info');
export const OPPORTUNITY = place('Opportunity_Info');
export const LOG = place('site_visits_record');

export interface MarketPlan {
  custName: string;
  custEnName?: string;
  /** The `uniqueId` of the customer or the opportunity that was picked; older plans only have a name. */
  customerId?: string;
  /** The day, or the first one of a longer plan. */
  date: string;
  endDate?: string;
  /** "1": it lasts from `date` to `endDate`. */
  planDuration?: string;
  /** "0" wants the number of whom it is about. */
  planType?: string;
  BPNo?: string;
  /** A code of `visitMethod`. */
  way?: string | number;
  timeRange?: { startTime: string; endTime: string };
  contacts?: string;
  contactInfo?: string;
  plan?: string;
  followUp?: string;
  /** A record of the talk has come of it. */
  syncFlag?: boolean;
  syncDate?: string;
}
export type PlanDocument = BusinessDocument<MarketPlan>;

export const lastDayOf = ({ date, endDate, planDuration }: MarketPlan): string =>
  planDuration === '1' && endDate ? endDate : date;

/** Whom it is about, in the user's language. */
export const subjectOf = (plan: Pick<MarketPlan, 'custName' | 'custEnName'>): string =>
  englishNameIn(plan, 'custName') ?? plan.custName;

/** What a month shows of a plan. */
export type PlanMark = Pick<MarketPlan, 'custName' | 'custEnName' | 'syncFlag'> & { id: string; lastDay: string };

export interface Opportunity {
  BPName?: string;
  BPCode?: string;
  /** The customer or prospect behind it. */
  custId?: string;
  need?: string;
  amount?: number;
  primaryMG?: string;
  /** What the latest talk has recommended: a code of `advanceOpinions`. */
  BPState?: string;
  /** "1" once it has led to something. */
  isBP?: string;
}

/** A talk with a customer, or about an opportunity. */
export interface SalesLog {
  /** The `uniqueId` of either. */
  customerId?: string;
  custName?: string;
  visitDate?: string;
  visitMethod?: string | number;
  classification?: string | number;
  advanceOpinions?: string;
  sceneVisitLog?: string;
  /** The plan that it came of. */
  planId?: string;
}
export type LogDocument = BusinessDocument<SalesLog>;

declare module '@/engine/handed' {
  interface Handed {
    marketPlan: 'defaultDate';
  }
}

declare module '@/core/documents' {
  interface Records {
    market_plan_info: MarketPlan;
    Opportunity_Info: Opportunity;
    site_visits_record: SalesLog;
  }
}
