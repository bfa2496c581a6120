/**
 * Which documents customers hand in. Each row says for which kinds of customers it applies: "1" asks for it, "2" leaves
 * it to the customer. Lists of single customers begin as copies of this one.
 */
import { type Title, text } from '@backend/server/texts';
import { released } from '@backend/story/records';

/**
 * The annual review is no kind of company and stays out of here; a row that concerns it names
 * REVIEW itself.
 */
const COMPANIES = ['IND', 'HCdealer', 'HCpublicHospital', 'HCprivatehospital', 'TECEnergy', 'TECBus', 'TECSanitation'];
const HOSPITALS = ['HCpublicHospital', 'HCprivatehospital'];
const REVIEW = 'AnnualReview';

/**
 * Without `leftTo` a document is optional for nobody.
 */
type Row = readonly [name: Title, askedOf: readonly string[], leftTo?: readonly string[]];

/**
 * Ids count from 1 within a group, so a row put in the middle renumbers those after it, and the
 * example files refer to these ids. A category named in both lists would end as optional, since
 * the later entry wins; one named in neither gets no key. The third row of lawfile becomes
 * lawfile3 with HCpublicHospital ['1'] and AnnualReview ['1', '2'].
 */
const rows = (kind: string, list: readonly Row[]) =>
  list.map(([name, askedOf, leftTo = []], at) => ({
    id: `${kind}${at + 1}`,
    dataName: text(name),
    ...Object.fromEntries([
      ...askedOf.map((category) => [category, ['1']]),
      ...leftTo.map((category) => [category, ['1', '2']]),
    ]),
  }));

/**
 * The customers' lists and the example files read only the first record here, so the general list
 * has to stay in front.
 */
export const examples = [
  released(
    'documentlist',
    {
      DocumentList: 'DocumentList',
      lawCompanyFile: rows('lawfile', [
        [['营业执照 （三证合一)', 'Business licence'], COMPANIES],
        [['公司章程', 'Articles of association'], COMPANIES.filter((category) => category !== 'HCpublicHospital')],
        [['医疗机构执业许可证', 'Licence of the medical institution'], HOSPITALS, [REVIEW]],
        [
          ['特许经营协议', 'Concession agreement'],
          ['TECBus', 'TECSanitation'],
        ],
        [['相关司法文件及说明', 'Judicial documents and explanations'], [], COMPANIES],
      ]),
      financialFile: rows('financialfile', [
        [['近三年审计报告', 'Audit reports of three years'], COMPANIES, [REVIEW]],
        [
          ['最近一期财务报表', 'Latest financial statements'],
          [...COMPANIES, REVIEW],
        ],
        [['银行流水', 'Bank transactions'], ['IND', 'HCdealer'], ['HCprivatehospital']],
      ]),
      otherFile: rows('otherfile', [
        [['征信授权书', 'Consent to credit enquiries'], COMPANIES],
        [['设备清单', 'List of equipment'], [], COMPANIES],
      ]),
    },
    { by: 'admin', on: -900, schemaUniqueCode: 'DocumentList' },
  ),
];
