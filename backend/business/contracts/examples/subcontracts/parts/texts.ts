/** Main contracts and what is signed below them. All kinds of a contract share its text. */
const HEAD = `
header: {accessoryCode}
footer: 第[page]页 共[pages]页`;

/**
 * Opens a contract that stands below a main one. `${...}` is filled in right here, while plain
 * braces such as {lessor.name} stay in the text as placeholders for the contract's data.
 */
const parties = (title: string, creditor: string, other: string) => `${HEAD}
# ${title}
合同编号：{accessoryCode}
|---|-----------|
| ${creditor} | {lessor.name} |
| 住所 | {lessor.address} |
| ${other} | {traderDisplay} |`;

/**
 * Our side stands on the left and the other on the right, so callers pass the labels in that
 * order.
 */
const SIGNED = (one: string, other: string) => `
|-----|-----|
| ${one} | ${other} |
| {lessor.name} | {traderDisplay} |
| 日期： | 日期： |
`;

/**
 * Words and figures both come from guaranteeAmount, so they can't disagree.
 */
const CLAIM = '人民币**{inCapitals(guaranteeAmount)}**（¥{guaranteeAmount}）';
/**
 * ContractCode is a field of the main contract, reached through the link mainContractUniqueId; the
 * contract below it has only accessoryCode.
 */
const SECURED = '{custName}在编号为{mainContractUniqueId.ContractCode}的主合同项下对债权人的全部债务';
const SCOPE = '担保范围包括主合同项下的本金、利息、违约金和实现债权的费用。';

/**
 * One text serves companies and persons: the table with identity number and address stands in a
 * block that depends on trader.idNum.
 */
export const GUARANTEE = `${parties('保证合同', '债权人', '保证人')}
{#trader.idNum}
|---|-----------|
| 证件号码 | {trader.idNum} |
| 住址 | {trader.detailAdd} |
{/}
为担保${SECURED}，双方订立本合同。
## 第一条 保证
保证人对上述债务承担连带责任保证，担保的最高债权额为${CLAIM}。${SCOPE}
## 第二条 保证期间
保证期间为主合同项下每笔债务履行期限届满之日起三年。
## 第三条 主合同变更
主合同变更未加重债务的，保证人继续承担保证责任。
${SIGNED('债权人（盖章）', '保证人（签章）')}`;

/**
 * The body that mortgage and pledge share. `thing` names the object in the second and the fourth
 * article, so both speak of the same. The assets placeholders need the rows of THING in the form.
 */
const onThing = (
  title: string,
  owner: string,
  thing: string,
  registration: string,
) => `${parties(title, '债权人', owner)}
为担保${SECURED}，双方订立本合同。
## 第一条 担保的债权
担保的最高债权额为${CLAIM}。${SCOPE}
## 第二条 ${thing}
|---|-----------|
| 名称 | {assetsName} |
| 权属证明 | {assetsNo} |
| 所在地 | {assetsPlace} |
| 评估价值（元） | {assetsValue} |
## 第三条 登记
${registration}
## 第四条 权利的实现
债务人不履行到期债务的，债权人有权就${thing}折价，或者以拍卖、变卖所得的价款优先受偿。
${SIGNED('债权人（盖章）', `${owner}（签章）`)}`;

export const MORTGAGE = onThing(
  '抵押合同',
  '抵押人',
  '抵押物',
  '双方应于本合同签订后十个工作日内到登记机构办理抵押登记。',
);
export const PLEDGE = onThing(
  '质押合同',
  '出质人',
  '质押物',
  '债权人应在动产融资统一登记公示系统办理质押登记，出质人予以配合。',
);

/**
 * A block such as {#things} opens in the first cell and closes in the last, which makes the row
 * repeat for each entry. The fifth article hangs on supplementaryAgreement being 'yes', the same
 * value that shows rateList in the form.
 */
export const PURCHASE = `${parties('买卖合同', '买方', '卖方')}
买方按{custName}的选择向卖方购买下列设备，出租给{custName}使用（租赁合同编号：{mainContractUniqueId.ContractCode}）。
## 第一条 设备
| 名称 | 型号 | 制造商 | 数量 |
|-----|----|-----|--:|
| {#things}{leasesName} | {modelLeaseItem} | {maker} | {count0}{/things} |
## 第二条 价款
合同总价为人民币**{inCapitals(accessoryContractCount)}**（¥{accessoryContractCount}）。
## 第三条 付款
| 序号 | 付款日期 | 付款金额（元） | 付款条件 |
|--|----|---:|------|
| {#payment}{rowNo} | {paymentDate} | {paymentAmount} | {paymentCondition}{/payment} |
## 第四条 交付与验收
卖方将设备交付{custName}，由其验收；所有权自买方付清价款时起归买方。
{#supplementaryAgreement == 'yes'}
## 第五条 补充约定
{#rateList}
{rowNo}. {agreed}
{/rateList}
{/}
${SIGNED('买方（盖章）', '卖方（盖章）')}`;

/**
 * Main contracts are numbered by ContractCode and name the customer, where parties() uses
 * accessoryCode and traderDisplay; that is why they have a frame of their own.
 */
const main = (title: string, firm: string, other: string, body: string) => `
header: {ContractCode}
footer: 第[page]页 共[pages]页
# ${title}
合同编号：{ContractCode}
|---|-----------|
| ${firm} | {lessor.name} |
| 住所 | {lessor.address} |
| ${other} | {custName} |
${body}
|-----|-----|
| {lessor.name}（盖章） | {custName}（盖章） |
| 日期： | 日期： |
`;

export const LEASED = main(
  '融资租赁合同',
  '出租人',
  '承租人',
  `## 第一条 租赁物
出租人按承租人的选择购买并出租给承租人使用：{subject}。
## 第二条 融资金额与租金
融资金额为人民币**{inCapitals(principal)}**（¥{principal}），年利率{annualInterestRate}%，租赁期限{leasePeriod}个月。租金按租金支付表支付。
## 第三条 所有权
租赁期内租赁物归出租人所有；承租人付清全部款项后取得租赁物。`,
);

/**
 * The customer is the debtor here and the seller is a separate party, so {sellerName} needs a
 * field that the lease form doesn't have.
 */
export const FACTORED = main(
  '保理合同',
  '保理公司',
  '债务人',
  `## 第一条 应收账款
{sellerName}将下列应收账款转让给保理公司：{subject}。
## 第二条 融资
保理融资金额为人民币**{inCapitals(principal)}**（¥{principal}），年利率{annualInterestRate}%，期限{leasePeriod}个月，自放款之日起计息，按还款计划表支付。
## 第三条 转让的通知
转让自登记完成之日起生效，债务人自收到通知起只向保理公司指定的账户付款。`,
);
