/** Visits to customers that their managers bring along in a workbook. */
import { uploaded } from '../calls';
import { type Call, Refusal, type Routes } from '../contract';
import { formOf, readSheet, type SheetRow } from '../office/sheets';
import { save } from '../versions';

export const callers = 'staff';

const COLLECTION = 'customer_visitRecord_info';
const SCHEMA = 'visitRecordInfo';

/** Says why nothing was taken over. */
const refused = (chinese: string, english: string) => ({ code: 50001, message: `${chinese} / ${english}` });

/**
 * Refusals come back as ordinary answers with a code in the body, 50001 for those made here and
 * 200 for success, so the caller has to look at the code.
 */
export const routes: Routes = {
  'POST /api/customer/visitRecords/import': async (call: Call) => {
    const { file, links } = await uploaded(call);
    const customer = call.store.find('customer_basic_info', links.customerId ?? '');
    if (!customer) return refused('客户不存在', 'There is no such customer');
    let visits: SheetRow[];
    try {
      visits = await readSheet(call.store, file, formOf(call.store, SCHEMA));
    } catch (error) {
      // The page takes a refusal as an answer like any other.
      if (error instanceof Refusal) return error.body;
      throw error;
    }
    if (!visits.length) return refused('文件中没有拜访记录', 'The file holds no visits');

    const { custName } = customer.content.formData;
    const { id } = customer;
    // One common step for all rows, so that a failure on a later row doesn't leave half a workbook
    // behind.
    call.store.together(() => {
      // The order of the spread decides who wins: a `sell` in the workbook replaces the importing
      // user, while the customer's id and name come after the row's values and can't be replaced
      // by them.
      for (const { values } of visits) {
        const formData = {
          sell: call.user.id,
          ...values,
          customerId: id,
          customerUniqueId: id,
          custName,
          _isValidate: true,
        };
        save(call.store, COLLECTION, { schemaUniqueCode: SCHEMA, content: { formData } }, call.user.id);
      }
    });
    return { code: 200, message: '操作成功' };
  },
};
