/*
 * Lists the screens for credit under one menu, each with its Chinese and English title, its path
 * and the groups it is listed for.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * The rows are read by position, so the empty text in third place has to stay, or the path would
 * move into its place. Six rows name 'staff'; those for amendments, for the documents to hand in
 * and for the bureau name narrower groups.
 */
export const examples = menu('menu-credit', [
  ['menu-credit-limits', ['额度管理', 'Limits'], '', '/business/credit/FlowCreate', ['staff']],
  ['menu-credit-split', ['额度拆分', 'Split limits'], '', '/business/credit/Split', ['staff']],
  ['menu-credit-borrow', ['额度借调', 'Borrow limits'], '', '/business/credit/Borrow', ['staff']],
  ['menu-credit-correction', ['修正额度', 'Amend limits'], '', '/business/credit/CorrectionList', ['Sales', 'CA']],
  [
    'menu-credit-after',
    ['发起贷后变更', 'Amend after funding'],
    '',
    '/business/credit/PostLoanAmendment',
    ['Sales', 'OPTL'],
  ],
  ['menu-credit-applications', ['授信申请查询', 'Credit applications'], '', '/business/credit/Applications', ['staff']],
  ['menu-credit-documents', ['客户资料查询', 'Documents of limits'], '', '/business/credit/DocumentInquiry', ['staff']],
  ['menu-credit-asked', ['资料管理配置', 'Documents to hand in'], '', '/business/credit/DocumentList', ['CA', 'admin']],
  ['menu-credit-papers', ['授信文件', 'Credit documents'], '', '/business/credit/Documents', ['staff']],
  ['menu-credit-relations', ['征信关联关系', 'Bureau: related parties'], '', '/business/credit/DcRelation', ['CA']],
  ['menu-credit-accounts', ['征信账户', 'Bureau: accounts'], '', '/business/credit/DcAccount', ['CA']],
]);
