/** What a user forecasts: new business under some scenarios. All of it belongs to that user alone. */

import type { ScheduleTerms } from '@/business/schedules/terms';
import type { FormValues } from '@/core/documents/types';

/** How much new business a scenario brings by the end of a month. */
export interface Booking {
  senario: string;
  newBookingAmount: number;
}

/** A scenario, with the terms from which its schedules are made. */
export interface Scenario extends Pick<ScheduleTerms, 'annualInterestRate' | 'leasePeriod' | 'algTemplate'> {
  senario: string;
}

interface Owned extends FormValues {
  receiverId?: string;
}

export interface ForecastInput extends Owned {
  /** A month's end. */
  date: string;
  inputInfo: Booking[];
  forecastStatus?: string;
}

export const STATUS = { failed: '0', running: '1', done: '2' } as const;

export const SERVICE = { serviceName: 'archive' } as const;
export const SETTING = { ...SERVICE, collectionName: 'FC_Tool_basic_setting' } as const;
export const INPUT = { ...SERVICE, collectionName: 'FC_Tool_input' } as const;
export const OUTPUT = { ...SERVICE, collectionName: 'FC_Tool_output' } as const;
export const AMORTISATION = { ...SERVICE, collectionName: 'forecast_amort' } as const;

declare module '@/core/documents' {
  interface Records {
    FC_Tool_basic_setting: Owned & { basicSetting?: Scenario[] };
    FC_Tool_input: ForecastInput;
    FC_Tool_output: Owned & { senario?: string[]; finishedAt?: string };
  }
}
