/**
 * The fields of a report that the system fills, by the reader that fills them. All others are the analyst's own, and no
 * refresh touches them.
 */
export const REPORT_PARTS = {
  terms: ['application', 'introducerEnName', 'typeOfContract', 'groupSince', 'yearRate'],
  parties: [
    'roleInfoList',
    'obligorRatingHistory',
    'obligorTimeList',
    'groupRatingHistory',
    'groupTimeList',
    'currentRating',
    'NurelNo',
    'companyNature',
  ],
  overview: ['limitOverviewList', 'limitTypeList', 'sameControlGuaAmt'],
  owners: ['shareholderList', 'actualControllerList'],
  figures: ['yearList', 'latestPeriod', 'financialReports'],
  compliance: [
    'bp',
    'person',
    'personDisplay',
    'argus',
    'argusText',
    'legalCase',
    'legalCaseText',
    'findings',
    'resolution',
    'isDisapproved',
    'suggestion',
    'decision',
  ],
  conditions: ['riskConditionList'],
  security: [
    'guarantorList',
    'initialInvestmentOrIPP',
    'otherCollateral',
    'vorb',
    'fundingToDisplay',
    'fundingToEnDisplay',
    'iacEquipmentTypeMode',
    'manufacturer',
  ],
  amendment: ['addendumNumber', 'adjustInfo', 'dealBackgroundInfo', 'majorInfo', 'overdueInfo'],
} as const;

export type ReportPart = keyof typeof REPORT_PARTS;

/** What every report says of itself. */
const OWN = ['applyIds', 'reGetValues', 'valuesReadAt', 'limitState', 'schemaCode', '_isValidate'];

/** All that may change in a report without its analyst. */
export const FILLED: readonly string[] = [...Object.values(REPORT_PARTS).flat(), ...OWN];
