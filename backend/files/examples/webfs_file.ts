/** Files of the firm's deals. They hold a line of text each, which is drawn as a file when somebody opens it. */
import { written } from '@backend/story/records';

interface Links extends Record<string, string> {
  /**
   * Required because the list of all files looks up the customer's name by it, and a customer's
   * own list matches files by it or by customerId.
   */
  custId: string;
}

/**
 * The links become fields of the record as they are, next to the name. The text is what the file
 * is drawn from when somebody opens it.
 */
type Row = readonly [id: string, name: string, by: string, on: number, links: Links, text: string];

/**
 * The links decide under which kind a file is listed, and the first rule that holds wins. For
 * example, file9 is marked "introducer" and gets '0'; file7 has a factorUniqueId and gets '2';
 * file2b is marked "contract" and gets '3'; file1r has only a flowID besides its customer and gets
 * no kind. Ids must differ, as each becomes the id of a record.
 */
const ROWS: Row[] = [
  [
    'file9',
    '启衡新能源_引荐人协议.pdf',
    'wutong',
    -1,
    { custId: 'cust1009', mark: 'introducer' },
    '引荐人：上海启衡新能源有限公司。引荐费按放款金额的百分之零点五计算。',
  ],
  [
    'file7',
    '拓研医疗_保理主协议F0007.pdf',
    'chenjing',
    -112,
    { custId: 'cust1007', factorUniqueId: 'master7', fileId: 'master7', mark: 'agreement', contractType: 'contract' },
    '有追索权保理主协议，编号 F0007。',
  ],
  [
    'file7b',
    '拓研医疗_保理主协议F0008.pdf',
    'chenjing',
    -342,
    { custId: 'cust1007', factorUniqueId: 'master7b', fileId: 'master7b', mark: 'agreement', contractType: 'contract' },
    '无追索权保理主协议，编号 F0008。',
  ],
  [
    'file1b',
    'F0001_直接租赁合同.pdf',
    'chenjing',
    -415,
    { custId: 'cust1001', fileId: 'contract1', mark: 'contract' },
    '直接租赁合同，编号 F0001，租赁物为 CT 和核磁共振各一台。',
  ],
  [
    'file1c',
    'F0001G01_保证合同.pdf',
    'zhaolei',
    -415,
    { custId: 'cust1001', fileId: 'contract1', mark: 'contract' },
    '保证人：南京安和医疗集团有限公司。',
  ],
  [
    'file1r',
    '汉中路办公用房_抵押登记证明.pdf',
    'zhangwei',
    -412,
    { custId: 'cust1001', flowID: 'riskcondition1' },
    '汉中路办公用房已办妥抵押登记。',
  ],
  [
    'file2b',
    'S0002_售后回租合同.pdf',
    'chenjing',
    -295,
    { custId: 'cust1002', fileId: 'contract2', mark: 'contract' },
    '售后回租合同，编号 S0002，租赁物为公交车 20 辆。',
  ],
  [
    'file5',
    '远途冷链_催收函.docx',
    'xulin',
    -64,
    { custId: 'cust1005', fileId: 'loan5', mark: 'collection' },
    '贵司应付租金已逾期，请于七日内支付。',
  ],
  [
    'file5d',
    '孟强_催收函.docx',
    'xulin',
    -64,
    { custId: 'cust1005', fileId: 'loan5', mark: 'collection' },
    '您担保的租金已逾期，请于七日内支付。',
  ],
  [
    'file5b',
    '远途冷链_上门催收记录.docx',
    'makai',
    -80,
    { custId: 'cust1005', fileId: 'loan5', mark: 'collection' },
    '债务人仍在经营，承诺月底前还款。',
  ],
  [
    'file5c',
    '远途冷链_起诉状.pdf',
    'zhaolei',
    -25,
    { custId: 'cust1005', litigationUniqueId: 'case5', fileId: 'case5', mark: 'litigation' },
    '请求判令被告支付租金及逾期利息。',
  ],
  [
    'file4',
    '拓研医疗_买卖合同TY2026-118.pdf',
    'huangbo',
    -1,
    { custId: 'cust1004', fileId: 'contract4bvoucher1' },
    '买卖合同，编号 TY2026-118，卖方为上海拓研医疗设备股份有限公司。',
  ],
  [
    'file1d',
    '安和医院_营业执照.txt',
    'zhangwei',
    -500,
    { custId: 'cust1001', customerId: 'cust1001', catalogId: 'catalog-customer-licence' },
    '统一社会信用代码 91320115MA1K7R2D8K',
  ],
  [
    'file1e',
    '安和医院_尽职调查.docx',
    'zhangwei',
    -436,
    { custId: 'cust1001', flowID: 'project1', catalogId: 'catalog-project-survey' },
    '医院床位 500 张，近两年收入增长。',
  ],
  [
    'file1f',
    '安和医院影像设备_会议纪要.docx',
    'hejun',
    -430,
    { custId: 'cust1001', flowID: 'process1d', projectNo: 'P0001', catalogId: 'catalog-minutes' },
    '评审会一致同意立项。放款前须办妥抵押登记。',
  ],
  [
    'file3',
    '澄明医疗_对账单.pdf',
    'chenjing',
    -40,
    { custId: 'cust1003', customerId: 'cust1003' },
    '应收账款转让金额 3,000,000 元，已放款 2,200,000 元。',
  ],
  [
    'file3b',
    '澄明医疗_营业执照.txt',
    'huangbo',
    -260,
    { custId: 'cust1003', customerId: 'cust1003', catalogId: 'catalog-customer-licence' },
    '统一社会信用代码 91320571MA2G6W4HX8',
  ],
];

/**
 * The links are spread first, so none of them can replace the name, type or text. The type is what
 * follows the last dot: "S0002_售后回租合同.pdf" gives "pdf". It also picks the format in exampleFile:
 * txt is the bare text, pdf is converted from a Word document, and docx is that document itself.
 */
export const examples = ROWS.map(([id, name, by, on, links, exampleText]) =>
  written(id, { ...links, name, typeName: name.split('.').at(-1), exampleText }, { by, on }),
);
