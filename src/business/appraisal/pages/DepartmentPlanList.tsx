/*
 * Lists the departments' plans and offers for each row what the user's roles and the state of the
 * plan allow. `stepsFor` and `mayEdit` decide which buttons there are, and both kinds of button
 * end in `changePlan`, which reads the document of the year again, replaces one plan in it and
 * writes it back. After that the list is queried anew, so that the next action starts from the
 * stored state.
 */
import { pick } from 'lodash-es';
import { useRef } from 'react';
import type { Action } from '@/components/Actions';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { openTab } from '@/core/routing/navigation';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { carryOut } from '@/forms/carryOut';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { useNewestRows } from '@/lists/ListScreen';
import { QueryList } from '@/lists/QueryList';
import { type DepartmentPlan, FIGURES, type Figures, mayAdd, mayConfirm, mayEdit, PLANS, stepsFor } from '../plans';

/** Each row is the document of a year, with one of its plans. */
const planIn = ({ content }: ListRow) => content?.formData.newDeptPlan as DepartmentPlan;

/** From the state that the user saw: whoever was faster isn't overwritten. */
async function changePlan(row: ListRow, change: Partial<DepartmentPlan>): Promise<void> {
  // Two ids are at work: this one names the plan within the year, while `row.uniqueId` names the
  // document of the whole year.
  const { uniqueId } = planIn(row);
  const stored = await strict.getDocumentByUniqueId({ ...PLANS, id: row.uniqueId ?? '' });
  if (!stored) throw new RequestFailure('missing');
  const { formData } = stored.content;
  // The document is written as a whole, so the other departments' plans have to go back unchanged
  // and in their order. An id that matches no plan changes nothing.
  const newDeptPlan = formData.newDeptPlan?.map((plan) => (plan.uniqueId === uniqueId ? { ...plan, ...change } : plan));
  // The revision that came with the row stands for what the user saw. A row without one falls back
  // to the revision just read, which covers only the moment between reading and writing.
  await strict.updateDocument({
    ...{ id: stored.id, revision: row.revision ?? stored.revision },
    ...{ serviceName: PLANS.serviceName, schema: { content: PLANS } },
    content: { ...stored.content, formData: { ...formData, newDeptPlan } },
  });
}

/** What each department is to reach in a year, and how far that is agreed. */
export default function DepartmentPlanList() {
  const list = useRef<QueryListHandle>(null);
  const roles = useStore(({ user }) => user.userRole).map(({ code }) => code);
  useNewestRows(list, true);
  const refresh = () => list.current?.onQuery({ pageFlag: true });

  const edit = async (row: ListRow) => {
    // The form is given the name and the state too, but only the four figures are picked from what
    // comes back, so neither can be altered by typing. The date loses its dashes: "2027-03-31" is
    // stored as "20270331".
    const values = pick(planIn(row), 'uniqueId', 'departmentName', ...FIGURES, 'KPIStatus');
    const form = { code: 'deptEditOne', service: 'contract', title: ['修改', 'Edit'] as const, values };
    await carryOut(form, (typed) =>
      changePlan(row, { ...(pick(typed, FIGURES) as Figures), alteredTime: businessDate().replaceAll('-', '') }),
    );
    await refresh();
  };
  const actionsOf = (row: ListRow): Action[] => [
    ...(mayEdit(planIn(row), roles) ? [{ text: trStr('编辑', 'Edit'), onClick: () => edit(row) }] : []),
    ...stepsFor(planIn(row), roles).map(({ text, to, isRefusal }) => ({
      text: trStr(...text),
      kind: isRefusal ? ('refusal' as const) : undefined,
      async onClick() {
        try {
          // Nothing but the state is sent: `mayBecome` accepts a new state only where all else is
          // equal, so setting `alteredTime` here as well would break that rule.
          await changePlan(row, { KPIStatus: to });
          message.success(trStr('操作成功', 'Done'));
        } finally {
          // Runs after a failure too, as the row may be out of date then. The failure itself still
          // reaches the caller.
          await refresh();
        }
      },
    })),
  ];
  // The two flags are never both true: whoever holds both roles counts as the one who sets
  // figures.
  return (
    <QueryList
      ref={list}
      queryCode="departmentPlan"
      refData={{ isPerformance: mayAdd(roles), isBussess: mayConfirm(roles) }}
      onAdd={mayAdd(roles) ? () => openTab('/PerformanceAppraisal/NewDeptPlan') : undefined}
      noRemoveButton
      hideSelection="unused"
      appendColumns={[actionsColumn(140, actionsOf)]}
    />
  );
}
