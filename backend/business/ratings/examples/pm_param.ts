/*
 * Builds the example parameters for ratings: two of them share one list of eight kinds, and a
 * third tells new customers from existing ones, each item being a code with a Chinese and an
 * English name.
 */
import { type ParamItem, typesOf } from '@backend/exampleData/params';

const type = typesOf('授信管理');

const KINDS: readonly ParamItem[] = [
  ['0', '评级复核', 'Review of the rating'],
  ['1', '公立医院', 'Public hospital'],
  ['2', '民营医院', 'Private hospital'],
  ['3', '经销商', 'Distributor'],
  ['4', '快速评级', 'Express rating'],
  ['5', '制造商', 'Manufacturer'],
  ['6', '集团评级', 'Rating of the group'],
  ['7', '集团评级（简易）', 'Rating of the group (short)'],
];

export const examples = [
  type('ratingTemplate', '评级模板', KINDS),
  type('ratingMethod', '评级方法', KINDS),
  type('existLimit', '授信客户类型', [
    ['1', '新客户', 'New customer'],
    ['2', '老客户', 'Existing customer'],
  ]),
];
