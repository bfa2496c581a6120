import { InputNumber } from 'antd';
import { type Action, adding } from '@/components/Actions';
import { Field } from '@/components/Fields';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { SearchBoxes } from '@/components/SearchBoxes';
import { type StateKind, StateMark } from '@/components/StateMark';
import '@/admin/params/models/params';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { message } from '@/core/notices';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import {
  type DepartmentPlan,
  type Figures,
  mayAdd,
  mayEdit,
  missingPlans,
  PLANS,
  STATE,
  type StoredYear,
  stateOf,
  stepsFor,
} from '../plans';

interface Row extends DepartmentPlan {
  year: string;
  /** The document that holds it, as it was read. */
  stored: StoredYear;
}

const STATES: Readonly<Record<string, readonly [kind: StateKind, chinese: string, english: string]>> = {
  [STATE.isNew]: ['waiting', '新增', 'New'],
  [STATE.submitted]: ['running', '已提交', 'Submitted'],
  [STATE.sentBack]: ['bad', '已退回', 'Sent back'],
  [STATE.valid]: ['good', '有效', 'Valid'],
  [STATE.invalid]: ['over', '无效', 'Not valid'],
};

const readYears = () => strict.getDocuments({ ...PLANS, condition: {} });
const read = inPages<Row>(async ({ year, state, departmentName }) => {
  const years = await readYears();
  return years
    .flatMap((stored) =>
      (stored.content.formData.newDeptPlan ?? []).map((plan) => ({
        ...plan,
        id: plan.uniqueId,
        year: stored.content.formData.year ?? plan.uniqueId.slice(0, 4),
        stored,
      })),
    )
    .filter((row) => (!year || row.year === year) && (!state || stateOf(row) === state))
    .filter((row) => !departmentName || row.departmentName === departmentName)
    .toSorted((one, other) => other.year.localeCompare(one.year));
});

/** From the state that the user saw: whoever was faster isn't overwritten. */
const writePlans = ({ id, revision, content }: StoredYear, newDeptPlan: readonly DepartmentPlan[]) =>
  strict.updateDocument({
    ...{ id, revision, serviceName: PLANS.serviceName, schema: { content: PLANS } },
    content: { ...content, formData: { ...content.formData, newDeptPlan } },
  });
const changePlan = ({ stored, uniqueId }: Row, change: Partial<DepartmentPlan>) =>
  writePlans(
    stored,
    (stored.content.formData.newDeptPlan ?? []).map((plan) =>
      plan.uniqueId === uniqueId ? { ...plan, ...change } : plan,
    ),
  );

const FIGURES: readonly [name: keyof Figures, text: readonly [string, string], digits: number][] = [
  ['stockSimulationProfit', ['存量模拟利润', 'Profit of existing business'], 2],
  ['incrementSimulationProfit', ['增量模拟利润', 'Profit of new business'], 2],
  ['customerNum', ['客户数', 'Customers'], 0],
  ['straightRentProportion', ['直租占比%', 'Direct leases (%)'], 2],
];

/** What each department is to reach in a year, and how far that is agreed. */
export default function DepartmentPlanList() {
  const roles = useStore(({ user }) => user.userRole).map(({ code }) => code);
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const { value: departments = [] } = useLookUp('departments', () =>
    dispatch({ type: 'params/getParamItems', paramCode: 'departmentName' }),
  );
  const nameOf = ({ departmentName }: Row) =>
    trStr(departments.find(({ name }) => name === departmentName)?.title ?? departmentName);

  const addYear = async () => {
    const year = businessDate().slice(0, 4);
    const stored = (await readYears()).find(({ content }) => content.formData.year === year);
    const plans = stored?.content.formData.newDeptPlan ?? [];
    const missing = missingPlans(
      year,
      departments.map(({ name }) => name),
      plans,
    );
    if (!missing.length) {
      message.info(trStr(`${year}年各部门的计划都已存在`, `All departments have their plans for ${year}`));
      return;
    }
    if (stored) await writePlans(stored, [...plans, ...missing]);
    else {
      await strict.createDocument({
        ...{ serviceName: PLANS.serviceName, schema: { content: PLANS } },
        content: { formData: { year, newDeptPlan: missing } },
      });
    }
    message.success(trStr(`已新增${year}年计划，请填写指标`, `Plans for ${year} were added, please enter the figures`));
    await rows.ask();
  };

  const edit = (row: Row) =>
    openRecord<Figures>({
      title: `${trStr('修改', 'Edit')} · ${row.year} ${nameOf(row)}`,
      initial: row,
      save: (figures) => changePlan(row, { ...figures, alteredTime: businessDate().replaceAll('-', '') }),
      onSaved: () => rows.ask(),
      fields: FIGURES.map(([name, text, precision]) => (
        <Field
          key={name}
          name={name}
          label={trStr(...text)}
          rules={[{ required: true, message: trStr('请输入', 'Please enter it') }]}
        >
          <InputNumber
            precision={precision}
            min={name.endsWith('Profit') ? undefined : 0}
            max={name === 'straightRentProportion' ? 100 : 1e13}
            style={{ width: '100%' }}
          />
        </Field>
      )),
    });

  const operations = (row: Row): Action[] => [
    ...(mayEdit(row, roles) ? [{ text: trStr('编辑', 'Edit'), onClick: () => edit(row) }] : []),
    ...stepsFor(row, roles).map(({ text, to, isRefusal }) => ({
      text: trStr(...text),
      kind: isRefusal ? ('refusal' as const) : undefined,
      async onClick() {
        try {
          await changePlan(row, { KPIStatus: to });
          message.success(trStr('操作成功', 'Done'));
        } finally {
          await rows.ask();
        }
      },
    })),
  ];

  return (
    <RowsPage
      name={trStr('部门考核计划', 'Plans of departments')}
      actions={mayAdd(roles) ? [adding(addYear)] : undefined}
      search={
        <SearchBoxes
          boxes={[
            { name: 'year', label: trStr('年度', 'Year') },
            {
              name: 'departmentName',
              label: trStr('部门', 'Department'),
              options: departments.map(({ name, title }) => ({ value: name, label: trStr(title ?? name) })),
            },
            {
              name: 'state',
              label: trStr('状态', 'State'),
              options: Object.entries(STATES).map(([value, [, ...text]]) => ({ value, label: trStr(...text) })),
            },
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={<Nothing>{trStr('没有符合条件的计划', 'There are no such plans')}</Nothing>}
      columns={[
        { key: 'department', title: trStr('部门', 'Department'), isFilling: true, render: (_, row) => nameOf(row) },
        { key: 'year', title: trStr('年度', 'Year'), width: 80, render: (_, { year }) => year },
        ...FIGURES.map(([name, text, digits]) => ({
          key: name,
          title: trStr(...text),
          width: 160,
          align: 'right' as const,
          render: (_: unknown, row: Row) => figure(row[name], digits),
        })),
        { key: 'state', title: trStr('状态', 'State'), width: 112, render: (_, row) => <PlanState of={row} /> },
      ]}
      drawnFrom={[rows.rows, departments]}
      card={(row) => ({
        name: `${row.year} ${nameOf(row)}`,
        state: <PlanState of={row} />,
        lines: FIGURES.map(([name, text, digits]) => ({
          text: trStr(...text),
          value: figure(row[name], digits),
        })),
      })}
      operations={operations}
    />
  );
}

const figure = (value: number | undefined, digits: number) =>
  value === undefined ? '–' : digits ? formatAmount(value) : value;

function PlanState({ of }: { of: DepartmentPlan }) {
  const [kind, ...text] = STATES[stateOf(of)] ?? ['over', stateOf(of), stateOf(of)];
  return <StateMark kind={kind}>{trStr(...text)}</StateMark>;
}
