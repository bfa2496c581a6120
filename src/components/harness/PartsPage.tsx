/** All parts of `src/components/` that screens are built from, as they look; README.md beside them says what each is for. */
import { ExportOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, DatePicker, Form, Input, InputNumber, Select, Space, Table } from 'antd';
import dayjs from 'dayjs';
import { type ReactNode, useState } from 'react';
import type { Action } from '../Actions';
import { askToDelete } from '../askToDelete';
import { Dialog } from '../Dialog';
import { Field, Fields } from '../Fields';
import { LoadingRows } from '../LoadingRows';
import { Nothing } from '../Nothing';
import { Foot, Page } from '../Page';
import { PageTabs } from '../PageTabs';
import { ReadFailure } from '../ReadFailure';
import { RecordCard, RecordCards } from '../RecordCard';
import { Section } from '../Section';
import { SelectBox } from '../SelectBox';
import { StateMark } from '../StateMark';
import { type Step, Steps } from '../Steps';
import { WrongFields } from '../WrongFields';

/**
 * Resolves after 800 ms and never rejects, so an action given this shows only how it behaves while
 * it runs and when it ends well.
 */
const wait = () => new Promise((done) => setTimeout(done, 800));

/**
 * The keys are the tabs' keys and the values their texts. `Object.entries` keeps this order, so it
 * is also the order on the tab bar. A key added here needs a component under the same key in
 * `PartsPage`, or the look-up there no longer type-checks.
 */
const EXAMPLES = { record: '单据', reading: '查看', task: '任务', table: '列表', states: '状态', cards: '卡片' };

/**
 * Holds which example is open and hands the tab bar down to it, so that each example can put the
 * bar in its own `Page`. Another tab means another component type, so React unmounts the former
 * example, and what was typed, opened or chosen in it is gone on return.
 */
export default function PartsPage() {
  const [open, setOpen] = useState<keyof typeof EXAMPLES>('record');
  const tabs = Object.entries(EXAMPLES).map(([key, text]) => ({ key, text }));
  // The cast is unchecked. It holds as long as `onOpen` gives back one of the keys in `tabs`,
  // which all come from `EXAMPLES`; with another key `Example` would be undefined and couldn't be
  // drawn.
  const parts = <PageTabs tabs={tabs} open={open} onOpen={(key) => setOpen(key as keyof typeof EXAMPLES)} />;
  // The object is new at each drawing, but the components in it are constants of the module, so
  // redrawing the same tab keeps its state. They are declared further down, which works because
  // they are read only when the page is drawn.
  const Example = { record: Record, reading: Reading, task: Task, table: List, states: States, cards: Cards }[open];
  return <Example parts={parts} />;
}

interface ExampleProps {
  /**
   * The tab bar. An example that left it out would leave no way to the other tabs.
   */
  parts: ReactNode;
}

/**
 * Shared by the record, reading and task examples, which spread it into `Page` ahead of their own
 * properties. `as const` keeps each fact a pair of label and value; without it they would widen to
 * arrays of strings of any length.
 */
const HEAD = {
  name: '江宁安和医院有限公司',
  facts: [
    ['客户编号', 'ZL001001'],
    ['主办客户经理', '张伟'],
    ['客户评级', '5 级'],
  ],
} as const;

/**
 * The type is written out so that `kind: 'main'` is checked as one of the allowed words instead of
 * widening to a string.
 */
const SAVES: Action[] = [
  { text: '导出', icon: <ExportOutlined />, onClick: wait },
  { text: '发布', onClick: wait },
  { text: '保存', kind: 'main', onClick: wait },
];

/**
 * The editable state. `component={false}` gives the fields a form's context without a form element
 * in the page. The wrong field is marked by hand: its value has 17 characters, and the message
 * stays even when an 18th is typed. The count of 2 in the foot is fixed as well and isn't taken
 * from the fields.
 */
const Record = ({ parts }: ExampleProps) => (
  <Form component={false}>
    <Page
      {...HEAD}
      parts={parts}
      state={<StateMark kind="waiting">未发布</StateMark>}
      foot={
        <Foot actions={SAVES}>
          <WrongFields count={2} onClick={() => undefined} />
        </Foot>
      }
    >
      <Section title="客户信息">
        <Fields>
          <Field label="客户名称" required>
            <Input defaultValue="江宁安和医院有限公司" />
          </Field>
          <Field label="统一社会信用代码" required validateStatus="error" help="应为 18 位，现在是 17 位">
            <Input defaultValue="91320115MA1K7R2D8" />
          </Field>
          <Field label="客户编号" text="ZL001001" />
          <Field label="注册资本" required>
            <InputNumber defaultValue={80_000_000} />
          </Field>
          <Field label="成立日期">
            <DatePicker defaultValue={dayjs('2009-05-18')} />
          </Field>
          <Field label="企业性质">
            <Select defaultValue="民营企业" options={[{ value: '民营企业' }]} />
          </Field>
          <Field label="所属部门">
            <SelectBox text="租赁事业部" onOpen={() => undefined} />
          </Field>
          <Field label="注册地址" size="wide">
            <Input defaultValue="江苏省南京市江宁区" />
          </Field>
        </Fields>
      </Section>
      <Section title="联系方式">
        <Fields>
          <Field label="联系电话">
            <Input />
          </Field>
        </Fields>
      </Section>
    </Page>
  </Form>
);

/**
 * The same customer as in `Record`, but given through `text` instead of controls, so no form is
 * needed around it. The amount is already formatted here, "80,000,000.00", where the input takes
 * the number 80_000_000. One field has neither text nor control, to show a missing value.
 */
const Reading = ({ parts }: ExampleProps) => (
  <Page
    {...HEAD}
    parts={parts}
    state={<StateMark kind="good">已发布</StateMark>}
    foot={<Foot actions={[{ text: '编辑', kind: 'main', onClick: wait }]} />}
  >
    <Section title="客户信息">
      <Fields>
        <Field label="客户名称" text="江宁安和医院有限公司" />
        <Field label="统一社会信用代码" text="91320115MA1K7R2D8K" />
        <Field label="客户编号" text="ZL001001" />
        <Field label="注册资本" text="80,000,000.00" isNumber />
        <Field label="成立日期" text="2009-05-18" />
        <Field label="传真" />
      </Fields>
    </Section>
    <Section title="联系方式">
      <Fields>
        <Field label="注册地址" size="wide" text="江苏省南京市江宁区" />
      </Fields>
    </Section>
  </Page>
);

const STEPS: Step[] = [
  { key: 'application', name: '授信申请', state: 'done', remark: '已完成' },
  { key: 'rating', name: '客户评级', state: 'done', remark: '已完成' },
  { key: 'limit', name: '授信方案', state: 'todo', remark: '未完成' },
  { key: 'conditions', name: '放款条件', state: 'locked', remark: '未开始' },
];

/**
 * Two choices stand above each other here: the tab bar, whose state lives in `PartsPage`, and the
 * steps, whose state lives here. Both go into the one `parts` place of `Page`, hence the fragment.
 * Choosing a step changes only `open`; the sections below stay the same.
 */
function Task({ parts }: ExampleProps) {
  const [open, setOpen] = useState('limit');
  return (
    <Page
      {...HEAD}
      state={<StateMark kind="running">处理中</StateMark>}
      actions={[
        { text: '流程图', onClick: wait },
        { text: '返回', onClick: wait },
      ]}
      parts={
        <>
          {parts}
          <Steps steps={STEPS} open={open} onOpen={setOpen} />
        </>
      }
      aside={
        <Section title="岗位意见">
          <Fields>
            <Field label="意见" required>
              <Input.TextArea rows={5} />
            </Field>
          </Fields>
        </Section>
      }
      foot={
        <Foot
          actions={[
            { text: '否决', kind: 'refusal', onClick: wait },
            { text: '退回', onClick: wait },
            { text: '批准', kind: 'main', isEarly: true, onClick: wait },
          ]}
        />
      }
    >
      <Section title="审批建议">
        <Fields>
          <Field label="申请额度" text="8,000,000.00" isNumber />
          <Field label="租赁方式" text="直租" />
          <Field label="建议额度" required>
            <InputNumber defaultValue={8_000_000} />
          </Field>
          <Field label="担保方式">
            <Select defaultValue="保证" options={[{ value: '保证' }]} />
          </Field>
        </Fields>
      </Section>
      <Section title="租赁物">
        <Table {...ROWS} size="small" pagination={false} />
      </Section>
    </Page>
  );
}

/**
 * Spread into the tables of `Task` and `List`. The name serves as the row key, so two rows must
 * not share one. `'end' as const` is needed because a plain string wouldn't fit the table's type
 * for `align`. The amounts add up to the 8,000,000.00 that `Task` shows as applied for.
 */
const ROWS = {
  rowKey: 'name',
  columns: [
    { title: '名称', dataIndex: 'name' },
    { title: '供应商', dataIndex: 'supplier' },
    { title: '金额', dataIndex: 'amount', align: 'end' as const },
  ],
  dataSource: [
    { name: 'CT', supplier: '上海拓研医疗设备股份有限公司', amount: '4,800,000.00' },
    { name: '核磁共振', supplier: '上海拓研医疗设备股份有限公司', amount: '3,200,000.00' },
  ],
};

function List({ parts }: ExampleProps) {
  // One value says both whether the dialog is open and how wide it is: undefined means closed.
  // `Dialog` is given a size even then, so `small` stands in. Saving and cancelling both only set
  // it back to undefined.
  const [size, setSize] = useState<'small' | 'form' | 'full'>();
  return (
    <Page
      name="合同台账"
      beside="已选择 3 项"
      parts={parts}
      actions={[
        { text: '删除', onClick: () => askToDelete([{ name: '江宁安和医院有限公司', number: 'F0001' }]) },
        { text: '新增', kind: 'main', icon: <PlusOutlined />, onClick: () => setSize('form') },
      ]}
    >
      <Table {...ROWS} size="small" pagination={false} />
      <Section title="对话框">
        <Space>
          <Button onClick={() => setSize('small')}>400</Button>
          <Button onClick={() => setSize('form')}>720</Button>
          <Button onClick={() => setSize('full')}>全宽</Button>
        </Space>
      </Section>
      <Dialog
        size={size ?? 'small'}
        open={Boolean(size)}
        title="新增联系人"
        okText="保存"
        onOk={() => setSize(undefined)}
        onCancel={() => setSize(undefined)}
      >
        <Fields>
          <Field label="联系人姓名" required>
            <Input />
          </Field>
          <Field label="联系人类型" required>
            <Select />
          </Field>
          <Field label="通讯地址" size="full">
            <Input />
          </Field>
        </Fields>
      </Dialog>
    </Page>
  );
}

/**
 * What stands where rows would be: still loading, none yet, none that match, and a failed reading.
 * Resetting and retrying do nothing here, so each state stays in view.
 */
const States = ({ parts }: ExampleProps) => (
  <Page name="没有行的时候" parts={parts}>
    <Section title="读取中">
      <LoadingRows rows={3} />
    </Section>
    <Section title="还没有">
      <Nothing>还没有提前结清申请</Nothing>
    </Section>
    <Section title="没有找到">
      <Nothing onReset={() => undefined}>没有符合条件的客户</Nothing>
    </Section>
    <Section title="读取失败">
      <ReadFailure failure="服务器没有应答" retry={() => undefined} />
    </Section>
    <Section title="状态">
      <Space size={24}>
        <StateMark kind="running">审批中</StateMark>
        <StateMark kind="good">执行中</StateMark>
        <StateMark kind="waiting">待起租</StateMark>
        <StateMark kind="bad">逾期</StateMark>
        <StateMark kind="over">结清</StateMark>
      </Space>
    </Section>
  </Page>
);

/**
 * Draws the same card twice, first unselected, then selected. The names are equal, so the key
 * comes from `isSelected`. Tapping does nothing, so the two stay as they are for comparison.
 */
const Cards = ({ parts }: ExampleProps) => (
  <Page name="合同台账" parts={parts}>
    <div style={{ padding: 8, background: 'var(--ant-color-bg-layout)' }}>
      <RecordCards>
        {[false, true].map((isSelected) => (
          <RecordCard
            key={String(isSelected)}
            name="江宁安和医院有限公司"
            state={<StateMark kind="good">执行中</StateMark>}
            isSelected={isSelected}
            lines={[
              { text: 'F0001', label: '融资金额', value: '8,000,000.00', isAmount: true },
              { text: '直租', label: '到期日期', value: '2029-03-27' },
            ]}
            onTap={() => undefined}
          />
        ))}
      </RecordCards>
    </div>
  </Page>
);
