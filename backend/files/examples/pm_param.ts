/** What documents say of the firm itself. */
import { typesOf } from '@backend/exampleData/params';

/**
 * The codes below hang under the parameter type lessor.
 */
const typeOf = typesOf('系统管理');

/**
 * The contract text in sys_template.ts has placeholders such as lessor.name and lessor.bank, so a
 * code renamed here has to be renamed there too.
 */
export const examples = [
  typeOf('lessor', '本公司资料', [
    ['name', '示例融资租赁有限公司', 'Example Leasing Co., Ltd.'],
    ['address', '上海市浦东新区世纪大道1000号', '1000 Century Avenue, Pudong, Shanghai'],
    ['province', '上海市', 'Shanghai'],
    ['city', '上海市', 'Shanghai'],
    ['representative', '宋涛', 'Song Tao'],
    ['telephone', '021-50000000', '021-50000000'],
    ['bank', '中国工商银行南京江宁支行', 'Industrial and Commercial Bank of China, Nanjing Jiangning Branch'],
    ['account', '4301011200000010015', '4301011200000010015'],
  ]),
];
