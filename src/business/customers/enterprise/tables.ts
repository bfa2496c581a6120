/** What is read of the enterprise-information service, and where it goes. */
import { MD5 } from 'crypto-es';
import { freshKey } from '@/core/ids';
import type { CustomerId } from '../records';
import type { Operation } from './client';
import * as texts from './eventTexts';
import { type FieldMappingRow, standardDocumentRows, type Transformer } from './mapping';
import {
  actualControllerName,
  getParamCodeByName,
  latestSharePercent,
  latestSubscribedAmount,
  positionCodesFromList,
  positionCodesFromText,
  readDay,
  readFigure,
} from './transformers';

/**
 * Describes one list to take over: `itemsOf` finds the items by the path, and `mergeByMapping`
 * applies the rows to each of them.
 */
export interface SyncStepConfig {
  /** Where the items lie in an answer. */
  tianYanChaDataSourceLocation: string;
  /**
   * Each row fills one target field. Those marked as distinct decide whether an item is a record
   * already stored or a new one.
   */
  mergeConfigs: readonly FieldMappingRow[];
  /** For the staff, who stand in for senior managers that the service doesn't know. */
  mergeConfigs2?: readonly FieldMappingRow[];
}

/** One kind of events, with the operation that lists them. */
export interface EventConfig extends SyncStepConfig {
  /**
   * Used as the key into `enterpriseDataApi`, and compared with 'briefCancel', whose answer holds
   * a single event instead of a list.
   */
  apiName: Operation;
}

/**
 * The path starts at the whole answer, hence the leading `response`. If no array lies there, the
 * steps take it as nothing listed.
 */
const ITEMS = 'response.result.items';

type Settings = Partial<FieldMappingRow>;

/**
 * Both paths may be nested, as `company.creditCode` is. `more` is spread last, so it can add a
 * transformer or the distinct mark and would also win over the two paths.
 */
const value = (field: string, source: string, more?: Settings): FieldMappingRow => ({
  targetFieldLocation: `content.formData.${field}`,
  sourceFieldLocation: source,
  ...more,
});
/**
 * The value comes from `sourceData`, so the source path stays empty and the item plays no part.
 */
const constant = (field: string, sourceData: unknown, more?: Settings) => value(field, '', { sourceData, ...more });
/**
 * Spread into a row or given as its settings, this makes the field part of a record's identity.
 * Adding it to a field or taking it away changes which stored records are recognised, and also the
 * ids made in `documentsOf`.
 */
const key: Settings = { isDistinctField: true };

/**
 * The id goes into the fields by which the records are found again and into their own ids. The
 * name is only copied to `custName` and isn't distinct, so a renamed customer keeps its records.
 */
export interface Owner {
  id: CustomerId;
  name: string;
}

/**
 * Puts the rows that every stored record needs around those of one list: the owner in front, then
 * the id and the standard document rows. `kind` is the prefix of the id and keeps managers,
 * shareholders and events of one customer apart.
 */
const documentsOf = ({ id, name }: Owner, kind: string, rows: readonly FieldMappingRow[]): FieldMappingRow[] => [
  constant('customerId', id),
  constant('customerUniqueId', id),
  constant('custName', name),
  constant('_isValidate', true),
  ...rows,
  // Two who ask at the same moment make the same records.
  {
    targetFieldLocation: 'id',
    sourceFieldLocation: '',
    // For an event of cust1005 the id is `eventcust1005` followed by the hash of its distinct
    // values. Nothing random or timed may go in, or two simultaneous runs would store the same
    // item under two ids.
    transfomer: (_, { distinct }) => `${kind}${id}${MD5(JSON.stringify(distinct))}`,
  },
  ...standardDocumentRows,
];

/**
 * The name alone is distinct, so somebody whose position changes remains the same record.
 * `syncSenior` looks at the constant flag when it decides whom it may remove.
 */
const managers = (owner: Owner, positions: FieldMappingRow) =>
  documentsOf(owner, 'manager', [value('name', 'name', key), positions, constant('isFromTianYanCha', true)]);

/**
 * Both sets build the same records and differ only in how the positions are read. `syncSenior`
 * takes the second when the answer on senior managers is missing or empty. `Required` promises
 * callers that it is there.
 */
export const managerConfig = (owner: Owner): Required<SyncStepConfig> => ({
  tianYanChaDataSourceLocation: ITEMS,
  mergeConfigs: managers(owner, value('executCategory', 'position', { transfomer: positionCodesFromText })),
  mergeConfigs2: managers(owner, value('executCategory', '', { transfomer: positionCodesFromList })),
});

const COMPANY = '1';
/**
 * Everything but type 1 ends up here: 1 and '1' become `COMPANY`, while 2 or a missing type become
 * `PERSON`.
 */
const PERSON = '2';

/**
 * Share and subscribed amount are both drawn from the item's `capital`, each by its own
 * transformer. Only the name is distinct: a changed share updates the record, while a changed name
 * makes a new one, and `syncShareholder` removes the former.
 */
export const shareholderConfig = (owner: Owner): SyncStepConfig => ({
  tianYanChaDataSourceLocation: ITEMS,
  mergeConfigs: documentsOf(owner, 'shareholder', [
    value('custShareholderName', 'name', key),
    value('shareholdingRatio', 'capital', { transfomer: latestSharePercent }),
    value('receivableCapital', 'capital', { transfomer: latestSubscribedAmount }),
    value('investorType', 'type', { transfomer: (type) => (String(type) === '1' ? COMPANY : PERSON) }),
    value('actualController', '', { transfomer: actualControllerName }),
    value('shareholderCreditCode', 'company.creditCode'),
  ]),
});

/** Rows of a list in the customer's attached schedule. */
export const guaranteeConfig = (): SyncStepConfig => ({
  tianYanChaDataSourceLocation: ITEMS,
  mergeConfigs: [
    { targetFieldLocation: 'id', sourceFieldLocation: '', transfomer: () => `guarantee${freshKey()}` },
    ...[
      value('guaranteedName', 'guaranteedParty', key),
      value('creditorName', 'creditor', key),
      value('guaranteeAmount', 'amount', { transfomer: readFigure }),
      value('guaranteeEnd', 'endDate', { transfomer: readDay, ...key }),
    ].map((row) => ({ ...row, targetFieldLocation: row.targetFieldLocation.replace('content.formData.', '') })),
  ],
});

/** The operation, the label of the kind of event, the field with its day, and what is written down of it. */
const EVENTS: readonly (readonly [apiName: Operation, kind: string, day: string, remarks: Transformer])[] = [
  ['equityPledges', '股权出质', 'regDate', texts.equityPledgeText],
  ['currentEquityPledges', '股权出质', 'regDate', texts.equityPledgeShortText],
  ['pledgesOfShares', '股权出质', 'regDate', texts.equityPledgeByCompanyText],
  ['judgments', '重大诉讼', 'judgeTime', texts.judgmentText],
  ['earlierJudgments', '重大诉讼', 'judgeTime', texts.judgmentText],
  ['courtSessions', '重大诉讼', 'startDate', texts.courtSessionText],
  ['hearingNotices', '重大诉讼', 'startDate', texts.hearingNoticeText],
  ['courtNotices', '重大诉讼', 'publishdate', texts.courtNoticeText],
  ['publishedCourtNotices', '重大诉讼', 'publishdate', texts.publishedCourtNoticeText],
  ['applicationCases', '重大诉讼', 'submitTime', texts.applicationCaseText],
  ['dishonestDebtors', '失信被执行', 'publishdate', texts.dishonestDebtorText],
  ['appraisalLotteries', '司法拍卖', 'insertTime', texts.appraisalLotteryText],
  ['briefCancel', '简易注销', 'announcedOn', texts.briefCancelText],
];

/**
 * Day, kind and remarks are all distinct, because several operations share a kind: two lawsuits of
 * one day differ only in their remarks. Rewording a text in `eventTexts` therefore makes events
 * stored earlier look new, and as events are never removed, they would stand there twice. The code
 * of the kind is looked up inside the transformer, during the merge, not while the configuration
 * is built. For `briefCancel` the path ends at the result itself, which `syncMajorInfo` wraps into
 * a list.
 */
export const eventConfigs = (owner: Owner): EventConfig[] =>
  EVENTS.map(([apiName, kind, day, remarks]) => ({
    apiName,
    tianYanChaDataSourceLocation: apiName === 'briefCancel' ? 'response.result' : ITEMS,
    mergeConfigs: documentsOf(owner, 'event', [
      value('occurTime', day, { transfomer: readDay, ...key }),
      value('majorEvent', '', { transfomer: () => getParamCodeByName('majorEvent', kind), ...key }),
      value('remarks', '', { transfomer: remarks, ...key }),
    ]),
  }));
