/*
 * Lists the codes used on the screens for limits under review, each with its Chinese and English
 * name.
 */
import { typesOf } from '@backend/exampleData/params';

const param = typesOf('授信管理');

/**
 * Codes are written out because conditions in the templates compare with them. Mind that '0' is
 * the affirmative in handsInDocuments and ratingReview: '0' hands in, '1' doesn't. Posts are
 * stored by name, so renaming one orphans the records that hold it.
 */
export const examples = [
  param('limitParty', '授信关系', [
    ['1', '授信客户', 'Has the limit'],
    ['2', '共用额度', 'Shares the limit'],
    ['3', '保证人', 'Guarantor'],
    ['4', '抵押人', 'Mortgagor'],
    ['5', '出质人', 'Pledgor'],
  ]),
  param('limitDecision', '额度审批情况', [
    ['0', '未在审批', 'Not under approval'],
    ['1', '审批中', 'Under approval'],
  ]),
  param('handsInDocuments', '是否提供资料', [
    ['0', '提供', 'Hands in'],
    ['1', '不提供', "Doesn't"],
  ]),
  param('wayOfDocuments', '资料提供方式', [
    ['0', '客户在线提交', 'Online, by the customer'],
    ['1', '客户经理代为上传', 'Through the manager'],
  ]),
  param('accountStatus', '客户账户状态', [
    ['0', '已冻结', 'Frozen'],
    ['1', '已激活', 'Open'],
  ]),
  param('ratingReview', 'Rating Review', [
    ['0', '需要', 'Yes'],
    ['1', '不需要', 'No'],
  ]),
  // Everybody calls the posts by these names.
  param(
    'approvalPost',
    '审批岗位',
    [
      'Rating Authority',
      'Risk Initial Reviewer',
      'Risk Authority Holder',
      'Sales Initiator Reviewer',
      'Sales Authority Holder',
    ].map((post) => [post, post, post] as const),
  ),
];
