/** Hands customers over to others of the staff: the open tasks about them, both copies, and a line in the history. */
import { findRecord, organizationsOf } from '@backend/server/access';
import { bodyOf, forbidden, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes, type Stored } from '@backend/server/contract';
import { ASSIGNS, COMPANIES } from '@backend/server/customerRights';
import { changeInPlace, need, publish, releasedOf, save, withFields } from '@backend/store/versions';
import { moveTasks, passFiles } from '@backend/workflow/handovers';
import { holdersOf } from '@backend/workflow/people';
import dayjs from 'dayjs';
import { isEqual } from 'lodash-es';
import { listIn } from '@/core/values';
import { changeCustomer } from '../changing';

/** The field, who can stand in it, and the history of its changes. */
const OWNERS = {
  Sales: { field: 'primaryMG', roles: ['Sales', 'SalesHead'], history: 'customer_manager_change' },
  BD: { field: 'bdMG', roles: ['BD', 'BDHead'], history: 'customer_manager_change' },
  OP: { field: 'shareMG', roles: ['OP', 'OPTL'], history: 'customer_op_change' },
} as const;

export const callers = 'staff';

export const routes: Routes = {
  'POST /api/customer/owners/:owner': (call) => {
    // The cast checks nothing. OWNERS may be read by this name only after the hasOwn test below,
    // which also keeps out inherited names such as toString.
    const owner = call.params.owner as keyof typeof OWNERS;
    const { customers, to, remarks } = bodyOf(call);
    const given = listIn<Seen>(customers);
    const people = listIn<string>(to);
    if (!Object.hasOwn(OWNERS, owner) || !given.length || !people.length) {
      throw unprocessable('请选择客户和新的负责人 / Please choose customers, and who looks after them');
    }
    const { store } = call.internals;
    const able = holdersOf(store, OWNERS[owner].roles);
    // Everyone chosen must hold one of the roles. Only OP takes several people, because its field
    // stores a list where the others store a single id.
    if (!people.every((id) => able.includes(id)) || (owner !== 'OP' && people.length > 1)) {
      throw unprocessable('所选人员不能担任此职责 / Who was chosen doesn’t hold the role for this');
    }
    // Every customer is checked before the first is handed over, so a refusal for one of them
    // comes before anything has been changed for the others.
    store.together(() => {
      // Customers who have the new owners already are dropped without a word; the request is
      // refused only when none are left.
      const left = given.flatMap((one) => stillToChange(call, owner, one, people) ?? []);
      if (!left.length) {
        throw unprocessable('请选择与原负责人不同的人员 / Choose somebody who does not look after them yet');
      }
      for (const customer of left) handOver(call, owner, customer, people, remarks);
    });
    return ok();
  },
};

interface Seen {
  id: string;
  /** Who looked after the customer when the user chose. */
  before: readonly string[];
}

/**
 * The field may hold one id, a list or nothing, and always comes out as a list: 'a' gives ['a'], a
 * missing field gives [].
 */
const ownersOf = ({ content }: Stored, owner: keyof typeof OWNERS): string[] =>
  [content.formData[OWNERS[owner].field] ?? []].flat().map(String);

/** Nothing for who has the new owners already. What the user didn't see when choosing stops the change. */
function stillToChange(call: Call, owner: keyof typeof OWNERS, { id, before }: Seen, to: readonly string[]) {
  const customer = need(call.internals.store.find(COMPANIES, id));
  const { custName, custEnglishName, primaryMG, bdMG } = customer.content.formData;
  const english = custEnglishName || `"${custName}"`;
  const now = ownersOf(customer, owner);
  // Order counts here: ['a', 'b'] and ['b', 'a'] differ and lead to a handover. As this comes
  // before the checks of rights and of what the user saw, a customer who needs no change never
  // causes a refusal.
  if (isEqual(now, to)) return undefined;
  const { id: userId, roleCodes } = call.user;
  // The primary manager may hand over the Sales and BD fields, the BD manager only BD. For OP
  // nobody passes as owner, so one of the ASSIGNS roles is needed.
  const isOwn = (owner !== 'OP' && primaryMG === userId) || (owner === 'BD' && bdMG === userId);
  if (!isOwn && !ASSIGNS.some((role) => roleCodes.includes(role))) {
    throw forbidden(`只有${custName}的主管户经理可以移交 / Only the main manager of ${english} hands it over`);
  }
  // The user chose on the strength of the owners shown then. If these have changed since, going on
  // would silently overwrite somebody else's handover.
  if (!isEqual(now, before)) {
    throw unprocessable(
      `${custName}的负责人已被他人变更，请重新打开后再操作 / Somebody else has just handed over ${english}. Please open this again`,
    );
  }
  return customer;
}

/** They say who leads them: lists are searched by that. */
const PROJECTS = ['project_basic_info', 'projectFacting_basic_info', 'manufacturer:project_basic_info'];

/**
 * Touches only projects of this customer that the leaving manager leads; those led by somebody
 * else stay as they are.
 */
function passProjects({ user, internals: { store } }: Call, name: string, custId: string, from: string, to: string) {
  for (const project of store.all(name)) {
    const { formData } = project.content;
    if (formData.custId !== custId || formData.primaryMG !== from) continue;
    // A project that has a released copy is changed in place; one without is simply saved with the
    // new manager.
    if (store.find(releasedOf(name), project.id)) changeInPlace(store, name, project.id, { primaryMG: to }, user.id);
    else save(store, name, withFields(project, { primaryMG: to }), user.id);
  }
}

function handOver(call: Call, owner: keyof typeof OWNERS, customer: Stored, to: readonly string[], remarks: unknown) {
  const { store } = call.internals;
  const { field, history } = OWNERS[owner];
  // Open tasks, files and projects need a single receiver, so with several new OP owners the first
  // one listed gets them all.
  const [first = ''] = to;
  const before = ownersOf(customer, owner);
  const { custId, custName, custRole, ChiefDept } = customer.content.formData;
  const user = findRecord(store, 'sys_user', first);
  // Only a change of the Sales owner moves the customer to another department, namely the first
  // organization of the new manager. Otherwise this stays undefined and ChiefDept is left alone.
  const department = owner === 'Sales' && user ? organizationsOf(store, user)[0]?.id : undefined;
  // Whoever stays on keeps their tasks. Going from ['a', 'b'] to ['b', 'c'], only a leaves, and b,
  // as the first of the new owners, receives the work of a. Without former owners nothing is
  // moved.
  for (const leaving of before.filter((id) => !to.includes(id))) {
    const move = { from: leaving, to: first, customers: [customer.id] };
    moveTasks({ store, now: call.now() }, move);
    passFiles(store, move);
    if (owner === 'Sales') for (const name of PROJECTS) passProjects(call, name, customer.id, leaving, first);
  }
  const fields = { [field]: owner === 'OP' ? to : first, ...(department && { ChiefDept: department }) };
  changeCustomer(store, customer.id, fields, { by: call.user.id });
  // In the history custId holds the record's id, while the customer's own custId goes into
  // custCode. The old owners and department were read before changeCustomer ran, so they are still
  // the former ones.
  const line = {
    ...{ custId: customer.id, custCode: custId, custName, custRole },
    ...{ changeType: owner, ownerOld: before, ownerNew: to, deptOld: ChiefDept, deptNew: department },
    ...{ changeDate: dayjs(call.now()).format('YYYY-MM-DD'), changeApprover: call.user.id, remarks },
  };
  publish(store, history, save(store, history, { content: { formData: line } }, call.user.id), call.user.id);
}
