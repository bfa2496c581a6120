import type { TableColumnsType } from 'antd';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { BusyButton } from '@/components/BusyButton';
import { isPhone } from '@/core/device';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { FileTable } from '../catalogue/FileTable';
import { bringFile } from '../documentManagement';
import { FileUpload } from '../FileUpload';
import styles from '../files.module.css';
import { deleteFiles, getFileList } from '../service';
import type { FileFields, FileRecord } from '../types';
import { NeedsOwner } from './NeedsOwner';
import { isOwn, refuseFormat, refuseTwin } from './own';
import { useFilePreview } from './preview';

interface AttachmentListProps {
  /** What the files' records hold; uploaded files get it too. Without one of its values nothing can belong to it yet. */
  condition: Partial<FileFields>;
  /** Further fields of uploaded files. */
  links?: Partial<FileFields>;
  /** Stands before the upload. */
  before?: ReactNode;
  /** Extensions that may be uploaded; all when empty. */
  allowType?: readonly string[];
  /** Whether "PDF" stands for "pdf" as well. */
  ignoresCase?: boolean;
  isReadonly?: boolean;
  /** Files of others as well. */
  mayDeleteAll?: boolean;
  columns?: TableColumnsType<FileRecord>;
  /** Further buttons for the chosen files, or for all when none is chosen. */
  buttons?: (files: readonly FileRecord[], reload: () => Promise<void>) => ReactNode;
  /** Told whenever the files were read. */
  onChange?: (files: readonly FileRecord[]) => void;
  /** Told when files are gone. */
  onDeleted?: () => unknown;
}

interface Shown {
  status: 'loading' | 'read' | 'failed';
  files: readonly FileRecord[];
}

const hasOwner = (condition: Partial<FileFields>): boolean => !Object.values(condition).some(isEmptyValue);

/** The files that belong to something: with upload, preview, download and deletion, one by one or several at once. */
export function AttachmentList(props: AttachmentListProps): ReactNode {
  return hasOwner(props.condition) ? <OwnedFiles {...props} /> : <NeedsOwner />;
}

function OwnedFiles({
  condition,
  links,
  before,
  allowType = [],
  ignoresCase = false,
  isReadonly = false,
  mayDeleteAll = false,
  columns,
  buttons,
  onChange,
  onDeleted,
}: AttachmentListProps): ReactNode {
  const [{ status, files }, show] = useState<Shown>({ status: 'loading', files: [] });
  const [chosen, choose] = useState<readonly string[]>([]);
  const [open, dialog] = useFilePreview();
  const newest = useRef(0);
  const userId = signedInUser().currentUser?.id;

  const load = async (): Promise<void> => {
    newest.current += 1;
    const own = newest.current;
    show((before) => ({ ...before, status: 'loading' }));
    try {
      const found = await getFileList({ content: { formData: condition } });
      if (own !== newest.current) return;
      show({ status: 'read', files: found });
      choose([]);
      onChange?.(found);
    } catch {
      if (own === newest.current) show({ status: 'failed', files: [] });
    }
  };
  const subject = JSON.stringify(condition);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the condition says decides, not the record
  useEffect(() => {
    void load();
    return () => {
      newest.current = Number.NaN;
    };
  }, [subject]);

  const refuse = ({ name }: File, underWay: readonly string[]): string | undefined => {
    const objection = refuseFormat(name, allowType, ignoresCase);
    if (objection) return objection;
    // Whether there is one of that name can't be known.
    if (status === 'failed') {
      return `${name}${trStr('未上传，请先重新读取附件', ' was not uploaded, please read the list again first')}`;
    }
    return refuseTwin(name, files, underWay);
  };

  const mayDelete = (file: FileRecord): boolean => mayDeleteAll || isOwn(file);

  const remove = async (given: readonly FileRecord[]): Promise<void> => {
    const own = given.filter(mayDelete);
    const count = await deleteFiles(own.map(({ id }) => id).join('&ids=')).catch(tellFailure);
    // The server knows better whose they are.
    if (count !== undefined && count < given.length) {
      message.error(trStr('对不起，您只能删除本人上传附件', 'You can only delete what you uploaded yourself'));
    }
    await load();
    if (count) await onDeleted?.();
  };

  const selected = files.filter(({ id }) => chosen.includes(id));
  const bringSelected = async () => {
    for (const file of selected) await bringFile(file);
  };
  const removeSelected = async () => {
    const question = trStr('确定删除吗', 'Delete these files?');
    if (
      await askToDelete(
        selected.map(({ content }) => content.formData),
        question,
      )
    )
      await remove(selected);
  };
  return (
    <>
      {before}
      {!isReadonly && (
        <FileUpload
          isArea={!isPhone()}
          links={{ ...condition, ...links, uploaderId: userId }}
          refuse={refuse}
          onOver={({ status: result }, isLast) => {
            if (!isLast) return;
            if (result === 'done') message.success(trStr('上传成功', 'Uploaded'));
            void load();
          }}
        >
          {isPhone() ? trStr('上传文件', 'Upload') : trStr('点击或拖拽文件到此处上传', 'Click, or drop files here')}
        </FileUpload>
      )}
      <div className={styles.bar}>
        {files.length > 1 && (
          <BusyButton disabled={!selected.length} onClick={bringSelected}>
            {trStr('下载所选', 'Download selected')}
          </BusyButton>
        )}
        {!isReadonly && files.length > 1 && (
          <BusyButton danger disabled={!selected.length} onClick={removeSelected}>
            {trStr('删除所选', 'Delete selected')}
          </BusyButton>
        )}
        {buttons?.(selected.length ? selected : files, load)}
      </div>
      <FileTable
        files={files}
        loading={status === 'loading'}
        retry={status === 'failed' ? load : undefined}
        columns={columns}
        selection={files.length > 1 ? { chosen, choose } : undefined}
        onPreview={open}
        onDownload={bringFile}
        onDelete={isReadonly ? undefined : (file) => remove([file])}
        mayDelete={mayDelete}
      />
      {dialog}
    </>
  );
}
