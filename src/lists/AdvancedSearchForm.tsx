import { Col, Form, type FormInstance, InputNumber, Row, Select } from 'antd';
import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { calRate, ParamSelect, rateWithFloat } from '@/admin/params';
import { businessDate } from '@/core/clock';
import { roundTo } from '@/core/money';
import { trPleaseInput, trStr } from '@/core/utilsI18n';

/** One stage of a lease term with its own interest rate. */
interface RateLine {
  /** Counted from 1. */
  index: number;
  /** "1" follows the loan prime rate, everything else the benchmark loan rate. */
  referenceRate?: string;
  lprrateLevel?: string;
  rateLevel?: string;
  baseRate?: number;
  /** "1" when the rate floats over its base. */
  rateType?: string;
  /** By what the float counts: "0" percent of the base, "1" percentage points, "2" basis points. */
  rateFloatType?: string;
  rateFloatValue?: number;
  annualInterestRate?: number;
  [member: string]: unknown;
}

interface Props {
  index: number;
  initFormData?: Partial<RateLine>;
  /** The kit's form: the screen validates it and takes its values. */
  ref?: Ref<FormInstance<RateLine>>;
}

/** Edits the interest rate of one stage. Its level brings the base rate, and base and float the rate of the year. */
export function AdvancedSearchForm({ index, initFormData, ref }: Props) {
  const [form] = Form.useForm<RateLine>();
  const newest = useRef(0);
  useImperativeHandle(ref, () => form, [form]);
  const reference = Form.useWatch('referenceRate', form);
  const rateType = Form.useWatch('rateType', form);

  const follow = async (changed: Partial<RateLine>) => {
    if ('annualInterestRate' in changed) return;
    const line: RateLine = form.getFieldsValue(true);
    if ('referenceRate' in changed || 'lprrateLevel' in changed || 'rateLevel' in changed) {
      newest.current += 1;
      const asked = newest.current;
      const isPrime = line.referenceRate === '1';
      const level = isPrime ? line.lprrateLevel : line.rateLevel;
      const baseRate = level ? await calRate(level, isPrime ? '1' : '0', businessDate()) : undefined;
      if (asked !== newest.current) return;
      form.setFieldsValue({ baseRate });
    }
    form.setFieldsValue({ annualInterestRate: rateOfYear(form.getFieldsValue(true) as RateLine) });
  };

  return (
    <Form
      form={form}
      className="ant-advanced-search-form"
      layout="vertical"
      initialValues={{ referenceRate: '1', rateType: '0', rateFloatType: '1', ...initFormData, index }}
      onValuesChange={(changed: Partial<RateLine>) => void follow(changed)}
    >
      <Row gutter={24}>{getFields(reference === '1', rateType === '1')}</Row>
    </Form>
  );
}

/** The rate of the year in percent: the base with its float. */
function rateOfYear({ baseRate, rateType, rateFloatType = '1', rateFloatValue = 0 }: RateLine): number | undefined {
  if (baseRate === undefined || baseRate === null) return undefined;
  if (rateType !== '1') return baseRate;
  return roundTo(rateWithFloat(baseRate, rateFloatType, rateFloatValue), 6);
}

function getFields(isPrime: boolean, isFloating: boolean) {
  const percent = <InputNumber suffix="%" precision={4} controls={false} style={{ width: '100%' }} />;
  const options = (...entries: [string, string, string][]) => (
    <Select options={entries.map(([value, zh, en]) => ({ value, label: trStr(zh, en) }))} />
  );
  const fields: [name: keyof RateLine & string, label: string, control: ReactNode][] = [
    [
      'referenceRate',
      trStr('参考利率', 'Reference rate'),
      options(['1', 'LPR', 'LPR'], ['0', '贷款基准利率', 'Benchmark loan rate']),
    ],
    isPrime
      ? ['lprrateLevel', trStr('LPR利率档次', 'LPR level'), <ParamSelect key="lpr" paramCode="LPRrateLevel" />]
      : ['rateLevel', trStr('利率档次', 'Rate level'), <ParamSelect key="loan" paramCode="rateLevel" />],
    ['baseRate', trStr('基准利率', 'Base rate'), percent],
    ['rateType', trStr('利率类型', 'Rate type'), options(['0', '固定', 'Fixed'], ['1', '浮动', 'Floating'])],
  ];
  if (isFloating) {
    fields.push(
      [
        'rateFloatType',
        trStr('浮动方式', 'Float by'),
        options(
          ['0', '比例(%)', 'Percent of the base'],
          ['1', '百分点', 'Percentage points'],
          ['2', '基点', 'Basis points'],
        ),
      ],
      [
        'rateFloatValue',
        trStr('浮动值', 'Float'),
        <InputNumber key="float" controls={false} style={{ width: '100%' }} />,
      ],
    );
  }
  fields.push(['annualInterestRate', trStr('年利率', 'Rate of the year'), percent]);
  return [
    <Form.Item key="index" name="index" hidden>
      <InputNumber />
    </Form.Item>,
    ...fields.map(([name, label, control]) => (
      <Col key={name} xs={24} sm={12} md={8}>
        <Form.Item name={name} label={label} rules={[{ required: true, message: trPleaseInput(label) }]}>
          {control}
        </Form.Item>
      </Col>
    )),
  ];
}
