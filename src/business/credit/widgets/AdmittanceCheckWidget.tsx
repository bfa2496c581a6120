/*
 * Draws a table with one row for each standard and lets the user choose an answer to it. The rows
 * come from the fields of a template, while the value of the control is the list of answers,
 * matched to the rows by field name. A choice goes through `answered`, which judges it against the
 * field's `access` and returns a new list for `change`. The last column reads the verdict stored
 * with the answer.
 */
import { CheckOutlined, CloseOutlined } from '@ant-design/icons';
import { Radio, Tooltip } from 'antd';
import type { ReactNode } from 'react';
import { demandItems, paramUtil } from '@/admin/params';
import { getTemplateByCode } from '@/admin/templates';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { InnerTable } from '@/components/table/InnerTable';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { type Answer, answered, codesIn } from '../standards';

/**
 * `propertyName` is the key of the field in its template; answers carry it as their `code`, so
 * renaming a field cuts it off from answers already given.
 */
interface Standard extends FieldSchema {
  propertyName: string;
}

/**
 * Counted in characters of the description.
 */
const LONGEST = 45;
const OF_PAGE = '$props.refData.';

/** The standards that a business has to meet. They are the fields of a template of their own, which the setting names. */
export const AdmittanceCheckWidget = widget<readonly Answer[]>({
  title: ['准入标准检查', 'Standards of admittance'],
  settings: {
    code: { kind: 'form', label: ['code', 'Standards'], hint: ['准入标准的模板', 'The template that holds them'] },
    serviceName: { kind: 'service', label: ['serviceName', 'Service'] },
  },
  draw: (control) => <Standards control={control} />,
  isWide: true,
  labelAbove: true,
  keepsControl: true,
});

function Standards({ control: { props, value = [], disabled, change } }: { control: Control<readonly Answer[]> }) {
  const { code: named = '', serviceName } = configOf(props.schema);
  // The setting holds either a template code or a reference to the page: "$props.refData.kind"
  // reads `refData.kind`, anything else is taken as the code itself.
  const code = String(named).startsWith(OF_PAGE) ? String(props.refData[String(named).slice(OF_PAGE.length)]) : named;
  const { value: found, ...lookUp } = useLookUp(code ? String(code) : undefined, async () => {
    const [template, options] = await Promise.all([
      getTemplateByCode(String(code), serviceName),
      demandItems('throughCondition'),
    ]);
    // Fields without `orderNum` count as 0; equal numbers keep the order of the template, as the
    // sort is stable.
    const standards = Object.entries(template.content?.schema?.properties ?? {})
      .map(([propertyName, field]): Standard => ({ ...field, propertyName }))
      .sort((one, other) => (one.orderNum ?? 0) - (other.orderNum ?? 0));
    return { standards, options };
  });
  // Waits only if there is a code. With none, the lookup gets no key and the table is drawn empty.
  if (code && !found) return <Unanswered {...lookUp} columns={4} />;
  const { standards = [], options = [] } = found ?? {};
  const answerTo = ({ propertyName }: Standard) => value.find((answer) => answer.code === propertyName);
  const mark = { '0': <CloseOutlined />, '1': <CheckOutlined /> };
  return (
    <InnerTable<Standard>
      rowKey="propertyName"
      dataSource={standards}
      columns={[
        { title: '准入标准', width: '40%', render: (_, { description = '' }) => <Shortened>{description}</Shortened> },
        {
          title: '通过条件',
          // `access` usually holds numbers, as [1], while options go by text, hence `String`. A
          // list that can't be read leaves the cell empty.
          render: (_, standard) =>
            codesIn(configOf(standard).access)
              .map((one) => `${paramUtil.display(options, String(one))}  `)
              .join(''),
        },
        {
          title: '承租人',
          width: disabled ? '13%' : 240,
          render(_, standard): ReactNode {
            const answer = answerTo(standard)?.value;
            // Read-only: the answer as text, or nothing when the standard wasn't answered.
            if (disabled) return answer === undefined ? null : paramUtil.display(options, answer);
            return (
              <Radio.Group
                value={answer}
                aria-label={standard.description}
                options={options.map(({ name = '' }) => ({ value: name, label: paramUtil.display(options, name) }))}
                onChange={({ target }) =>
                  change(answered(value, standard.propertyName, target.value, configOf(standard).access))
                }
              />
            );
          },
        },
        {
          title: '通过',
          width: 64,
          render(_, standard) {
            // The verdict dates from the moment of choosing. If `access` changes later, the mark
            // stays until the standard is answered again.
            const { isPass } = answerTo(standard) ?? {};
            if (!isPass) return null;
            const [color, text] =
              isPass === '1' ? ['success', trStr('通过', 'Passed')] : ['error', trStr('不通过', 'Not passed')];
            // The icon and its colour say nothing to a screen reader, so the label carries the
            // verdict.
            return (
              <span role="img" aria-label={text} style={{ color: `var(--ant-color-${color})` }}>
                {mark[isPass]}
              </span>
            );
          },
        },
      ]}
    />
  );
}

/**
 * A text of 45 characters is shown whole; one of 46 loses its last and gets dots, with the full
 * text in the tooltip.
 */
const Shortened = ({ children }: { children: string }) =>
  children.length > LONGEST ? (
    <Tooltip title={children}>
      <span>{`${children.slice(0, LONGEST)}...`}</span>
    </Tooltip>
  ) : (
    children
  );
