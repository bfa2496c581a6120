/** The contracts of a drawdown: what is filled in, how they are listed, and their texts. */
import { type FieldRow, form, officeTemplate, sublist, template } from '@backend/exampleData/templates';
import { contractsIn } from '../accessories/parts/rows';
import { SEALS } from './parts/seals';
import { TEXTS } from './parts/texts';

const contract = { serviceName: 'contract', category: 'credit' };
/**
 * Makes the same choice for either side of a master agreement. It starts out at '0', on paper.
 */
const method = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'RadioParamWidget',
  { must: true, paramCode: 'sealMethod', defaultValue: '0' },
];
const signatureType = { paramCode: 'signatureType' };

/**
 * Serves twice, as a form and as a list below a customer. The list shows the four columns named in
 * `displayColumns`, whose keys must match field names here; the sealing fields stay out of its
 * columns.
 */
const MASTER: FieldRow[] = [
  ['sellerName', '交易对手', 'Counterparty', 'DisplayWidget'],
  ['ContractCode', '协议编号', 'Agreement no.', 'DisplayWidget'],
  ['ContractTemplate', '协议文本', 'Text', 'SelectParamWidget', { must: true, paramCode: 'masterTemplate' }],
  ['signDate', '签订日期', 'Signed on', 'DateWidget'],
  method('factorSignatureMethod', '保理公司盖章', 'The firm seals'),
  method('conterpartiesSignatureMethod', '交易对手盖章', 'The counterparty seals'),
  ['signatureType', '签章类型', 'Signatures', 'SelectParamWidget', signatureType],
];

/**
 * Here the parties and their seals are lists, whereas the master agreement has a fixed field for
 * either side.
 */
const SINGLE: FieldRow[] = [
  ['sellerName', '卖方', 'Seller', 'DisplayWidget'],
  ['singleFactorProtocolCode', '协议编号', 'Agreement no.', 'DisplayWidget'],
  ['factorProtocolCode', '主协议编号', 'Master agreement', 'DisplayWidget'],
  ['ContractTemplate', '协议文本', 'Text', 'SelectParamWidget', { must: true, paramCode: 'singleTemplate' }],
  ...SEALS,
];

/**
 * Columns for choosing the contracts of a drawdown. Signing drops 'chosen' and 'again' and adds
 * 'day', so it has a selection of its own.
 */
const CHOICE = ['chosen', 'again', 'code', 'kind', 'trader', 'missing'] as const;

/**
 * Several templates may stand on one table and differ only in their code and layout, as the choice
 * and the signing of contracts do. In the last line `form` is the form code of a text and hides
 * the imported function of that name.
 */
export const examples = [
  template(
    'contractFactorMain',
    ['保理主协议', 'Master agreement'],
    'contract_factor_main_info',
    form(MASTER),
    contract,
  ),
  template(
    'contractFactorMainCust',
    ['保理主协议', 'Master agreement'],
    'contract_factor_main_info',
    sublist(MASTER, { displayColumns: { ContractCode: {}, sellerName: {}, ContractTemplate: {}, signDate: {} } }),
    contract,
  ),
  template('singleFactorProtocol', ['单个保理协议', 'Single agreement'], 'contract_main_info', form(SINGLE), contract),
  template(
    'contractList',
    ['用款合同', 'Contracts of a drawdown'],
    'contract_accessory_list',
    contractsIn(...CHOICE),
    contract,
  ),
  template(
    'contractSign',
    ['用款合同签署', 'Signing of a drawdown'],
    'contract_accessory_list',
    contractsIn('code', 'kind', 'trader', 'missing', 'day'),
    contract,
  ),
  ...TEXTS.map(({ code, title, text, form }) => officeTemplate(code, title, text, { form })),
];
