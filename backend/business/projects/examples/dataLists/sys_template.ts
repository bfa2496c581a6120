/** Which documents each party of a project hands in. */
import { type FieldRow, fields, relation, SAVE, template, together } from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import type { DocumentSchema } from '@/admin/templates/types';

/**
 * A function, because the same row is required of lessees, co-lessees and debtors but optional for
 * guarantor companies.
 */
const licence = (must: boolean): FieldRow => ['licence', '营业执照', 'Business licence', 'DisplayWidget', { must }];
const identity: FieldRow = ['identity', '身份证明', 'Proof of identity', 'DisplayWidget', { must: true }];
const resolution: FieldRow = [
  'resolution',
  '股东会决议',
  'Resolution of the shareholders',
  'DisplayWidget',
  { must: true },
];
/**
 * Without the must option, unlike the proof of identity that stands beside it in the lists for
 * guarantors.
 */
const consent: FieldRow = ['consent', '配偶同意函', 'Consent of the spouse', 'DisplayWidget'];
const accounts: FieldRow = ['accounts', '审计报告', 'Audited accounts', 'DisplayWidget'];

/**
 * Guarantors appear twice with equal rows, because the code of a list decides which collection its
 * template belongs to: guarantorShares and guarantorPerson go with leasing, BondingCompany and
 * Bondsman with factoring.
 */
const LISTS: [code: string, title: Title, rows: FieldRow[]][] = [
  ['lesseeDataList', ['承租人', 'Lessee'], [licence(true), accounts]],
  ['commonTenant', ['共同承租人', 'Co-lessee'], [licence(true), resolution]],
  ['guarantorShares', ['担保公司', 'Guarantor'], [licence(false), resolution]],
  ['guarantorPerson', ['担保人', 'Guarantor'], [identity, consent]],
  ['buyerDataList', ['债务人', 'Debtor'], [licence(true), accounts]],
  ['BondingCompany', ['担保公司', 'Guarantor'], [licence(false), resolution]],
  ['Bondsman', ['担保人', 'Guarantor'], [identity, consent]],
];

/** The list is the whole form, below its own heading. */
const listForm = (rows: readonly FieldRow[]): DocumentSchema => {
  // The rows describe one entry of an array, so they become the object schema under items, and the
  // form itself has dataList as its single field.
  const items = { type: 'object' as const, ...together(fields(rows)) };
  const group = ['资料清单', 'Documents'] as const;
  return {
    type: 'object',
    ...together(
      fields([['dataList', ...group, 'DataListWidget', { colspan: 12 }, { type: 'array', items }]], { group }),
    ),
    buttons: [SAVE],
  };
};

/**
 * Codes named here go to FactorProject_DataList_Info and the others to project_DataList_Info. A
 * new factoring list has to be added here as well as to LISTS, or its template lands in the
 * leasing collection.
 */
const FACTORING = ['buyerDataList', 'BondingCompany', 'Bondsman'];
const main = { code: 'LeasingProjectBasic' };

/**
 * The codes and collection names in the two relations repeat those of the templates built below,
 * so a renamed list has to change in both places.
 */
export const examples = [
  relation('projectDataList', ['项目资料清单', 'Documents of the parties'], main, [
    ['lesseeDataList', ['承租人', 'Lessee'], { collectionName: 'project_DataList_Info' }],
  ]),
  relation('projectFactorDataList', ['保理项目资料清单', 'Documents of the parties'], main, [
    ['buyerDataList', ['债务人', 'Debtor'], { collectionName: 'FactorProject_DataList_Info' }],
  ]),
  ...LISTS.map(([code, title, rows]) =>
    template(
      code,
      title,
      FACTORING.includes(code) ? 'FactorProject_DataList_Info' : 'project_DataList_Info',
      listForm(rows),
      'contract',
    ),
  ),
];
