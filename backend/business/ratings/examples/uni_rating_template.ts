/*
 * Lays out the scorecard for distributors as a stored spreadsheet with three columns. `line` turns
 * texts and formulas into cells with addresses, and `content` puts the rows under two head lines,
 * adds the choices for B3 and B7 and tells which cells give score and grade. Formulas and settings
 * name cells by address, so a row added or moved in ROWS means changing those addresses too.
 */
import { written } from '@backend/story/records';

/** A row of the scorecard: what is looked at, its value and its points; formulas begin with "=". */
const ROWS: readonly (readonly [name: string, value: string | null, points: string])[] = [
  ['下游行业分类', null, '=IF(B3="MD",20,IF(B3="PH",15,IF(B3="OT",10,0)))'],
  ['规模（千元）', '=IFERROR(size,"无财报")', '=IF(ISNUMBER(B4),IF(B4>=100000,25,IF(B4>=50000,18,10)),0)'],
  ['偿债能力', '=IFERROR(ROUND(debt,4),"无财报")', '=IF(ISNUMBER(B5),IF(B5>=0.2,25,IF(B5>=0.1,18,8)),0)'],
  ['经营年限', '=IFERROR(yearsInBusiness,0)', '=IF(B6>=10,15,IF(B6>=5,10,5))'],
  ['付款记录', null, '=IF(B7="",0,B7)'],
  ['总分', null, '=SUM(C3:C7)'],
  ['建议评级', null, '=IF(C8>=85,5,IF(C8>=70,6,IF(C8>=55,7,IF(C8>=40,8,9))))&"级"'],
];

/**
 * A formula is kept without its "=" and with an empty result: `=SUM(C3:C7)` becomes `{ formula:
 * 'SUM(C3:C7)', result: null }`. Other text and null stay as they are.
 */
const storedValue = (text: string | null) => (text?.startsWith('=') ? { formula: text.slice(1), result: null } : text);
const bold = { font: { bold: true } };
const head = { ...bold, fill: { type: 'pattern', pattern: 'solid', fgColor: { argb: 'FFF2F5F6' } } };

/**
 * The place of a value picks its column letter, so a row can hold three values at most.
 */
const line = (number: number, values: readonly (string | null)[], style?: object) => ({
  height: 24,
  cells: values.map((value, at) => ({
    address: `${'ABC'[at]}${number}`,
    value: storedValue(value),
    ...(style && { style }),
  })),
});

/**
 * ROWS begins at sheet row 3, so its last two entries, total and grade, are rows 8 and 9 and are
 * bold. For example, MD (20), a size of 120,000 (25), a debt coverage of 0.15 (18), six years (10)
 * and a good payment record (15) make 88, which is grade 5.
 */
const content = {
  fileInfo: { fileName: '经销商评级表.xlsx' },
  reportInfo: { ratingCode: 'distributor', ratingName: '经销商评级表' },
  model: {
    sheet: {
      name: '评级表',
      rows: [
        line(1, ['经销商评级表', null, null], { ...bold, alignment: { horizontal: 'center' } }),
        line(2, ['指标', '数值', '得分'], head),
        ...ROWS.map((row, at) => line(at + 3, row, at > 4 ? bold : undefined)),
      ],
      merges: ['A1:C1'],
      cols: [
        { min: 1, max: 1, width: 28 },
        { min: 2, max: 2, width: 32 },
        { min: 3, max: 3, width: 16 },
      ],
    },
  },
  cellsInfo: {},
  datasourceInfo: {},
  cellsConfig: {
    B3: {
      component: 'select',
      options: ['医疗器械分销', '药品分销', '其他'],
      values: ['MD', 'PH', 'OT'],
      isMust: true,
    },
    B7: { component: 'select', options: ['良好', '一般', '较差'], values: [15, 8, 0], isMust: true },
  },
  outputValuesConfig: {
    score: 'parseValues.C8',
    grade: 'parseValues.C9',
    InDownstreamIndustryCategorization: 'inputValues.B3',
  },
};

export const examples = [
  { ...written('scorecard1', {}, { by: 'admin', on: -400, schemaUniqueCode: 'UniRatingTemplateMainInfo' }), content },
];
