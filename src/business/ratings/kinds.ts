/**
 * The kinds of ratings. Each has a form, and begins with what is known of the customer: a row here and a template are a
 * new kind.
 */
import { paramUtil } from '@/admin/params';
import type { Company, CustomerId } from '@/business/customers';
import { businessDate } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import type { FormPageHandle } from '@/engine/contract';
import * as distributor from './figures/distributor';
import * as express from './figures/express';
import * as hospital from './figures/hospital';
import * as manufacturer from './figures/manufacturer';
import { getGroupRatingInfo, type RatingSummary } from './history';
import { followInterim, getCalibrationExternalRating, getObligorsInfo, hospitalLevelOf } from './publicHospital';
import type { Rating } from './records';
import { industryInReport, toldByRequest } from './requests';
import { getCustAttached } from './schedules';
import { getFinancialReportList } from './statements';

/** Who is rated, and for what. */
export interface Rated {
  custId: CustomerId;
  customer: Company;
  applyId?: string;
  history: readonly RatingSummary[];
  newest?: Rating;
  /** The sum of the limits that the rating is asked for. */
  custTotalLimit: number;
}

interface RatingKind {
  /** The name of its page. */
  page: string;
  /** The values of `ratingTemplate` that choose it; the first one is its code. */
  names: readonly string[];
  form: string;
  /** The template of its report, if it has one. */
  report?: string;
  /** What a new rating begins with, besides what all have in common. */
  gather?: (rated: Rated) => Promise<FormValues>;
  onChange?: (rated: Rated, changed: FormValues, form: FormPageHandle) => Promise<void>;
}

/** The last years before this one, the oldest first. */
function lastYears(count: number): number[] {
  const year = Number(businessDate().slice(0, 4));
  return Array.from({ length: count }, (_, at) => year - count + at);
}

/** The newest rating of the group to which a customer belongs. */
const groupRatingOf = async (customer: Company): Promise<string> =>
  (await getGroupRatingInfo(customer))[0]?.ratingResult ?? '';

const REVIEW: RatingKind = { page: 'RatingReviewPage', names: ['0'], form: 'RatingReportNR' };

export const KINDS: readonly RatingKind[] = [
  {
    page: 'PublicHospitalRatingPage',
    names: ['1', 'Public hospital'],
    form: 'RatingReportPublicHospital',
    report: 'PublicHospitalsRating',
    async gather({ customer }) {
      const [obligorsInfo, level, groupRating] = await Promise.all([
        getObligorsInfo(customer),
        hospitalLevelOf(customer),
        groupRatingOf(customer),
      ]);
      return {
        obligorsInfo,
        groupRating,
        customerAndRating: getCalibrationExternalRating(level),
      };
    },
    async onChange({ customer }, { interimResult }, form) {
      if (interimResult === undefined) return;
      const [level, grades] = await Promise.all([hospitalLevelOf(customer), paramUtil.get('obligorRating')]);
      await form.updateFormData(followInterim(form.getFormData(), String(interimResult ?? ''), level, grades));
    },
  },
  {
    page: 'CustomerGroupInfoLite',
    names: ['2', 'Private hospital'],
    form: 'RatingReportPrivateHospital',
    report: 'PrivateHospitalsRating',
    async gather({ custId, custTotalLimit }) {
      const years = lastYears(3);
      const [reports, figures] = await Promise.all([
        getFinancialReportList(custId),
        hospital.getBasicHospitalFigures(custId, years),
      ]);
      return {
        ratingSubstantiation: hospital.getRatingSubstantiation(reports, figures, years),
        ...hospital.getRatingDefaultValue(reports, figures, years, custTotalLimit),
      };
    },
  },
  {
    page: 'CreditRequestRatingInfo',
    names: ['3', 'Quorlen distributor'],
    form: 'RatingReportQuorlenDistributor',
    report: 'QuorlenDistributor',
    async gather({ custId, applyId, customer, newest, custTotalLimit }) {
      const years = lastYears(4);
      const [reports, sales, groupRating, request, reported] = await Promise.all([
        getFinancialReportList(custId),
        distributor.getSellVolumeList(custId),
        groupRatingOf(customer),
        toldByRequest({ custId, applyId }),
        industryInReport(custId),
      ]);
      const industry = reported || newest?.ratingInput?.outputValues?.InDownstreamIndustryCategorization;
      const known = distributor.getRatingDefaultValue(
        reports,
        sales,
        years,
        custTotalLimit,
        Number(businessDate().slice(0, 4)),
        customer.registraDate ?? null,
        industry ? String(industry) : null,
      );
      return { ...known, ...request, groupRating };
    },
  },
  {
    page: 'RatingPageWrapper',
    names: ['4', 'Express rating'],
    form: 'RatingReportExpressRating',
    report: 'ExpressRating',
    gather: async ({ custId, customer, history }) => ({
      ...(await express.judgeCustIfNew(custId)),
      ...(await express.getRoleInfoList(customer, history)),
    }),
  },
  {
    page: 'ManufacturerRatingPage',
    names: ['5', 'Manufacturer'],
    form: 'RatingReportManufacturer',
    report: 'ManufacturerRating',
    async gather({ custId, applyId, custTotalLimit }) {
      const years = lastYears(3);
      const [reports, attached] = await Promise.all([
        getFinancialReportList(custId),
        getCustAttached({ custId, applyId }),
      ]);
      return {
        ratingSubstantiation: manufacturer.getRatingSubstantiation(reports, years),
        ...manufacturer.getRatingDefaultValue(reports, attached, years, custTotalLimit),
      };
    },
  },
  { page: 'CustomerGroupInfo', names: ['6', '7', 'LRM'], form: 'ratingGroup' },
];

interface Choice {
  ratingTemplate?: string;
  chooseRatingReport?: { RatingReview?: string };
}

/** A review has a form of its own, whatever the kind of the rating. */
export const kindOf = ({ ratingTemplate = '', chooseRatingReport }: Choice): RatingKind =>
  (chooseRatingReport?.RatingReview !== '1' && KINDS.find(({ names }) => names.includes(ratingTemplate))) || REVIEW;

/** The template of the report on a rating that was written in this form. */
export const reportSignOf = (schemaCode: string | undefined): string =>
  KINDS.find(({ form }) => form === schemaCode)?.report ?? '';

/** Methods that end without a report. */
const WITHOUT_REPORT = ['6', '0', '7'];
export const hasReport = ({ ratingMethod = '' }: Rating): boolean => !WITHOUT_REPORT.includes(ratingMethod);
