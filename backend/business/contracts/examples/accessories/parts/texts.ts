/** What companies and persons sign who secure a limit. */
import type { Title } from '@backend/server/texts';

/**
 * Single braces are not filled in here: they stay in the text as placeholders, and only the parts
 * with a dollar sign are put in when the module loads.
 */
const CLAIM = '人民币**{inCapitals(guaranteeAmount)}**（¥{guaranteeAmount}）';
/**
 * Starts with a line break, so that header and footer stand on lines of their own at the top of
 * each text below.
 */
const HEAD = `
header: {accessoryCode}
footer: 第[page]页 共[pages]页`;

/** A limit can be drawn on again and again, or once for each of its deals. */
const REVOLVING = '该额度在有效期内可循环使用，每次使用时不再另行作出决议。';
/**
 * Either sentence becomes point two of a guarantee and of a resolution, so it must read as a whole
 * clause by itself.
 */
const ONCE = '该额度项下每笔业务以实际签订的合同为准。';

/**
 * What sets one resolution apart from another. A flag that is left out counts as false, so a
 * guarantor with single deals is the default.
 */
interface Resolution {
  /**
   * Names the template in TEXTS only; the heading within the text is put together from organ and
   * deed.
   */
  title: Title;
  /** Who resolves, and how that is called. */
  organ: string;
  /**
   * Recurs in the heading, the opening and the closing sentence, so the wording stays the same
   * throughout. In the table below a single owner makes a 决定, a meeting or a board a 决议.
   */
  deed: '决议' | '决定';
  /** The company has the limit itself. */
  isDebtor?: boolean;
  isRevolving?: boolean;
}

/** A resolution allows the guarantee; what binds the company is the guarantee itself. */
const corporate = (uses: string) => `# 保证函
致：{lessor.name}
本公司自愿为{custName}在贵公司的融资额度（额度编号：{limitCode}）提供连带责任保证，担保的最高债权额为${CLAIM}。
一、保证范围包括全部本金、利息、违约金，以及实现债权的费用。
二、${uses}
三、保证期间为每笔债务履行期限届满之日起三年。
|------|------|
| 保证人（盖章） | 法定代表人（签字） |
| {traderDisplay} | |
| 日期： | 日期： |
===
`;

/**
 * For a guarantor the guarantee comes first and ends in ===, and the resolution follows; a debtor
 * has the resolution alone, as it already owes the debt. 股东会 with 决议 gives the heading 股东会决议. The
 * contract number stands in a section that accessoryCode opens, so its opening and closing marks
 * must stay together.
 */
const resolution = ({ organ, deed, isDebtor, isRevolving }: Resolution) => `${HEAD}
${isDebtor ? '' : corporate(isRevolving ? REVOLVING : ONCE)}# {traderDisplay}
# ${organ}${deed}
${
  isDebtor
    ? `本公司${organ}就向{lessor.name}申请融资额度事宜，作出${deed}如下：
一、同意本公司向{lessor.name}申请并使用融资额度（额度编号：{limitCode}），并以本公司的全部财产承担还款责任，最高债权额为${CLAIM}。`
    : `本公司${organ}就为{custName}提供担保事宜，作出${deed}如下：
一、同意本公司为{custName}在{lessor.name}的融资额度（额度编号：{limitCode}）提供连带责任保证，担保的最高债权额为${CLAIM}。`
}
二、${isRevolving ? REVOLVING : ONCE}
三、同意本公司签署与此有关的合同及其他文件{#accessoryCode}（合同编号：{accessoryCode}）{/}。
本${deed}符合法律、行政法规和本公司章程的规定，自签署之日起生效。
|------|------|
| 公司（盖章） | ${organ}成员（签字） |
| {traderDisplay} | |
| 日期： | 日期： |
`;

/**
 * Each key goes out unchanged as the code of a template. Only the fields shape the text, the key
 * does not.
 */
const RESOLUTIONS: Readonly<Record<string, Resolution>> = {
  RevolvingCNGuaranteeShareholder: {
    title: ['保证人股东会决议（循环）', 'Shareholders of a guarantor, revolving'],
    organ: '股东会',
    deed: '决议',
    isRevolving: true,
  },
  RevolvingCNGuaranteeDirectorate: {
    title: ['保证人董事会决议（循环）', 'Board of a guarantor, revolving'],
    organ: '董事会',
    deed: '决议',
    isRevolving: true,
  },
  RevolvingCNDebtorDecide: {
    title: ['债务人股东决定（循环）', 'Owner of the debtor, revolving'],
    organ: '股东',
    deed: '决定',
    isDebtor: true,
    isRevolving: true,
  },
  RevolvingCNDebtorShareholder: {
    title: ['债务人股东会决议（循环）', 'Shareholders of the debtor, revolving'],
    organ: '股东会',
    deed: '决议',
    isDebtor: true,
    isRevolving: true,
  },
  RevolvingCNDebtorDirectorate: {
    title: ['债务人董事会决议（循环）', 'Board of the debtor, revolving'],
    organ: '董事会',
    deed: '决议',
    isDebtor: true,
    isRevolving: true,
  },
  LOGCompanyRevolvingCNGuaranteedecide: {
    title: ['保证人股东决定', 'Owner of a guarantor'],
    organ: '股东',
    deed: '决定',
  },
  ForfaitingCNDebtorDecide: { title: ['股东决定（单笔）', 'Owner, single deals'], organ: '股东', deed: '决定' },
  ForfaitingCNDebtorShareholder: {
    title: ['股东会决议（单笔）', 'Shareholders, single deals'],
    organ: '股东会',
    deed: '决议',
  },
  ForfaitingCNDirectorate: { title: ['董事会决议（单笔）', 'Board, single deals'], organ: '董事会', deed: '决议' },
};

/**
 * Several persons can sign one letter: the row of the table opens traderList in its first cell and
 * closes it in its last, so the whole row belongs to the loop.
 */
const personal = (uses: string) => `${HEAD}
# 个人保证函
致：{lessor.name}
本人自愿为{custName}在贵公司的融资额度（额度编号：{limitCode}）提供连带责任保证，担保的最高债权额为${CLAIM}。
一、保证范围包括全部本金、利息、违约金，以及实现债权的费用。
二、${uses}
三、保证期间为每笔债务履行期限届满之日起三年。
四、保证人已婚的，其配偶知悉并同意以夫妻共同财产承担本函项下的责任。
|---|----|-----|---|
| 保证人 | 证件号码 | 住址 | 签字、日期 |
| {#traderList}{traderDisplay} | {trader.idNum} | {trader.detailAdd} | {/traderList} |
`;

/**
 * The thing is both the heading of article two and part of the sentence in article four, so it
 * must fit in both places: 抵押房产 gives 债权人有权就抵押房产折价. The registration makes up article three alone
 * and has to be a full sentence.
 */
const secured = (title: string, thing: string, registration: string) => `${HEAD}
# ${title}
合同编号：{accessoryCode}
|---|-----------|
| 债权人 | {lessor.name} |
| 住所 | {lessor.address} |
| 担保人 | {traderDisplay} |
| 债务人 | {custName} |
为担保债务人在债权人处的融资额度（额度编号：{limitCode}）项下的全部债务，双方订立本合同。
## 第一条 担保的债权
担保的最高债权额为${CLAIM}，包括本金、利息、违约金和实现债权的费用。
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
|-----|-----|
| 债权人（盖章） | 担保人（签章） |
| {lessor.name} | {traderDisplay} |
| 日期： | 日期： |
`;

/**
 * Every entry becomes an office template of its own, with the resolutions in the order of their
 * table, then the persons, then the things.
 */
export const TEXTS: [code: string, title: Title, text: string][] = [
  ...Object.entries(RESOLUTIONS).map(([code, one]): [string, Title, string] => [code, one.title, resolution(one)]),
  ['PersonalorCoupleRevolvingCN', ['个人保证函（循环）', 'Guarantee of a person, revolving'], personal(REVOLVING)],
  ['PersonalorCoupleForfaitingCN', ['个人保证函（单笔）', 'Guarantee of a person, single deals'], personal(ONCE)],
  [
    'mortgagorHouse',
    ['房产抵押合同', 'Mortgage of real estate'],
    secured('房产抵押合同', '抵押房产', '双方应于本合同签订后十个工作日内到不动产登记机构办理抵押登记。'),
  ],
  [
    'mortgagorDevice',
    ['设备抵押合同', 'Mortgage of equipment'],
    secured('设备抵押合同', '抵押设备', '债权人应在动产融资统一登记公示系统办理抵押登记，担保人予以配合。'),
  ],
  [
    'mortgagorVehicle',
    ['车辆抵押合同', 'Mortgage of vehicles'],
    secured('车辆抵押合同', '抵押车辆', '双方应于本合同签订后十个工作日内到车辆管理部门办理抵押登记。'),
  ],
  [
    'pledgeOfReceiveable',
    ['应收账款质押合同', 'Pledge of receivables'],
    secured('应收账款质押合同', '出质的应收账款', '债权人应在动产融资统一登记公示系统办理质押登记，担保人予以配合。'),
  ],
];
