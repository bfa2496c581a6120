/** Hands customers over to others of the staff, with the open tasks that are about them. */

import { isEqual } from 'lodash-es';
import { dataIn } from '@/admin/access/calls';
import type { User } from '@/admin/access/types';
import { getUserInfo } from '@/admin/access/UserService';
import { type FormValues, strict } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { type Step, writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { flowUpdateParticipant } from '@/workflow/service';
import { stepsToChange } from './changing';
import { COMPANY, type CompanyDocument, type CustomerId, displayName } from './records';

/** Which of those who look after a customer change. */
export type Owner = 'Sales' | 'BD' | 'OP';

export interface Owned {
  id: CustomerId;
  revision?: string;
  custCode?: string;
  custName?: string;
  custRole?: readonly string[];
  /** Of operations there may be several. */
  before: readonly string[];
  departmentBefore?: string;
}

const FIELDS = { Sales: 'primaryMG', BD: 'bdMG', OP: 'shareMG' } as const;

/** The customers with those who look after them now. */
export async function readOwned(owner: Owner, ids: readonly CustomerId[]): Promise<Owned[]> {
  const documents = await strict.getDocumentsByIds({ ...COMPANY, ids });
  return documents.map((document) => ownedOf(owner, document));
}

function ownedOf(owner: Owner, { uniqueId, revision, content }: CompanyDocument): Owned {
  const { custId, custName, custRole, ChiefDept, ...customer } = content.formData;
  const before = [customer[FIELDS[owner]] ?? []].flat();
  return { id: uniqueId, revision, custCode: custId, custName, custRole, before, departmentBefore: ChiefDept };
}

interface Change {
  owner: Owner;
  customers: readonly Owned[];
  to: readonly string[];
  /** Day, who decided it, and remarks, as they stand in the history. */
  about: FormValues;
}

/**
 * Moves the tasks of whoever had the customers before, notes a line for each in the history, and changes both copies. These
 * come last: a change that broke off can be made again, and what is left of it is done.
 */
export async function changeOwner({ owner, customers, to, about }: Change): Promise<void> {
  const [first = ''] = to;
  const left = await stillToChange(owner, customers, to);
  if (!first || !left.length) {
    throw refusal(trStr('请选择与原负责人不同的人员', 'Choose somebody who does not look after them yet'));
  }
  const department = owner === 'Sales' ? await departmentOf(first) : undefined;
  const values = { [FIELDS[owner]]: owner === 'OP' ? to : first, ...(department && { ChiefDept: department }) };
  const lines = left.map(({ id: custId, before: ownerOld, departmentBefore: deptOld, revision, ...customer }) => ({
    // Made again from the same state, the line is the same one.
    id: revision && `change${owner}${revision}`,
    content: {
      formData: {
        ...about,
        ...customer,
        custId,
        changeType: owner,
        ownerOld,
        ownerNew: to,
        deptOld,
        deptNew: department,
      },
    },
  }));
  await writeInSteps([
    ...tasksOf(left, to),
    noteIn(owner === 'OP' ? 'customer_op_change_res' : 'customer_manager_change', lines),
    ...left.flatMap(({ id }) => stepsToChange(COMPANY, id, values)),
  ]);
}

const refusal = (said: string) => new RequestFailure('refused', { said });

/** Without those who have the new owners already. What the user didn't see when choosing stops the change. */
async function stillToChange(owner: Owner, seen: readonly Owned[], to: readonly string[]): Promise<Owned[]> {
  const documents = await strict.getDocumentsByIds({ ...COMPANY, ids: seen.map(({ id }) => id) });
  const left: Owned[] = [];
  for (const document of documents) {
    const now = ownedOf(owner, document);
    if (isEqual(now.before, to)) continue;
    if (!isEqual(now.before, seen.find(({ id }) => id === now.id)?.before)) {
      const name = displayName(document.content.formData);
      throw refusal(
        trStr(
          `${name}的负责人已被他人变更，请重新打开后再操作`,
          `Somebody else has just handed over ${name}. Please open this again`,
        ),
      );
    }
    left.push(now);
  }
  return left;
}

const noteIn = (collectionName: string, documents: readonly object[]): Step => ({
  name: trStr('变更历史', 'history'),
  write: (how) => strict.upsertDocuments({ collectionName, serviceName: 'customer', documents }, how),
});

/** The tasks of each who leaves go to the first of the new ones. */
function tasksOf(customers: readonly Owned[], to: readonly string[]): Step[] {
  const leaving = new Set(customers.flatMap(({ before }) => before.filter((id) => !to.includes(id))));
  return [...leaving].map((oldParty) => ({
    name: trStr('待办任务', 'open tasks'),
    write: () => {
      const custIds = customers.filter(({ before }) => before.includes(oldParty)).map(({ id }) => id);
      return flowUpdateParticipant({ oldParty, newParty: to[0] ?? '', param: { custIds } });
    },
  }));
}

async function departmentOf(userId: string): Promise<string | undefined> {
  const { organizations = [] } = dataIn<User>(await getUserInfo(userId)) ?? {};
  return (organizations.find(({ isDefault }) => isDefault === '1') ?? organizations[0])?.id;
}
