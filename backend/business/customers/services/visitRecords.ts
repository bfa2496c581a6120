/** Visits to customers that their managers bring along in a workbook. */
import { formOf, readSheet } from '@backend/office/sheets';
import { answering, unprocessable, uploaded } from '@backend/server/calls';
import type { Call, Routes } from '@backend/server/contract';
import { save } from '@backend/store/versions';

export const callers = 'staff';

const COLLECTION = 'customer_visitRecord_info';
const SCHEMA = 'visitRecordInfo';

export const routes: Routes = {
  'POST /api/customer/visitRecords/import': (call) => answering(() => take(call)),
};

/**
 * Finds the customer and reads the whole sheet before anything is saved, so an unknown customer or
 * an empty file leaves no visits behind.
 */
async function take(call: Call) {
  const { file, links } = await uploaded(call);
  const customer = call.store.find('customer_basic_info', links.customerId ?? '');
  if (!customer) throw unprocessable('客户不存在 / There is no such customer');
  const visits = await readSheet(call.store, file, formOf(call.store, SCHEMA));
  if (!visits.length) throw unprocessable('文件中没有拜访记录 / The file holds no visits');

  const { custName } = customer.content.formData;
  const { id } = customer;
  // The order of the spread matters. A row may name another seller than the user who imports it,
  // but the customer fields come after the values, so no row can attach itself to a different
  // customer.
  call.store.together(() => {
    for (const { values } of visits) {
      const formData = {
        sell: call.user.id,
        ...values,
        customerId: id,
        customerUniqueId: id,
        custName,
        _isValidate: true,
      };
      // No id is passed along: rows aren't matched with visits stored earlier.
      save(call.store, COLLECTION, { schemaUniqueCode: SCHEMA, content: { formData } }, call.user.id);
    }
  });
  return { code: 200, message: '操作成功' };
}
