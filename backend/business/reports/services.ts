/** Templates of financial reports by the conditions of a list, and the register of customers' statements. */
import { bodyOf, collection, isRecord, unprocessable } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { searchStages } from '@backend/store/conditions';

export const callers = 'staff';

const STATEMENTS = 'brindova_statements';

/**
 * For the template lists, searchFactors goes first; filterCondition counts only where that is null
 * or absent.
 */
export const routes: Routes = {
  'POST /api/customer/faReports/template/conditions': (call) =>
    call.store.aggregate(collection(call), searchStages(bodyOf(call).searchFactors ?? bodyOf(call).filterCondition)),

  'GET /brindova/all': ({ store }) => store.all(STATEMENTS).map(({ id, content }) => ({ ...content.formData, id })),
  'POST /brindova/add': ({ store, body, user }) => {
    if (!isRecord(body)) throw unprocessable('内容格式不正确 / The content is malformed');
    // The whole body becomes the form data, and the caller gets back just the new id.
    return store.put(STATEMENTS, { content: { formData: body } }, user.id).id;
  },
  'POST /brindova/select': ({ store, body }) => {
    // Conditions left empty do not count: { a: 'x', b: '' } asks for a alone, and no conditions at
    // all find every statement.
    const asked = Object.entries(isRecord(body) ? body : {}).filter(([, value]) => value !== '' && value !== null);
    // Values are compared strictly, so 2 does not find '2'. The stored id goes in last and wins
    // over an id within the form data.
    return store
      .all(STATEMENTS)
      .map(({ id, content }): Record<string, unknown> => ({ ...content.formData, id }))
      .filter((one) => asked.every(([name, value]) => one[name] === value));
  },
};
