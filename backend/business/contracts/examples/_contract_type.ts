/*
 * Turns short rows into the kinds of contract. The code also makes the id: lease becomes
 * contracttype-lease.
 */
import { type Title, text } from '@backend/server/texts';

const ROWS: [code: string, name: Title, description?: string][] = [
  ['lease', ['融资租赁合同', 'Lease contract'], '直租和售后回租'],
  ['master', ['保理主协议', 'Master agreement'], '与卖方或债务人签订，编号由运营确定'],
  ['single', ['单笔保理协议', 'Single factoring agreement'], '主协议项下的每笔业务'],
  ['guarantee', ['保证合同', 'Guarantee']],
  ['mortgage', ['抵押合同', 'Mortgage']],
  ['pledge', ['质押合同', 'Pledge']],
];

/**
 * A row without a description gets an empty string, so the field is there for guarantee as well.
 */
export const examples = ROWS.map(([code, name, description = '']) => ({
  id: `contracttype-${code}`,
  content: { formData: { code, name: text(name), description } },
}));
