/** Texts of office documents for the example contracts. */
import { officeTemplate } from '../../exampleTemplates';

const CONTRACT = `
# 融资租赁合同
合同编号：{contractNo}
出租人：{lessorName}
承租人：{custName}
## 第一条 租赁方式
双方同意以{leaseType}方式开展融资租赁业务，担保方式为{collateral}。
## 第二条 融资金额及费用
| 融资金额（元） | 保证金（元） | 手续费（元） |
| {amount} | {deposit} | {fee} |
## 第三条 租赁期限
自{signedDate}起至{endDate}止。
## 第四条 其他约定
双方没有其他约定。

出租人（盖章）：              承租人（盖章）：
`;

export const examples = [officeTemplate('exampleContractText', '融资租赁合同', CONTRACT)];
