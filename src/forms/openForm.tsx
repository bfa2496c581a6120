import { Button } from 'antd';
import { type ReactNode, useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import { usePhone } from '@/core/device';
import { openDialog } from '@/core/dialogs';
import type { FormValues } from '@/core/documents';
import { askToDiscard } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { Handed, HandedTo } from '@/engine/handed';
import type { SysDocumentProps } from './document/types';
import SysDocument from './SysDocument';

interface Wanted<Code extends string = string> {
  /** Code of the form. */
  code: Code;
  service?: string;
  /** The document to open; none begins a new one. */
  id?: string;
  /** What a new document starts with. */
  values?: FormValues;
  /** Chinese and English. */
  title?: readonly [chinese: string, english?: string];
  size?: 'small' | 'form' | 'full';
  readonly?: boolean;
  /** The values are for the caller alone: nothing is stored. */
  isLoose?: boolean;
}

type Settings = Partial<SysDocumentProps>;
type Made<S> = S | ((close: () => void) => S);

/** Further settings of the form page. What is done there by other buttons may close the dialog, too. */
type Further<Code = string> = Code extends keyof Handed
  ? { props: Made<Settings & HandedTo<Code>> }
  : { props?: Made<Settings> };

interface Filled {
  /** The empty text when nothing was stored. */
  id: string;
  formData: FormValues;
}

/**
 * Opens a form in a dialog. Resolves with what was saved, or with nothing when the user closes it; typed entries are
 * only given up after a question.
 */
export const openForm = <Code extends string>(wanted: Wanted<Code> & Further<Code>): Promise<Filled | undefined> =>
  openDialog<Filled>((close) => <FormDialog wanted={wanted as Wanted & Further} close={close} />);

function FormDialog({ wanted, close }: { wanted: Wanted & Further; close: (filled?: Filled) => void }) {
  const { code, service = 'archive', id, values, title = [''], size = 'form', readonly, isLoose } = wanted;
  const props = typeof wanted.props === 'function' ? wanted.props(() => close()) : wanted.props;
  const form = useRef<FormPageHandle>(null);
  const leave = async () => {
    if (!form.current?.isUnsaved || (await askToDiscard())) close();
  };
  const isPhone = usePhone();
  const withCancel = (buttons: ReactNode[]): ReactNode[] => {
    const own = props?.wrapButtons?.(buttons) ?? buttons;
    if (isPhone || readonly || !own.length) return own;
    return [
      <Button key="cancel" onClick={() => void leave()}>
        {trStr('取消', 'Cancel')}
      </Button>,
      ...own,
    ];
  };
  const take: Partial<SysDocumentProps> = isLoose
    ? {
        onCreate: ({ formData }) => {
          close({ id: '', formData });
          return '';
        },
      }
    : { onDataCreate: ({ id, currentFormData }) => close({ id, formData: currentFormData }) };
  return (
    <Dialog size={size} open title={trStr(...title)} footer={null} onCancel={() => void leave()}>
      <SysDocument
        ref={form as never}
        code={code}
        serviceName={service}
        id={id}
        initFormData={values}
        readonlyPage={readonly}
        {...take}
        {...props}
        wrapButtons={withCancel}
      />
    </Dialog>
  );
}
