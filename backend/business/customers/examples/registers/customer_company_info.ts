/** To whom invoices of companies are issued, and where they go. */
import { companies } from '@backend/story/customers';
import { idOf, released, written } from '@backend/story/records';

/**
 * Keyed by the first two digits of a location, so one starting with 32 gives 江苏省. A prefix not
 * listed here yields undefined.
 */
const PROVINCES: Record<string, string> = { 11: '北京市', 32: '江苏省', 44: '广东省' };

const BANKS = ['中国工商银行', '招商银行'];

/** Of the newest customer nobody has released them yet. */
const NEW = 'cust1004';

/**
 * Rows come in the order of `companies`, not of the ids in the filter, and `at` counts after
 * filtering. The second company kept is therefore the one whose isNotBill is '0'.
 */
export const examples = companies
  .filter(({ id }) => ['cust1001', 'cust1002', 'cust1003', NEW].includes(id))
  .map(({ id, number, name, creditCode, address, location, manager, legalPerson, known }, at) => {
    // Line ids count from 1 within their parent. For a number ending in 0001 the first bank gets
    // the account 6226000000010001 and the second one ending in 2.
    const formData = {
      custName: name,
      companyNum: number,
      billInfoMaintenance: BANKS.map((accountBank, line) => ({
        id: `${idOf('account', id)}line${line + 1}`,
        billTitle: name,
        taxIdentNum: creditCode,
        accountBank,
        bankAccount: `62260000${number.slice(-4)}000${line + 1}`,
      })),
      EMSContactAddr: [
        {
          id: `${idOf('address', id)}line1`,
          address,
          province: PROVINCES[location.slice(0, 2)],
          city: address.slice(0, 3),
          isNotBill: at === 1 ? '0' : '1',
        },
      ],
      EMSContact: [
        {
          id: `${idOf('receiver', id)}line1`,
          name: legalPerson,
          telephone: `1380000${number.slice(-4)}`,
          contractRole: '0',
        },
      ],
      _isValidate: true,
    };
    const origin = { by: manager, on: -known, schemaUniqueCode: 'companyInfo' };
    // Both functions take the same arguments, so only the state of the record differs.
    return (id === NEW ? written : released)(idOf('company', id), formData, origin);
  });
