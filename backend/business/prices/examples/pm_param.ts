/*
 * Code lists for prices under one heading, each code with its Chinese and English text. Form
 * fields name a list as their `paramCode` and documents store the codes, so neither can be renamed
 * here alone.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('定价管理');

export const examples = [
  type('priceLabelState', '定价标签状态', [
    ['1', '生效', 'In force'],
    ['0', '失效', 'Out of force'],
  ]),
  type('schemaMark', '还款结构标识', [
    ['0', 'Default Schema', 'Default Schema'],
    ['1', 'Special Schema', 'Special Schema'],
  ]),
  type('businessAttribute', '医疗业务属性', [
    ['0', '医院', 'Hospital'],
    ['1', '非医院', 'Others'],
  ]),
  type('hospitalCategory', '医院性质', [
    ['0', '公立', 'Public'],
    ['1', '民营', 'Private'],
  ]),
];
