/** What is signed for a drawdown. Variants of an agreement differ in their heading. */
import type { Title } from '@backend/server/texts';

/**
 * `party` is put into the table as it is, so callers pass a whole placeholder with its braces.
 * `{lessor.name}` has no dollar sign and therefore stays in the text until a document is made.
 */
const signedBy = (party: string) => `
|-----|-----|
| 保理公司（盖章） | 交易对手（盖章） |
| {lessor.name} | ${party} |
| 日期： | 日期： |
`;
/** A debtor's own agreement names it as the seller; the drawdowns on it have none. */
const SIGNED = signedBy('{sellerName}');
/**
 * The placeholder holds a choice of its own: for business '0' the customer signs, otherwise the
 * seller. The double quotes around it spare the single ones inside.
 */
const SIGNED_FOR = signedBy("{businessType == '0' ? custName : sellerName}");

/**
 * The two clauses on recourse stand here once, since both the master and the single agreements use
 * them.
 */
const WITH_RECOURSE =
  '买方到期未足额付款的，无论出于何种原因，保理公司均有权向交易对手追索，交易对手应按未收回的融资本息回购相应的应收账款。';
const WITHOUT_RECOURSE =
  '买方仅因信用原因到期未足额付款的，保理公司不向交易对手追索；因商业纠纷或交易对手违约而未收回的除外。';

/**
 * Two kinds of braces meet here. Those with a dollar sign are filled while the module loads, with
 * the heading, the clause and the signatures; the others are left for the data of the agreement.
 * Lose or add a dollar sign and a field is filled at the wrong time.
 */
const master = (heading: string, recourse: string) => `
header: {ContractCode}
footer: 第[page]页 共[pages]页
# 商业保理主协议
# ${heading}
协议编号：{ContractCode}
|---|-----------|
| 保理公司 | {lessor.name} |
| 住所 | {lessor.address} |
| 交易对手 | {sellerName} |
## 第一条 保理业务
交易对手将其应收账款转让给保理公司，保理公司提供融资、账款管理和催收服务。每笔业务另行签订单个保理协议，作为本协议的组成部分。
## 第二条 应收账款的转让
每笔应收账款自转让登记完成之日起归保理公司所有，交易对手应通知买方向保理公司指定的账户付款。
## 第三条 追索权
${recourse}
## 第四条 生效
本协议自双方盖章之日起生效。
${SIGNED}`;

/** On a debtor's own agreement operations choose. */
const CHOSEN = `
{#BizType == 'NCR'}
${WITHOUT_RECOURSE}
{/}
{^BizType == 'NCR'}
${WITH_RECOURSE}
{/}
`.trim();

/**
 * Without a `recourse` the default steps in, which prints a clause by `BizType`: 'NCR' gives the
 * one without recourse, and anything else, even a missing value, the one with it. The table has a
 * loop for each of the two lists of receivables, opened in the first cell and closed in the last.
 * The lists keep their sums under different names, `amount` and `FFAmount`.
 */
const single = (heading: string, recourse = CHOSEN) => `
header: {singleFactorProtocolCode}
footer: 第[page]页 共[pages]页
# 单个保理协议
# ${heading}
协议编号：{singleFactorProtocolCode}
主协议编号：{factorProtocolCode}
|---|-----------|
| 保理公司 | {lessor.name} |
| 债务人 | {custName} |
| 融资金额（元） | {numFormat(applicationAmount, 2)} |
| 起始日期 | {startDate} |
## 转让的应收账款
| 发票号码 | 发票日期 | 金额（元） | 到期日 |
|---|---|---:|---|
| {#accountsReceivableList1}{invoiceNo} | {invoiceDate} | {amount} | {dueDate}{/accountsReceivableList1} |
| {#accountsReceivableListThird3}{invoiceNo} | {invoiceDate} | {numFormat(FFAmount, 2)} | {dueDate}{/accountsReceivableListThird3} |
## 追索权
${recourse}
${SIGNED_FOR}`;

/**
 * A letter is sealed by the firm alone, so it has one line for a seal and none for a counterparty.
 */
const letter = (heading: string, body: string) => `
# ${heading}
致：{sellerName}
${body}
|------|------|
| {lessor.name}（盖章） | 日期： |
`;

/**
 * One text together with the form it belongs to; the list of templates turns each into an office
 * template.
 */
interface OfficeText {
  code: string;
  title: Title;
  /**
   * Not finished text: it still holds placeholders such as `{custName}`.
   */
  text: string;
  /**
   * Code of a form template, such as `contractFactorMain` or `factorApplication1`. It has to be
   * changed along with the code over there.
   */
  form: string;
}

/**
 * Master agreements are always given their clause, so `recourse` is required here, unlike in
 * `singles`.
 */
const masters = (code: string, heading: string, english: string, recourse: string): OfficeText => ({
  code,
  title: [`商业保理主协议（${heading}）`, `Master agreement, ${english}`],
  text: master(heading, recourse),
  form: 'contractFactorMain',
});
/**
 * Leaving out `recourse` passes `undefined` on to `single`, and so brings in its default.
 * `IFAThirdPartyCNrecourse` has a fixed clause, while `IFASICNV1` prints the one that `BizType`
 * calls for.
 */
const singles = (code: string, heading: string, english: string, recourse?: string): OfficeText => ({
  code,
  title: [`单个保理协议（${heading}）`, `Single agreement, ${english}`],
  text: single(heading, recourse),
  form: 'singleFactorProtocol',
});

/**
 * Codes have to be unique, as each becomes the code of a template. The changed repayment plan ends
 * in `SIGNED` and not `SIGNED_FOR`, so it names the seller whatever the business.
 */
export const TEXTS: readonly OfficeText[] = [
  masters('MFAThirdPartyCN20210303nonrecours', '无追索权', 'without recourse', WITHOUT_RECOURSE),
  masters('MFAThirdPartyCNrecourse', '有追索权', 'with recourse', WITH_RECOURSE),
  // The agreement with a debtor, and what guarantors are told.
  {
    code: 'MFAThirdPartyAppendix1',
    title: ['主协议附件一', 'Master agreement, appendix 1'],
    text: letter(
      '商业保理主协议 附件一',
      '本公司为{custName}办理保理业务。其应收账款转让给本公司后，买方只向本公司指定的账户付款；各担保人对{custName}在本公司的全部债务承担担保责任。',
    ),
    form: 'factorApplication1',
  },
  singles('IFAThirdPartyCNnonrecourse', '无追索权', 'without recourse', WITHOUT_RECOURSE),
  singles('IFAThirdPartyCNrecourse', '有追索权', 'with recourse', WITH_RECOURSE),
  singles('IFASICNV1', '标准第一版', 'first standard text'),
  singles('IFASICNV2', '标准第二版', 'second standard text'),
  singles('DXIFAEquipment', '设备', 'equipment'),
  singles('DXIFAReagentV1', '试剂第一版', 'reagents, first text'),
  singles('DXIFAReagentV2', '试剂第二版', 'reagents, second text'),
  singles('IFAJoxCN', '经销商', 'distributors'),
  singles('INDLAFOSIIFA', '集团内部', 'within the group'),
  singles('IFADIOMISCNV2', '多方', 'several parties'),
  {
    code: 'repaymentPlanChange',
    title: ['还款计划变更表', 'Changed repayment plan'],
    text: `
header: {singleFactorProtocolCode}
# 还款计划变更表
协议编号：{singleFactorProtocolCode}
| 期次 | 支付日 | 本金（元） | 利息（元） | 当期应付（元） |
|--|---|---:|---:|---:|
| {#rents}{term} | {payDate} | {principal} | {interest} | {currentRent}{/rents} |
${SIGNED}`,
    form: 'singleFactorProtocol',
  },
  {
    code: 'ForfeitingPaymentProcess',
    title: ['付款流程确认函', 'Letter on the payment process'],
    text: letter(
      '付款流程确认函',
      '{custName}的应收账款{applicationAmount}元已转让给本公司。请确认买方自{startDate}起只向本公司指定的账户付款。',
    ),
    form: 'factorApplication1',
  },
];
