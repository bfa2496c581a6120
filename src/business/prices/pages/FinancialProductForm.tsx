/*
 * Draws a form for describing a leasing product, without any step that stores it. Constant tables
 * supply the choices and number fields, and Ticks and Numbers turn them into form fields. The
 * chosen industry steers the rest: it decides which machines are offered, which kinds of lease can
 * be ticked and which of the two comes first. Changing it resets both. Chinese texts serve as
 * values and as keys to their English labels.
 */
import { Checkbox, Form, type FormRule, Input, InputNumber, Select } from 'antd';
import { Field, Fields } from '@/components/Fields';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';

const TITLE = '金融产品配置';

const LEASE_TYPES = ['直租', '回租', '分期'];
/**
 * Compared with the watched industry in several places and used as a key of MACHINES, so it must
 * stay a text like the option values.
 */
const FARMING = '2';
/**
 * The entry '0' has no machines in MACHINES, and the rule for the field refuses it.
 */
const INDUSTRIES = [
  { value: '0', label: '--请选择--' },
  { value: '1', label: '工程机械' },
  { value: FARMING, label: '农业装备' },
];
/**
 * Its keys are also the values that industryRules accepts. A new industry needs an entry here as
 * well as in INDUSTRIES, or choosing it fails the check.
 */
const MACHINES: Readonly<Record<string, readonly string[]>> = {
  1: ['重型装备', '装载机', '挖掘机'],
  [FARMING]: [
    '拖拉机100hp以下',
    '拖拉机100hp以上',
    '水稻机',
    '小麦机',
    '玉米机',
    '牧草机械',
    '耕整机械',
    '烘干机械',
    '播种机械',
    '植保机械',
  ],
};

/**
 * The last part is the message for an empty field. Leaving it out makes the field optional, as
 * with dealerType.
 */
type Choice = readonly [name: string, label: string, options: readonly string[], said?: string];

/**
 * Options are stored as the Chinese texts themselves. The frequencies run from '1' to '12', since
 * the index starts at 0 and one is added.
 */
const CHOICES: readonly Choice[] = [
  [
    'repayModel',
    '还款方式',
    ['月度等额还款', '季度等额还款', '半年度还本', '固定日还本', '不规则还款', '其他'],
    '请选择还款方式！',
  ],
  ['clientType', '适用客户类型', ['A', 'B', 'C'], '请选择适用客户类型！'],
  ['dealerType', '适用经销商类型', ['AAA', 'AA', 'A', 'C', 'B']],
  [
    'rentCompute',
    '租金计算方式',
    ['等额本息', '本金均摊法', '指定本金', '新休眠还租', '延期还款'],
    '请选择租金计算方式！',
  ],
  ['chargeFrequency', '收取频次', Array.from({ length: 12 }, (_, at) => String(at + 1)), '请选择收取频次！'],
];

/**
 * Kept apart from LOWEST because the pay day stands between the two groups on the screen.
 */
const TERM = [['financeTermTop', '融资期限上限（月）']] as const;
const LOWEST = [
  ['yieldBottom', '收益率下限%'],
  ['firstPayRateBottom', '首付款比例下限%'],
  ['dealerMarginRateBottom', '经销商保证金比例下限%'],
  ['clientMarginRateBottom', '客户保证金比例下限%'],
  ['handFeeRateBottom', '手续费比例下限%'],
  ['rateBottom', '利率下限%'],
] as const;

/**
 * Looked up by the exact Chinese text, including units and brackets. Rewording a label above
 * without its key here loses the English one.
 */
const ENGLISH: Readonly<Record<string, string>> = {
  [TITLE]: 'Financial product',
  '本页只供填写，内容不会保存': 'Only to be filled in: nothing is saved',
  '--请选择--': '--Please choose--',
  金融产品名称: 'Product',
  厂商: 'Manufacturer',
  实体行业: 'Industry',
  工程机械: 'Construction machinery',
  农业装备: 'Farm machinery',
  实体产品名称: 'Machines',
  重型装备: 'Heavy equipment',
  装载机: 'Loaders',
  挖掘机: 'Excavators',
  拖拉机100hp以下: 'Tractors below 100 hp',
  拖拉机100hp以上: 'Tractors above 100 hp',
  水稻机: 'Rice machines',
  小麦机: 'Wheat machines',
  玉米机: 'Maize machines',
  牧草机械: 'Forage machines',
  耕整机械: 'Tillage machines',
  烘干机械: 'Dryers',
  播种机械: 'Seeders',
  植保机械: 'Sprayers',
  租赁类型: 'Kind of lease',
  直租: 'Direct lease',
  回租: 'Sale and leaseback',
  分期: 'Instalments',
  还款方式: 'Repayment',
  月度等额还款: 'Equal, monthly',
  季度等额还款: 'Equal, quarterly',
  半年度还本: 'Principal half-yearly',
  固定日还本: 'Principal on fixed days',
  不规则还款: 'Irregular',
  其他: 'Other',
  适用客户类型: 'Customers',
  适用经销商类型: 'Dealers',
  租金计算方式: 'Rents by',
  等额本息: 'Equal rents',
  本金均摊法: 'Equal principal',
  指定本金: 'Agreed principal',
  新休眠还租: 'Rents after a pause',
  延期还款: 'Deferred rents',
  收取频次: 'Rents a year',
  '融资期限上限（月）': 'Longest term (months)',
  还款日: 'Pay day',
  '收益率下限%': 'Lowest yield (%)',
  '首付款比例下限%': 'Lowest down payment (%)',
  '经销商保证金比例下限%': "Lowest dealer's deposit (%)",
  '客户保证金比例下限%': "Lowest customer's deposit (%)",
  '手续费比例下限%': 'Lowest handling fee (%)',
  '利率下限%': 'Lowest interest rate (%)',
  备注: 'Remark',
  产品使用说明: 'How it is used',
};
/**
 * Texts such as 'AAA' or '12' have no entry, so trStr gets undefined as the English text for them.
 */
const say = (text: string) => trStr(text, ENGLISH[text]);

/**
 * Without a message there is no rule at all. The Chinese message names the field, while the
 * English one is the same for all.
 */
const must = (message?: string) =>
  message ? [{ required: true, message: trStr(message, 'Please fill this in!') }] : undefined;

/**
 * With `only` set, the other options are greyed out but not unticked, so ticks made earlier have
 * to be cleared by the form when the industry changes.
 */
const Ticks = ({ choice: [name, label, options, said], only }: { choice: Choice; only?: string }) => (
  <Field name={name} label={say(label)} size="full" rules={must(said)}>
    <Checkbox.Group
      options={options.map((value) => ({ value, label: say(value), disabled: only !== undefined && value !== only }))}
    />
  </Field>
);

/**
 * Builds the message from the label, so each of these fields is required.
 */
const Numbers = ({ fields }: { fields: readonly (readonly [name: string, label: string])[] }) =>
  fields.map(([name, label]) => (
    <Field key={name} name={name} label={say(label)} rules={must(`请输入${label}`)}>
      <InputNumber min={0} max={10} precision={4} className="form-wide" />
    </Field>
  ));

/** The first entry only asks for a choice. */
const industryRules = (): FormRule[] => [
  {
    required: true,
    type: 'enum',
    enum: Object.keys(MACHINES),
    message: trStr('请选择实体行业！', 'Please choose the industry!'),
  },
];

/** Describes a product of the leasing business. Nothing keeps it: whoever holds the form reads its values. */
export default function FinancialProductForm() {
  const [form] = Form.useForm();
  // Falls back to '0' while nothing is chosen yet; machines then stay hidden and all kinds of
  // lease are open.
  const industry: string = Form.useWatch('industry', form) ?? '0';
  // The key is needed because this element and the machines are placed in a list whose order
  // depends on the industry. For farming, just '回租' can be ticked.
  const leaseType = (
    <Ticks
      key="leaseType"
      choice={['leaseType', '租赁类型', LEASE_TYPES, '请选择租赁类型！']}
      only={industry === FARMING ? '回租' : undefined}
    />
  );
  // Without an entry for the industry this is undefined, and React draws nothing.
  const machines = MACHINES[industry] && (
    <Ticks key="productName" choice={['productName', '实体产品名称', MACHINES[industry], '请选择实体产品名称！']} />
  );
  // The change handler gets just the changed fields, so `chosen` is undefined when another field
  // is edited and the ticks survive. Going from '1' to '2' clears a ticked '装载机', which farm
  // machinery doesn't offer.
  return (
    <Page name={say(TITLE)} beside={say('本页只供填写，内容不会保存')}>
      <Form
        form={form}
        onValuesChange={({ industry: chosen }) => {
          // Machines and kinds of lease that the other industry offers.
          if (chosen !== undefined) form.resetFields(['productName', 'leaseType']);
        }}
      >
        <Section>
          <Fields>
            <Field name="financialName" label={say('金融产品名称')} rules={must('请填写金融产品名称')}>
              <Input />
            </Field>
            <Field name="company" label={say('厂商')}>
              <Input />
            </Field>
            <Field name="industry" label={say('实体行业')} rules={industryRules()}>
              <Select
                showSearch
                optionFilterProp="label"
                options={INDUSTRIES.map(({ value, label }) => ({ value, label: say(label) }))}
              />
            </Field>
            {industry === FARMING ? [machines, leaseType] : [leaseType, machines]}
            {CHOICES.map((choice) => (
              <Ticks key={choice[0]} choice={choice} />
            ))}
            <Numbers fields={TERM} />
            <Field name="repayDate" label={say('还款日')} rules={must('请选择还款日')}>
              <Select showSearch optionFilterProp="label" options={[{ value: '15', label: '15' }]} />
            </Field>
            <Numbers fields={LOWEST} />
            <Field name="remark" label={say('备注')} size="full">
              <Input.TextArea rows={3} />
            </Field>
            <Field name="description" label={say('产品使用说明')} size="full" rules={must('请输入产品使用说明')}>
              <Input.TextArea rows={3} />
            </Field>
          </Fields>
        </Section>
      </Form>
    </Page>
  );
}
