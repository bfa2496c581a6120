/*
 * Builds the coded lists of choices for the pages about introducers. A template's field finds its
 * list by naming the list's key as its paramCode, as introducerState does, and what is kept is the
 * code, a string, beside its Chinese and English labels. Some codes are known outside as well: the
 * admission column gives its states 1, 2 and 3 their looks. Labels may change freely, while a
 * changed key or code has to be changed there too.
 */
import { typesOf } from '@backend/exampleData/params';

/**
 * The lists below are all made by this one function, so they share the group name given here.
 */
const type = typesOf('介绍人管理');

/** The first fourteen should be true, the others false. */
const QUESTIONS: readonly (readonly [string, string])[] = [
  ['营业执照有效，经营范围包含所介绍的业务', 'The licence is valid and covers the business introduced'],
  ['成立已满一年', 'Founded at least a year ago'],
  ['在注册地址实际经营', 'Works at its registered address'],
  ['法定代表人身份已核实', 'The legal representative was identified'],
  ['实际控制人已确认', 'The controller is known'],
  ['股权结构已披露到自然人', 'The owners are known down to persons'],
  ['收款账户以公司名义开立', 'The account for payments is its own'],
  ['有固定的经营场所和人员', 'Has premises and staff'],
  ['已提供近一年的纳税或财务资料', 'Gave tax or financial records of the last year'],
  ['佣金标准符合公司政策', 'The commission is within our policy'],
  ['已签署廉洁承诺书', 'Signed the pledge against bribery'],
  ['已阅读并接受我司行为准则', 'Read and accepted our code of conduct'],
  ['能够说明获取客户的方式', 'Can say how it finds customers'],
  ['介绍协议使用标准文本', 'The agreement follows the standard text'],
  ['公司或高管列入制裁名单', 'The company or a manager is on a sanctions list'],
  ['被列为失信被执行人', 'Listed for not honouring a judgement'],
  ['近三年受过行政处罚', 'Fined by an authority within three years'],
  ['有涉及商业贿赂的报道', 'Bribery was reported'],
  ['股东或高管为公职人员', 'An owner or manager holds public office'],
  ['与我司员工存在亲属或利益关系', 'Related to our staff by family or interest'],
  ['要求以现金或向第三方支付佣金', 'Wants its commission in cash or paid to others'],
  ['要求向境外账户付款', 'Wants payments to a foreign account'],
  ['同时向承租人收取费用', 'Also charges the lessees'],
  ['由客户或政府部门指定', 'Named by a customer or an authority'],
];

/**
 * Questions get their codes from their places: index 0 becomes '1', and index 14, the sanctions
 * list, becomes '15'. A question put in between shifts all later codes, and answers kept under
 * them would belong to other questions, so new ones go last. In trueFalse, '0' stands for true and
 * '1' for false, the reverse of what a number would suggest.
 */
export const examples = [
  type('introducerState', '准入状态', [
    ['1', '准入中', 'Under way'],
    ['2', '已准入', 'Admitted'],
    ['3', '已失效', 'Ended'],
  ]),
  type('introducerCategory', '介绍人分类', [
    ['1', '设备厂商', 'Manufacturer'],
    ['2', '经销商', 'Distributor'],
    ['3', '中介机构', 'Agency'],
  ]),
  type('IATemplate', '评估模板', [
    ['0', '全面评估', 'Full assessment'],
    ['1', '卖方尽职调查', 'Due diligence on a seller'],
    ['2', '简易评估', 'Light check'],
  ]),
  type('introducerPurpose', '评估目的', [
    ['0', '新准入', 'First admission'],
    ['1', '复评', 'Renewal'],
  ]),
  type('trueFalse', '判断', [
    ['0', '是', 'True'],
    ['1', '否', 'False'],
  ]),
  type(
    'introducerQuestion',
    '介绍人检查表',
    QUESTIONS.map(([chinese, english], at) => [String(at + 1), chinese, english]),
  ),
  type('introducerDocument', '介绍人资料', [
    ['1', '营业执照', 'Business licence'],
    ['2', '医疗器械经营许可证', 'Licence to sell medical devices'],
    ['3', '公司章程', 'Articles of association'],
    ['4', '开户许可证', 'Proof of its account'],
    ['5', '法人身份证', 'Identity card of the legal representative'],
    ['6', '介绍协议', 'Introduction agreement'],
  ]),
  type('documentState', '资料情况', [
    ['1', '已提供', 'Here'],
    ['0', '未提供', 'Missing'],
    ['2', '不适用', 'Not needed'],
  ]),
];
