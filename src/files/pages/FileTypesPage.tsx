/*
 * Maintains the types of files in a table. Opening the page dispatches a read to the
 * `filemanagement` model, and adding, editing and deleting are dispatched there too, while the
 * rows are taken from its store. One dialog serves new and existing types, told apart by whether
 * the record has an id. The same function splits the formats for display and before they are
 * saved.
 */
import { Input } from 'antd';
import { adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Field } from '@/components/Fields';
import { useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { openRecord } from '@/components/RecordDialog';
import { InnerTable } from '@/components/table/InnerTable';
import { RowActions } from '@/components/table/RowActions';
import { usePhone } from '@/core/device';
import { dispatch, useStore } from '@/core/store';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import type { FileType } from '../models/filemanagement';
import '../models/filemanagement';

/** Which types of files there are, and what may be uploaded as each. */
export default function FileTypesPage() {
  const fileTypes = useStore(({ filemanagement }) => filemanagement.filesList);
  const isPhone = usePhone();
  // The value only tells whether reading worked; the rows come from the store. False puts the
  // failure and its retry where an empty table would otherwise claim that there are no types.
  const {
    value: isRead,
    isLoading,
    failure,
    retry,
  } = useLookUp('types', () => dispatch({ type: 'filemanagement/apiAll' }));
  // Nothing is sent unless the user agrees. The payload is a list, even for a single type.
  const remove = async (fileType: FileType) => {
    const agreed = await askToDelete([{ name: fileType.name, number: fileType.code }]);
    if (agreed) await dispatch({ type: 'filemanagement/apiDelete', payload: [fileType] });
  };
  return (
    <Page name={trStr('文件类型', 'File types')} actions={[adding(() => edit({}, fileTypes))]}>
      <div className={styles.sheet}>
        <InnerTable
          rowKey="id"
          loading={isLoading}
          dataSource={fileTypes}
          locale={{
            emptyText:
              isRead === false ? (
                <ReadFailure failure={failure} retry={retry} />
              ) : (
                !isLoading && trStr('暂无文件类型', 'No file types yet')
              ),
          }}
          columns={[
            { title: trStr('名称', 'Name'), dataIndex: 'name' },
            { title: trStr('编码', 'Code'), dataIndex: 'code', width: isPhone ? undefined : 200 },
            {
              title: trStr('允许的格式', 'Allowed formats'),
              hidden: isPhone,
              // A type without formats gives an empty cell, since the default text splits into no
              // parts.
              render: (_, { allowType = '' }) => extensionsIn(allowType).join(nameSeparator()),
            },
            { title: trStr('说明', 'Remark'), dataIndex: 'remark', hidden: isPhone },
            {
              title: trStr('操作', 'Actions'),
              width: 72,
              render: (_, fileType) => (
                <RowActions
                  actions={[
                    { text: trStr('编辑', 'Edit'), onClick: () => edit(fileType, fileTypes) },
                    { text: trStr('删除', 'Delete'), onClick: () => remove(fileType) },
                  ]}
                />
              ),
            },
          ]}
        />
      </div>
    </Page>
  );
}

/**
 * `taken` holds the types as they were when the dialog was opened and serves to compare codes.
 */
function edit(fileType: Partial<FileType>, taken: readonly FileType[]): void {
  const isFree = async (_: unknown, code: string) => {
    // The type being edited is left out by its id, so it may keep its own code. A new type has no
    // id, so it is compared with all of them. The comparison is exact: "A1" and "a1" are two
    // codes.
    if (taken.some((one) => one.code === code && one.id !== fileType.id))
      throw new Error(trStr('该编码已存在', 'This code is taken'));
  };
  openRecord<FileType>({
    title: fileType.id ? trStr('编辑文件类型', 'Edit file type') : trStr('新增文件类型', 'New file type'),
    initial: fileType,
    // Typed values go over the original record, so properties without a field, such as the id, are
    // sent along. Formats are brought into one form: ".pdf， docx" is saved as "pdf,docx". A dot
    // separates as well, so "tar.gz" becomes the two formats "tar" and "gz".
    save: ({ allowType = '', ...values }) =>
      dispatch({
        type: fileType.id ? 'filemanagement/apiEdit' : 'filemanagement/apiAdd',
        payload: { ...fileType, ...values, allowType: extensionsIn(allowType).join(',') },
      }),
    fields: (
      <>
        <Field name="name" label={trStr('名称', 'Name')} rules={[{ required: true, whitespace: true, max: 50 }]}>
          <Input />
        </Field>
        <Field
          name="code"
          label={trStr('编码', 'Code')}
          rules={[{ required: true, whitespace: true, max: 50 }, { validator: isFree }]}
        >
          <Input />
        </Field>
        <Field
          name="allowType"
          label={trStr('允许的格式', 'Allowed formats')}
          size="full"
          extra={trStr('扩展名以逗号分隔，留空则不限', 'Extensions separated by commas; empty allows all')}
        >
          <Input />
        </Field>
        <Field name="remark" label={trStr('说明', 'Remark')} size="full">
          <Input.TextArea autoSize />
        </Field>
      </>
    ),
    // The table reads the store, so the page has no copy of its own to renew.
    onSaved: () => undefined,
  });
}

/** People also write ".pdf" and Chinese commas. */
const extensionsIn = (typed: string): string[] => typed.match(/[^\s,，、;；.]+/g) ?? [];
