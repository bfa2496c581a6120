/** The form with the papers that prove what a third party sells. Its rows belong to the application. */
import { isEqual, omit } from 'lodash-es';
import { useMemo } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import { openDialog } from '@/core/dialogs';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { TaskGuideProps } from '@/engine/contract';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { isUpload } from '@/files/service';
import SysDocument from '@/forms/SysDocument';
import type { ListColumn, WrapColumns } from '@/lists/contract';
import { FACTORING } from './kinds';

/**
 * The keys are the codes of the two forms that `VoucherForm` chooses between, and the values name
 * what its `refData` holds.
 */
declare module '@/engine/handed' {
  interface Handed {
    sourceDocumentList: 'wrapColumns' | 'page';
    accountsReceivableVoucherList3: 'wrapColumns' | 'page';
  }
}

interface Props {
  businessType: string;
  /** The application as it stands. */
  application: FormValues;
  onChange: (values: FormValues) => void;
  /** Some may have come or gone. */
  onFiles: () => void;
  isReadonly: boolean;
  guide: TaskGuideProps;
  /** What templates know of the page around the form. */
  page: object;
}

/**
 * The rows are edited in a form of their own, but the application's owner keeps them: changes go
 * up through `onChange`.
 */
export function VoucherForm({ businessType, application, onChange, onFiles, isReadonly, guide, page }: Props) {
  // Kept between renders, so that the form isn't given a new `refData` each time. Who may only
  // read gets the file links as well as the mark.
  const refData = useMemo(
    () => ({ wrapColumns: isReadonly ? withFiles : markBasicContract, page }),
    [isReadonly, page],
  );
  return (
    <SysDocument
      code={businessType === FACTORING.revolving ? 'sourceDocumentList' : 'accountsReceivableVoucherList3'}
      serviceName="contract"
      initFormData={application}
      refData={refData}
      readonlyPage={isReadonly}
      isKeptByOwner
      onFormChange={(before, changed) => {
        // Compares the changed fields without the file column of their rows. If a row differs in
        // `fileUpload` alone, both sides are equal: `onChange` is left out and just `onFiles`
        // runs. A changed `documentList` in the same row calls both.
        const isOther = Object.keys(changed).some((name) => !isEqual(said(changed[name]), said(before[name])));
        if (isOther) onChange(changed);
        onFiles();
      }}
      {...guide}
    />
  );
}

/** The column with the files of a row, whose mark says nothing that they don't. */
const FILES = 'fileUpload';

/**
 * Only lists are stripped of the file column; other values are compared as they are.
 */
const said = (value: unknown) => (Array.isArray(value) ? listIn(value).map((row) => omit(row, FILES)) : value);

const BASIC_CONTRACT = '0';

/** Without this one nothing is paid out. */
const markBasicContract: WrapColumns = (columns) =>
  columns.map((column): ListColumn => {
    if (column.key !== 'documentList') return column;
    // Replaces the text for the basic contract alone. Other rows go through the column's own
    // `render`, and show nothing from here if it has none.
    const render: ListColumn['render'] = (value, row, at) =>
      row.content?.formData.documentList === BASIC_CONTRACT ? (
        <>
          {trStr('基础合同', 'Basic contract')}
          <span style={{ color: 'var(--ant-color-text-secondary)' }}> *</span>
        </>
      ) : (
        column.render?.(value, row, at)
      );
    return { ...column, render };
  });

/** Whoever decides opens the files from the list. */
const withFiles: WrapColumns = (columns, context) =>
  markBasicContract(columns, context).map((column): ListColumn => {
    // Columns arrive here already marked, so both changes hold for a reader.
    if (column.key !== FILES) return column;
    return {
      ...column,
      onCell: undefined,
      // The row's `uniqueId` is the `fileId` under which its files are found.
      render: (_, { uniqueId }) => <Files fileId={String(uniqueId)} />,
    };
  });

function Files({ fileId }: { fileId: string }) {
  const files = useLookUp(fileId, () => isUpload({ fileId }));
  // Undefined means that there is no answer yet or that the look-up failed. It has to be told
  // apart from false, which means that nothing was uploaded.
  if (files.value === undefined) return <LookUpFailure {...files} />;
  if (!files.value) return <StateMark kind="waiting">{trStr('未上传', 'Missing')}</StateMark>;
  const open = () =>
    openDialog<void>((close) => (
      <AttachmentDialog condition={{ fileId }} onClose={close} isReadOnlyPage alwaysAllowUpload={false} />
    ));
  return (
    <BusyButton type="link" size="small" onClick={open}>
      {trStr('查看', 'View')}
    </BusyButton>
  );
}
