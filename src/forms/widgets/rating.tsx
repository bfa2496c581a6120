/** A rating that is filled in on the sheet of a rating template. */
import { Alert, Spin, Typography } from 'antd';
import { isObject } from 'lodash-es';
import { type ReactNode, useRef, useState } from 'react';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { settingOf } from './parts/settings';
import { loadWebSheet, type RatingConfig } from './parts/webSheet';

async function readTemplate(ratingCode: string): Promise<RatingConfig | undefined> {
  const template = await strict.getDocumentBySqlCode<{ content?: RatingConfig }>({
    configCode: 'ratingWidget_sql',
    collectionName: 'uni_rating_template',
    serviceName: 'archive',
    bodyObject: { kvMap: { '$$:ratingCode': ratingCode } },
  });
  return template?.content;
}

/** A rating that is there already is drawn from itself; only a new one needs its template. */
function RatingField({ control }: { control: Control<unknown> }): ReactNode {
  const { props, config, disabled, input, process, report } = control;
  const { id, label, refData, readonlyPage, options, onBlur, onFocus } = props;
  const { value: ratingInstance, round, take } = useShown(props.value_defaultValue_null || props.value || undefined);
  const { ratingCode } = config as { ratingCode?: string };
  const isNew = ratingInstance === undefined;
  const template = useLookUp(isNew ? ratingCode : undefined, () => readTemplate(ratingCode ?? ''));
  const sheet = useLookUp('sheet', loadWebSheet);

  if (isNew && !ratingCode) return trStr(NO_CODE, 'uiSchema.uiWidget.uiConfig.ratingCode is not set');
  if (template.isLoading || sheet.isLoading) return <Spin />;
  const failed = [template, sheet].find(({ hasFailed }) => hasFailed);
  if (failed) return <LookUpFailure {...failed} />;
  if (isNew && !template.value) {
    const text = trStr(`评级模板“${ratingCode}”不存在`, `There is no rating template "${ratingCode}"`);
    return <Alert type="warning" showIcon title={text} />;
  }
  const WebSheet = sheet.value;
  if (!WebSheet) {
    return (
      <Typography.Text type="secondary">
        {trStr('评级表尚不可用', 'Rating sheets are not available yet')}
      </Typography.Text>
    );
  }

  const { model, cellsConfig = {}, outputValuesConfig = {}, reportInfo } = template.value ?? {};
  const maxLength = Number(config.maxLength) || undefined;
  return (
    <WebSheet
      key={round}
      ratingConfig={{ model, cellsConfig, outputValuesConfig, reportInfo }}
      ratingInstance={ratingInstance}
      setRef={(made) => refData._rootComponent && handOver(refData._rootComponent, label, made)}
      refData={refData.ratingRefData}
      maxLength={maxLength}
      id={input.id}
      className="form-control"
      placeholder={settingOf<string>(props, 'placeholder') ?? placeholderFor(maxLength)}
      required={input['aria-required'] === 'true'}
      disabled={disabled}
      readonly={readonlyPage}
      autoFocus={input.autoFocus}
      autoSize={{ minRows: 2 }}
      rows={options?.rows as number | undefined}
      onBlur={onBlur && (({ target }) => onBlur(id, target.value))}
      onFocus={onFocus && (({ target }) => onFocus(id, target.value))}
      onChange={(instance) => {
        take(instance);
        process(instance);
        report(instance === '' ? options?.emptyValue : instance);
      }}
    />
  );
}

/** The sheet keeps what is entered in it. A value from elsewhere, as from a colleague's save, begins a new round of it. */
function useShown(given: unknown) {
  const [round, setRound] = useState({ given, value: given, count: 0 });
  const newest = useRef(given);
  if (given !== round.given) {
    // What comes back from the server lacks entries without a value.
    const isOwn = JSON.stringify(given) === JSON.stringify(newest.current);
    setRound(isOwn ? { ...round, given } : { given, value: given, count: round.count + 1 });
  }
  const take = (value: unknown) => {
    newest.current = value;
  };
  return { value: round.value, round: round.count, take };
}

const NO_CODE = 'uiSchema.uiWidget.uiConfig.ratingCode未配置';

const sheets = new WeakSet<object>();

/** Screens reach the sheet on the form page, under the name of its field. */
function handOver(page: object, name: string, sheet: unknown): void {
  const there: unknown = Reflect.get(page, name);
  // A field may be called like a member of the page, which must stay what it is.
  if (name in page && !(isObject(there) && sheets.has(there))) return;
  if (isObject(sheet)) sheets.add(sheet);
  Reflect.set(page, name, sheet);
}

const placeholderFor = (maxLength: number | undefined): string =>
  maxLength
    ? trStr(`请输入长度不超过${maxLength}的字符`, `Please enter no more than ${maxLength} characters`)
    : trStr('请输入');

export const RatingWidget = widget<unknown>({
  title: ['评级表', 'Rating'],
  settings: {
    ratingCode: { kind: 'text', label: ['评级模板', 'Rating template'] },
    maxLength: { kind: 'number', label: ['最大长度', 'Greatest length'] },
  },
  draw: (control) => <RatingField control={control} />,
  keepsControl: true,
  isWide: true,
});
