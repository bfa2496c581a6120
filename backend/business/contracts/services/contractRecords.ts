/** Contracts that were drawn up from a template, with their versions. */
import { refuseOlder, unprocessable, value } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { committed, contentIn } from '../commits';

/** Also read by the packages that hold them. */
export const RECORDS = '_contract_record';

/** Who draws up contracts. */
export const callers = ['OP', 'OPTL', 'Legal'];

/**
 * The collection and the message for a missing contract are bound here once. The handlers below
 * pass on what find returns without a check of their own.
 */
const contracts = committed(
  RECORDS,
  '合同不存在，可能已被删除 / The contract does not exist, it may have been deleted',
);
const templates = committed('contract_template', '模板不存在，可能已被删除 / The template does not exist any more');
const EMPTY = '合同没有内容 / The contract is empty';

export const routes: Routes = {
  'GET /api/contract/contracts': ({ internals }) => internals.store.all(RECORDS),
  'GET /api/contract/contracts/:id': ({ internals, params }) => contracts.find(internals.store, params.id),
  'GET /api/contract/contracts/:id/commits': ({ internals: { store }, params, query }) => {
    // Each version is laid over this record, then id, uniqueId and revision are set from the
    // record once more. So a row carries the text of its version but still points to the contract
    // and its present revision.
    const record = contracts.find(store, params.id);
    const wanted = query.get('commitId');
    // Without a commitId every version passes, with one only its match. An empty result is an
    // error, not an empty list.
    const commits = contracts.commitsOf(store, record).filter(({ commitId }) => !wanted || commitId === wanted);
    if (!commits.length) throw unprocessable('该版本不存在 / There is no such version');
    // A version that is taken up again is saved as the contract's newest one.
    return commits.map((commit) => ({
      ...record,
      ...commit,
      id: record.id,
      uniqueId: record.id,
      revision: record.revision,
    }));
  },
  'POST /api/contract/contracts/new': (call) => {
    const { query, user, internals } = call;
    const { store } = internals;
    const templateId = value(call, 'templateId');
    const commits = templates.commitsOf(store, templates.find(store, templateId));
    // Without a version the newest one counts.
    const wanted = query.get('commitId') || commits.at(-1)?.commitId;
    // This also stops a template that has no versions at all: wanted is then undefined and nothing
    // matches it.
    if (!commits.some(({ commitId }) => commitId === wanted)) {
      throw unprocessable('模板的该版本不存在 / The template has no such version');
    }
    const contractPackageId = query.get('contractPackageId') ?? undefined;
    // The three references come after the content, so fields of the same name in the body can't
    // replace them.
    const content = { ...contentIn(call, EMPTY), templateId, templateCommitId: wanted, contractPackageId };
    return store.put(RECORDS, { content }, user.id);
  },
  'PUT /api/contract/contracts/:id': (call) => {
    const { store } = call.internals;
    const record = contracts.find(store, call.params.id);
    // Has to come before the change is written, so that a refused call leaves the contract as it
    // was.
    refuseOlder(call, record);
    // Where a contract came from is settled when it is drawn up. An update carries these over from
    // the stored record, whatever the body says about them.
    const { templateId, templateCommitId, contractPackageId } = record.content;
    const content = { ...contentIn(call, EMPTY), templateId, templateCommitId, contractPackageId };
    return contracts.change(store, record, content, call.user.id);
  },
  'DELETE /api/contract/contracts/:id': ({ internals, params }) => contracts.remove(internals.store, params.id ?? ''),
};
