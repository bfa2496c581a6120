/*
 * A dialog in which one of the report forms is chosen. The choice stays in local state and reaches
 * the caller through close only after a further question is confirmed; cancelling calls close with
 * no code.
 */
import { Form, Select } from 'antd';
import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { ask } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

/**
 * The first item becomes the code of the form, the others are labels. By the labels, exactly 30
 * million falls in the middle band and exactly 4 million in the lowest.
 */
const TEMPLATES: readonly (readonly [code: string, chinese: string, english: string])[] = [
  ['CreditReportNoHC1', 'CreditReport非医院（额度>3000万）', 'Credit report, others (above 30 million)'],
  ['CreditReportNoHC', 'CreditReport非医院（400万<额度<=3000万）', 'Credit report, others (4 to 30 million)'],
  ['CreditReportHC1', 'CreditReport医院（额度>3000万）', 'Credit report, hospitals (above 30 million)'],
  ['CreditReportHC', 'CreditReport医院（400万<额度<=3000万）', 'Credit report, hospitals (4 to 30 million)'],
  ['CreditReportLessFourM', 'CreditReport(额度<=400万)', 'Credit report (up to 4 million)'],
];

interface Props {
  code: string;
  /** Without a code nothing changes. */
  close: (code?: string) => void;
}

export function ReportTemplatePicker({ code: before, close }: Props) {
  // Starts with the form in use, so confirming at once hands back the same code.
  const [code, setCode] = useState(before);
  const confirm = async () => {
    // Saying no keeps the dialog open with the choice intact.
    if (await ask({ title: trStr('你确认使用这个模板吗？', 'Use this form?') })) close(code);
  };
  return (
    <Dialog
      open
      size="small"
      title={trStr('report模板选择', 'Form of the report')}
      onCancel={() => close()}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', onClick: confirm }]}
    >
      <Form layout="vertical">
        <Form.Item label={trStr('report模板', 'Form')}>
          <Select
            value={code}
            onChange={setCode}
            options={TEMPLATES.map(([value, chinese, english]) => ({ value, label: trStr(chinese, english) }))}
          />
        </Form.Item>
      </Form>
    </Dialog>
  );
}
