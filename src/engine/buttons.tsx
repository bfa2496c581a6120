import {
  DeleteOutlined,
  ExportOutlined,
  EyeOutlined,
  HistoryOutlined,
  ImportOutlined,
  PlusOutlined,
  SyncOutlined,
} from '@ant-design/icons';
import type { ButtonProps } from 'antd';
import { sortBy } from 'lodash-es';
import { isValidElement, type ReactNode } from 'react';
import type { ButtonRecord } from '@/admin/templates/types';
import { QUIET } from '@/components/Actions';
import type { HelperComponent } from '@/core/expressions';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { BusyButton } from './BusyButton';
import { isShowButton } from './shown';

type Kind = NonNullable<ButtonProps['type']> | 'danger';
/** What leaves the record as it is, or only reads it: on a phone an icon with its word. */
const QUIET_OPERATIONS: readonly [RegExp, ReactNode][] = [
  [/export/i, <ExportOutlined key="export" />],
  [/import/i, <ImportOutlined key="import" />],
  [/version/i, <HistoryOutlined key="versions" />],
  [/^(show|open|preview)/, <EyeOutlined key="show" />],
  [/sync|revalue|refresh/i, <SyncOutlined key="refresh" />],
  [/remove|delete/i, <DeleteOutlined key="remove" />],
];

/** The look of a button beside the one that leads on. */
export function quiet(operation = ''): Pick<ButtonProps, 'className' | 'icon'> {
  const [, icon] = QUIET_OPERATIONS.find(([pattern]) => pattern.test(operation)) ?? [];
  return icon ? { className: QUIET, icon } : {};
}

const KINDS: readonly string[] = ['primary', 'default', 'dashed', 'link', 'text', 'danger'] satisfies Kind[];

/**
 * The buttons that a schema configures, for a form page or a list. A button runs, by the name in its `onClick`, the
 * function that the component's owner passed under that name, else the component's own operation.
 */
export function generateButtonsFromSchema(
  schema: { buttons?: ButtonRecord[] } | undefined,
  component: HelperComponent,
): ReactNode[] {
  const records = Array.isArray(schema?.buttons) ? schema.buttons : [];
  const shown = records.filter((record) => isShowButton(record, component, schema));
  return shown.map((record, at) => {
    const { btnName = '', enName, type, onClick } = record;
    const isAdd = type === 'primary' && /^(on)?add/i.test(onClick ?? '');
    return (
      <BusyButton
        key={`${record.onClick ?? btnName}-${at}`}
        {...(type === 'danger' ? { danger: true } : { type: asKind(type) })}
        {...(type !== 'primary' && quiet(onClick))}
        {...(isAdd && { icon: <PlusOutlined /> })}
        onClick={() => runOperation(record, component)}
      >
        {trStr(btnName, enName as string | undefined)}
      </BusyButton>
    );
  });
}

/** In the foot of a page: what leaves the record as it is, then the others, and at the end the one that leads on. */
export const inFootOrder = (buttons: readonly ReactNode[]): ReactNode[] =>
  sortBy(buttons, (button) => {
    const { type, className } = isValidElement<ButtonProps>(button) ? button.props : {};
    return type === 'primary' ? 2 : className === QUIET ? 0 : 1;
  });

const asKind = (type: string | undefined) => (type && KINDS.includes(type) ? (type as ButtonProps['type']) : 'default');

/** Owners also bring a save of their own under these names. */
const OWN_SAVES = ['saveHandler', 'saveConfirm', 'onSave'];

/**
 * Runs what a button or a link names: a function that the page's owner passed, else an operation of the page, else one that
 * was handed over with the reference data.
 */
export function runOperation({ onClick, btnName }: ButtonRecord, component: HelperComponent): unknown {
  if (!onClick) return undefined;
  type Holder = Record<string, unknown>;
  const owner = component.props as Holder & { buttonOnClick?: Holder; refData?: Holder };
  const names = onClick === 'saveHandler' ? OWN_SAVES : [onClick];
  for (const holder of [owner, owner.buttonOnClick, component as unknown as Holder, owner.refData]) {
    for (const name of names) {
      const operation = holder?.[name];
      if (typeof operation === 'function') return operation.call(holder);
    }
  }
  console.error(`the button "${btnName}" calls "${onClick}", which neither the page nor its owner has`);
  message.warning(trStr(`这里不能使用“${btnName}”`, `"${trStr(btnName ?? '')}" doesn't work here`));
  return undefined;
}
