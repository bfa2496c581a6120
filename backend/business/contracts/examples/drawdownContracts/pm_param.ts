/*
 * Holds the options that the contract forms offer: kinds of contract, texts of agreements, and
 * ways to seal and sign. Fields refer to a set by its name through `paramCode`, and records store
 * the code of an option.
 */
import { typesOf } from '@backend/exampleData/params';

/**
 * Fixes the Chinese group name once, so that the sets below share it.
 */
const type = typesOf('合同管理');

/**
 * Codes are strings, and the leading zero counts: '01' is not '1'. Other example records write
 * them out, so they must change together: master agreements use '08', '09' and '10', contracts
 * with and without recourse '12' and '11', and sub-contracts '1' to '3' for guarantee, mortgage
 * and pledge.
 */
export const examples = [
  type('contractKind', '合同类型', [
    ['0', '修订协议', 'Revised agreement'],
    ['1', '担保书', 'Guarantee'],
    ['2', '抵押合同', 'Mortgage'],
    ['3', '质押协议', 'Pledge'],
    ['purchase', '买卖合同', 'Purchase'],
    ['4', '商业保理主协议', 'Master agreement'],
    ['5', '担保人通知书', 'Notice to guarantors'],
    ['6', '单个保理协议', 'Single agreement'],
    ['7', '付款流程确认函', 'Payment letter'],
    ['8', '其他协议', 'Other agreement'],
    ['9', '分期还款计划表', 'Instalment schedule'],
    ['lease', '融资租赁合同', 'Lease'],
  ]),
  type('masterTemplate', '主协议文本', [
    ['08', '无追索权主协议', 'Without recourse'],
    ['10', '有追索权主协议', 'With recourse'],
    ['09', '债务人主协议', 'With the debtor'],
  ]),
  type('singleTemplate', '单个协议文本', [
    ['11', '无追索权', 'Without recourse'],
    ['12', '有追索权', 'With recourse'],
    ['01', '标准第一版', 'Standard, first'],
    ['02', '标准第二版', 'Standard, second'],
    ['03', '设备', 'Equipment'],
    ['04', '试剂第一版', 'Reagents, first'],
    ['05', '试剂第二版', 'Reagents, second'],
    ['06', '经销商', 'Distributors'],
    ['07', '集团内部', 'Within the group'],
    ['14', '多方', 'Several parties'],
  ]),
  type('sealMethod', '盖章方式', [
    ['0', '物理章', 'On paper'],
    ['1', '电子章', 'Electronically'],
  ]),
  type('sealParty', '签署方', [
    ['BLGS', '保理公司', 'The firm'],
    ['ZWR', '债务人', 'Debtor'],
    ['ZQR', '债权人', 'Creditor'],
  ]),
  type('signatureType', '签章类型', [
    ['OS', '单方签章', 'One party'],
    ['BS', '双方签章', 'Both parties'],
    ['SS', '简单签章', 'Simple'],
    ['TSCCS', '三方签章（公司）', 'Three parties, companies'],
    ['TSCSS', '三方签章（混合）', 'Three parties, mixed'],
  ]),
];
