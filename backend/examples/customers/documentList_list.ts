/**
 * Which documents customers hand in. Each row says for which kinds of customers it applies: "1" asks for it, "2" leaves
 * it to the customer. Lists of single customers begin as copies of this one.
 */
import { released } from '../../story/records';

const COMPANIES = ['IND', 'HCdealer', 'HCpublicHospital', 'HCprivatehospital', 'TECEnergy', 'TECBus', 'TECSanitation'];
const HOSPITALS = ['HCpublicHospital', 'HCprivatehospital'];
const REVIEW = 'AnnualReview';

type Row = readonly [dataName: string, askedOf: readonly string[], leftTo?: readonly string[]];

const rows = (kind: string, list: readonly Row[]) =>
  list.map(([dataName, askedOf, leftTo = []], at) => ({
    id: `${kind}${at + 1}`,
    dataName,
    ...Object.fromEntries([
      ...askedOf.map((category) => [category, ['1']]),
      ...leftTo.map((category) => [category, ['1', '2']]),
    ]),
  }));

export const examples = [
  released(
    'documentlist',
    {
      DocumentList: 'DocumentList',
      lawCompanyFile: rows('lawfile', [
        ['营业执照 （三证合一)', COMPANIES],
        ['公司章程', COMPANIES.filter((category) => category !== 'HCpublicHospital')],
        ['医疗机构执业许可证', HOSPITALS, [REVIEW]],
        ['特许经营协议', ['TECBus', 'TECSanitation']],
        ['相关司法文件及说明', [], COMPANIES],
      ]),
      financialFile: rows('financialfile', [
        ['近三年审计报告', COMPANIES, [REVIEW]],
        ['最近一期财务报表', [...COMPANIES, REVIEW]],
        ['银行流水', ['IND', 'HCdealer'], ['HCprivatehospital']],
      ]),
      otherFile: rows('otherfile', [
        ['征信授权书', COMPANIES],
        ['设备清单', [], COMPANIES],
      ]),
    },
    { by: 'admin', on: -900, schemaUniqueCode: 'DocumentList' },
  ),
];
