/**
 * The financial statements of the example world: what their sheets look like, and what customers reported. Sums are
 * formulas, so that the statements add up whatever is typed over them.
 */
import { text } from '@backend/server/texts';
import type { SheetPane } from '@/business/reports/panes';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { calculateExprCells } from '@/forms/grid/sheetCalc';

/** A subject; with the formula of column B when it is computed. */
type Row = string | readonly [subject: string, formula: string];

// Ratings read some figures by their rows: a new subject takes the place of another one, or stands at the end.
const BALANCE: readonly Row[] = [
  '流动资产：',
  '货币资金',
  '交易性金融资产',
  '衍生金融资产',
  '预付款项',
  '应收利息',
  '应收股利',
  '其他应收款',
  '合同资产',
  '持有待售资产',
  '一年内到期的非流动资产',
  '其他流动资产',
  ['应收账款净额', 'B15-B16'],
  '应收账款原值',
  '减：坏账准备',
  '应收款项融资',
  '应收票据',
  '原材料',
  '在产品',
  '库存商品',
  '周转材料',
  '减：存货跌价准备',
  ['存货合计', 'SUM(B19:B22)-B23'],
  ['流动资产合计', 'SUM(B3:B14)+B17+B18+B24'],
  '非流动资产：',
  '债权投资',
  '其他债权投资',
  '长期股权投资',
  '其他权益工具投资',
  '其他非流动金融资产',
  '投资性房地产',
  '固定资产原值',
  '减：累计折旧',
  '减：固定资产减值准备',
  ['固定资产净额', 'B33-B34-B35'],
  '在建工程',
  '生产性生物资产',
  '油气资产',
  '使用权资产',
  '无形资产原值',
  '减：累计摊销',
  ['无形资产净额', 'B41-B42'],
  '开发支出',
  '商誉',
  '长期待摊费用',
  '递延所得税资产',
  '工程物资',
  '固定资产清理',
  '长期应收款',
  '其他非流动资产',
  ['非流动资产合计', 'SUM(B27:B32)+SUM(B36:B40)+SUM(B43:B51)'],
  ['资产总计', 'B25+B52'],
  '流动负债：',
  '短期借款',
  '其他短期贷款',
  '交易性金融负债',
  '衍生金融负债',
  '预收款项',
  '合同负债',
  '应付职工薪酬',
  '应交税费',
  '应付利息',
  '应付股利',
  '其他应付款',
  '持有待售负债',
  '资本租赁债务',
  '一年内到期的非流动负债',
  '其他流动负债',
  '应付账款',
  '预提费用',
  '递延收益',
  '应付票据',
  ['流动负债合计', 'SUM(B55:B73)'],
  '非流动负债：',
  '长期借款',
  '其他长期借款',
  '应付债券',
  '资本租赁债务-长期',
  '长期应付款',
  '预计负债',
  '递延所得税负债',
  '其他非流动负债',
  ['非流动负债合计', 'SUM(B76:B83)'],
  ['负债合计', 'B74+B84'],
  '所有者权益：',
  '实收资本',
  '资本公积',
  '其他综合收益',
  '盈余公积',
  '未分配利润',
  ['所有者权益(或股东权益)合计', 'SUM(B87:B91)'],
  ['负债和所有者权益总计', 'B85+B92'],
  '表外项目：',
  '或有负债',
  '担保',
  '担保-其他',
  '或有负债-其他',
];

const INCOME: readonly Row[] = [
  ['一、营业收入', 'B3+B4'],
  '营业收入',
  '其他业务收入',
  ['减：营业总成本', 'SUM(B6:B11)'],
  '营业成本',
  '税金及附加',
  '销售费用',
  '管理费用',
  '研发费用',
  '财务费用',
  '加：投资收益',
  ['二、营业利润（亏损以“－”号填列）', 'B2-B5+B12'],
  '加：营业外收入',
  '减：营业外支出',
  ['三、利润总额', 'B13+B14-B15'],
  '减：所得税费用',
  ['四、净利润', 'B16-B17'],
  '折旧与摊销',
];

const RATIO = 'ratio';
const ANALYSIS: readonly (readonly [subject: string, formula: string, kind?: typeof RATIO])[] = [
  ['营业收入', "'2'!B2"],
  ['营业收入增长率', "('2'!B2-_'2'_!B2)/_'2'_!B2", RATIO],
  ['净利润', "'2'!B18"],
  ['净利率', "'2'!B18/'2'!B2", RATIO],
  ['净资产收益率', "'2'!B18/'1'!B92", RATIO],
  ['资产总计', "'1'!B53"],
  ['资产负债率', "'1'!B85/'1'!B53", RATIO],
  ['流动比率', "'1'!B25/'1'!B74"],
  ['速动比率', "('1'!B25-'1'!B24)/'1'!B74"],
  ['应收账款周转天数', "365*'1'!B15/'2'!B3"],
  ['存货周转天数', "365*'1'!B24/'2'!B6"],
  ['应付账款周转天数', "365*'1'!B70/'2'!B6"],
];

const header = (value: SheetCell['value'], columnWidth: number): SheetCell => ({
  value,
  columnWidth,
  readOnly: true,
  textAlign: 'center',
});
const rowNumber = (value: number): SheetCell => ({ value, readOnly: true, textAlign: 'center' });
const subject = (value: string, isSum = false): SheetCell => ({
  value,
  readOnly: true,
  textAlign: 'left',
  ...(isSum && { fontWeight: 'bold' }),
});
const figure = (expr?: string): SheetCell => ({
  value: null,
  type: 'number',
  textAlign: 'right',
  readOnly: Boolean(expr),
  ...(expr && { expr, fontWeight: 'bold' }),
});
const PERIOD: SheetCell = { value: '期次', year: true, readOnly: true, textAlign: 'center', fontWeight: 'bold' };

/** A statement with the period's figures in column B and those to compare them with in column C. */
const statement = (rows: readonly Row[], before: string): SheetGrid => [
  [header(null, 44), header('A', 280), header('B', 170), header('C', 170)],
  [rowNumber(1), subject('项目', true), { ...PERIOD }, { ...PERIOD, year: undefined, value: before }],
  ...rows.map((row, at) => {
    const [name, formula] = typeof row === 'string' ? [row] : row;
    const start = [rowNumber(at + 2), subject(name, Boolean(formula) || name.endsWith('：'))];
    if (name.endsWith('：')) return [...start, { value: null, readOnly: true }, { value: null, readOnly: true }];
    return [...start, figure(formula), figure(formula?.replace(/B(?=\d)/g, 'C'))];
  }),
];

const analysis = (): SheetGrid => [
  [header(null, 44), header('A', 280), header('B', 170)],
  [rowNumber(1), subject('指标', true), { ...PERIOD }],
  ...ANALYSIS.map(([name, formula, kind], at) => [
    rowNumber(at + 2),
    subject(name),
    { ...figure(formula), fontWeight: undefined, ...(kind === RATIO && { percent: true }) },
  ]),
];

/** Opening figures stand in column C and come from column B: of the last year's end, or of the same period a year ago. */
const OPENING = { openingColumn: 'C', closingColumn: 'B' };

export const statementPanes = (): SheetPane[] => [
  {
    key: 'balance',
    title: '资产负债表',
    content: {
      formData: {
        name: text(['资产负债表', 'Balance sheet']),
        analysis: '0',
        needUnit: '1',
        openingFrom: 'yearEnd',
        ...OPENING,
      },
      sheetData: statement(BALANCE, '年初余额'),
    },
  },
  {
    key: 'income',
    title: '利润表',
    content: {
      formData: {
        name: text(['利润表', 'Income statement']),
        analysis: '0',
        needUnit: '1',
        openingFrom: 'samePeriod',
        ...OPENING,
      },
      sheetData: statement(INCOME, '上年同期'),
    },
  },
  {
    key: 'analysis',
    title: '财务分析',
    content: {
      formData: { name: text(['财务分析', 'Analysis']), analysis: '1', needUnit: '0' },
      sheetData: analysis(),
    },
  },
];

/** For years in which a customer has no statements: the reason takes the place of figures. */
export const reasonPanes = (reason: string | null = null): SheetPane[] => [
  {
    key: 'reason',
    title: '说明',
    content: {
      formData: { name: text(['说明', 'Reason']), analysis: '0', needUnit: '0' },
      sheetData: [
        [header(null, 44), header('A', 280), header('B', 340)],
        [rowNumber(1), subject('无财务报表的原因'), { value: reason, readOnly: false, textAlign: 'left' }],
      ],
    },
  },
];

/** The end of a year, in thousand yuan, of a customer with a turnover of 100 million. */
const CLOSING: Readonly<Record<string, number>> = {
  货币资金: 12_000,
  预付款项: 2200,
  其他应收款: 900,
  应收账款原值: 21_000,
  '减：坏账准备': 600,
  应收票据: 1500,
  库存商品: 14_000,
  '减：存货跌价准备': 200,
  固定资产原值: 38_000,
  '减：累计折旧': 11_000,
  无形资产原值: 2000,
  '减：累计摊销': 500,
  短期借款: 10_000,
  合同负债: 1200,
  应付职工薪酬: 1500,
  应交税费: 800,
  其他应付款: 1100,
  资本租赁债务: 1000,
  一年内到期的非流动负债: 4000,
  应付账款: 16_000,
  应付票据: 3000,
  长期借款: 8000,
  '资本租赁债务-长期': 2000,
  盈余公积: 2000,
  担保: 3000,
};
/** What a year brings and costs. */
const FLOWS: Readonly<Record<string, number>> = {
  营业收入: 98_000,
  其他业务收入: 2000,
  营业成本: 71_000,
  税金及附加: 500,
  销售费用: 9000,
  管理费用: 6500,
  研发费用: 1500,
  财务费用: 1600,
  '加：投资收益': 200,
  '加：营业外收入': 100,
  '减：营业外支出': 150,
  '减：所得税费用': 2500,
  折旧与摊销: 3200,
};

interface Reported {
  /** In hundred millions of yuan. */
  turnover: number;
  /** The paid-in capital, in thousand yuan. */
  capital: number;
  /** The last day of the period, as the sheets say it. */
  until: string;
  /** How many years before this one that is. */
  yearsAgo: number;
  /** The share of the year that the income statement covers, and what is left of the year behind it. */
  share?: number;
  left?: number;
  unit: '1' | '2';
}

const GROWTH = 1.08;
const YUAN = { 1: 1, 2: 10_000 };

/** What a customer reported for a period. Retained profits are what balances the sheet. */
export function reportedPanes({
  turnover,
  capital,
  until,
  yearsAgo,
  share = 1,
  left = 0,
  unit,
}: Reported): SheetPane[] {
  const panes = statementPanes();
  const [balance = [], income = []] = panes.map(({ content }) => content.sheetData ?? []);
  const size = (years: number) => turnover * GROWTH ** (1 - years);
  // No two years are alike: each subject has its own ups and downs.
  const amountOf = (thousands: number, at: number, years: number, part = 1) =>
    (Math.round(thousands * 10 * size(years) * part * (1 + (((at + 3) * (years + 5)) % 7) / 100)) * 100) / YUAN[unit];
  const fill = (grid: SheetGrid, amounts: typeof FLOWS, part: number, years: number) => {
    for (const [at, [, name, now, before]] of grid.entries()) {
      const thousands = amounts[String(name?.value)];
      if (!thousands || !now || !before) continue;
      now.value = amountOf(thousands, at, years, part);
      before.value = amountOf(thousands, at, yearsAgo + 1, part);
    }
  };
  fill(balance, CLOSING, 1, yearsAgo + left);
  fill(income, FLOWS, share, yearsAgo);
  const rowOf = (name: string) => balance.find(([, cell]) => cell?.value === name) ?? [];
  calculateExprCells({ grid: balance });
  for (const column of [2, 3]) {
    const cellIn = (name: string): SheetCell => rowOf(name)[column] ?? {};
    const numberIn = (name: string) => Number(cellIn(name).value ?? 0);
    cellIn('实收资本').value = (capital * 1000) / YUAN[unit];
    const others = numberIn('负债合计') + numberIn('盈余公积') + numberIn('实收资本');
    cellIn('未分配利润').value = Math.round((numberIn('资产总计') - others) * 100) / 100;
  }
  for (const grid of [balance, income]) calculateExprCells({ grid });
  for (const { content } of panes) {
    const marker = content.sheetData?.flat().find((cell) => cell.year);
    if (marker) marker.value = until;
  }
  return panes;
}
