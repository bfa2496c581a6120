/*
 * Draws what is to be handed in as a table, with a body for each group and a row for each paper.
 * Papers that carry files go to FileRow, which uploads, previews and deletes; the others go to
 * FilledRow, which opens a form. Both end in Row, which marks what is missing and shows who
 * delivered it and when. Nothing here changes the list of files: after an upload or a deletion
 * onChange is called, and the new files have to come back through groups.
 */
import { CloseOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { type DragEvent, type ReactNode, useState } from 'react';
import { knownUser } from '@/admin/access/Rbac';
import { askToDelete } from '@/components/askToDelete';
import { LookedUpText } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import { toTheMinute } from '@/core/clock';
import { trStr } from '@/core/utilsI18n';
import { isOwn, refuseFormat, refuseTwin } from '../attachments/own';
import { useFilePreview } from '../attachments/preview';
import { FileUpload } from '../FileUpload';
import { deleteFile } from '../service';
import type { FileFields, FileRecord } from '../types';
import styles from './paperTable.module.css';

/** Something that is to be handed in. */
export interface Paper {
  key: string;
  name: string;
  isRequired: boolean;
  /**
   * Its presence also tells a Paper from a FilledPaper, as the code tests for the property itself.
   * A paper for uploads therefore needs it even when there are no files, as an empty list.
   */
  files: readonly FileRecord[];
  /** What its files hold. */
  condition: Partial<FileFields>;
  /** The formats that it takes; all, unless it says some. */
  formats?: readonly string[];
  /** Takes it out of the list, where somebody has added it. */
  onRemove?: () => unknown;
}

/** Something that is filled in rather than uploaded. */
export interface FilledPaper extends Pick<Paper, 'key' | 'name' | 'isRequired'> {
  /** Who filled it in, and when; nothing while nobody has. */
  filled?: { by?: string; at?: string };
  onOpen: () => void;
}

/**
 * The type parameter lets a group hold papers in another form, such as the kinds in DocumentKinds
 * whose files haven't been read yet.
 */
export interface PaperGroup<P = Paper | FilledPaper> {
  title?: string;
  papers: readonly P[];
  /** Stands behind the title. */
  extra?: ReactNode;
}

/** What else is known of each, between its name and its files. */
export interface PaperColumn {
  title: string;
  draw: (paper: Paper | FilledPaper) => ReactNode;
}

interface Props {
  groups: readonly PaperGroup[];
  columns?: readonly PaperColumn[];
  isReadonly: boolean;
  /** Files have come or gone. */
  onChange: () => Promise<unknown>;
}

const isThere = (paper: Paper | FilledPaper): boolean =>
  'files' in paper ? paper.files.length > 0 : Boolean(paper.filled);
/**
 * A required paper with an empty list of files is missing; an optional one never is. DocumentKinds
 * counts with the same function, so its number agrees with the rows marked here.
 */
export const isMissing = (paper: Paper | FilledPaper): boolean => paper.isRequired && !isThere(paper);

/** What is to be handed in, a row for each, with its files. Files can be dropped on their row. */
export function PaperTable({ groups, columns = [], isReadonly, onChange }: Props) {
  // One preview serves all rows: they get open, and dialog has to be rendered once, outside the
  // table element.
  const [open, dialog] = useFilePreview();
  return (
    <>
      <table className={styles.papers}>
        <thead>
          <tr>
            <th>{trStr('资料名称', 'Document')}</th>
            {columns.map(({ title }) => (
              <th key={title} className={styles.more}>
                {title}
              </th>
            ))}
            <th>{trStr('文件', 'Files')}</th>
            <th className={styles.by}>{trStr('上传人', 'From')}</th>
            <th className={styles.at}>{trStr('上传时间', 'Uploaded')}</th>
            {!isReadonly && <th className={styles.actions}>{trStr('操作', 'Actions')}</th>}
          </tr>
        </thead>
        {groups.map(({ title, papers, extra }) => (
          <tbody key={title ?? ''}>
            {title && (
              <tr className={styles.group}>
                <th colSpan={columns.length + (isReadonly ? 4 : 5)} scope="rowgroup">
                  {title} {extra}
                </th>
              </tr>
            )}
            {papers.map((paper) =>
              'files' in paper ? (
                <FileRow key={paper.key} {...{ paper, columns, isReadonly, open, onChange }} />
              ) : (
                <FilledRow key={paper.key} {...{ paper, columns, isReadonly }} />
              ),
            )}
          </tbody>
        ))}
      </table>
      {dialog}
    </>
  );
}

interface FileRowProps extends Pick<Props, 'columns' | 'isReadonly' | 'onChange'> {
  paper: Paper;
  open: (file: FileRecord) => void;
}

/**
 * A new file is first checked for its format; refuseTwin is asked only if refuseFormat returns
 * null or undefined.
 */
function FileRow({ paper, columns, isReadonly, open, onChange }: FileRowProps) {
  const { files, condition, name, formats = [], onRemove } = paper;
  // Gives the row its user and time. Nothing is sorted here, so the last file is the newest only
  // if the caller's order makes it so. Without files both values are undefined and the row shows
  // dashes.
  const last = files.at(-1);
  // Here askToDelete is given the deletion to carry out. Its answer isn't looked at, so onChange
  // follows even when the user declines; only an error skips it.
  const remove = async (file: FileRecord) => {
    const { name } = file.content.formData;
    await askToDelete([{ name }], trStr('确定删除吗', 'Delete this file?'), () => deleteFile(file.id));
    await onChange();
  };
  // Used in two ways. A reader's row is drawn without arguments and so has no action cell and
  // takes no dropped files. Otherwise FileUpload calls it through around and supplies the control,
  // the news and the function that takes dropped files.
  const row = (control?: ReactNode, news?: ReactNode, take?: (files: readonly File[]) => void) => (
    <Row {...{ paper, columns, control, take }} by={last?.createdUserId} at={last?.createdTime}>
      {files.map((file) => (
        <span key={file.id} className={styles.file}>
          <Button type="link" size="small" onClick={() => open(file)}>
            {file.content.formData.name}
          </Button>
          {!isReadonly && isOwn(file) && (
            <Button
              type="text"
              size="small"
              icon={<CloseOutlined />}
              aria-label={trStr(`删除${file.content.formData.name}`, `Delete ${file.content.formData.name}`)}
              onClick={() => void remove(file)}
            />
          )}
        </span>
      ))}
      {news}
      {!isReadonly && onRemove && (
        <Button type="link" size="small" onClick={() => void onRemove()}>
          {trStr('删除此项', 'Remove this document')}
        </Button>
      )}
    </Row>
  );
  if (isReadonly) return row();
  return (
    <FileUpload
      links={condition}
      refuse={(file, underWay) => refuseFormat(file.name, formats) ?? refuseTwin(file.name, files, underWay)}
      onOver={(_, isLast) => {
        // Reports without the isLast flag are passed over, so that the files aren't read again for
        // each of them.
        if (isLast) void onChange();
      }}
      around={row}
    >
      <Button type="link" size="small" aria-label={trStr(`上传${name}`, `Upload: ${name}`)}>
        {trStr('上传', 'Upload')}
      </Button>
    </FileUpload>
  );
}

function FilledRow({ paper, columns, isReadonly }: Pick<Props, 'columns' | 'isReadonly'> & { paper: FilledPaper }) {
  const { filled, name, onOpen } = paper;
  const control = (
    <Button type="link" size="small" aria-label={trStr(`填写${name}`, `Fill in: ${name}`)} onClick={onOpen}>
      {trStr('填写', 'Fill in')}
    </Button>
  );
  // Whoever may edit gets the button in the action column and a plain note once the paper is
  // filled in. A reader gets no action cell, but a button among the files, and only if there is
  // something to show. Both buttons call the same onOpen.
  return (
    <Row {...{ paper, columns }} by={filled?.by} at={filled?.at} control={!isReadonly && control}>
      {filled &&
        (isReadonly ? (
          <Button type="link" size="small" onClick={onOpen}>
            {trStr('查看', 'Show')}
          </Button>
        ) : (
          trStr('已填写', 'Filled in')
        ))}
    </Row>
  );
}

interface RowProps extends Pick<Props, 'columns'> {
  paper: Paper | FilledPaper;
  /** Id of the user. */
  by?: string;
  at?: string;
  /**
   * Without it the action cell is left out. It has to be there exactly when the table isn't
   * read-only, because the header has its column only then.
   */
  control?: ReactNode;
  /** Takes files that are dropped here. */
  take?: (files: readonly File[]) => void;
  children: ReactNode;
}

function Row({ paper, columns = [], by, at, control, take, children }: RowProps) {
  const [isOver, setOver] = useState(false);
  // Makes a handler for either state. Cancelling the default of dragover is what tells the browser
  // that a drop is welcome here; without it, onDrop would not be called.
  const hover = (over: boolean) => (event: DragEvent) => {
    event.preventDefault();
    setOver(over);
  };
  // No dragleave follows a drop, so the highlight is taken off here. The same call cancels the
  // browser's default, which could be to open the file. The files are copied into an array while
  // the event is being handled, as the browser may empty its list afterwards.
  const drop = (event: DragEvent) => {
    hover(false)(event);
    take?.([...event.dataTransfer.files]);
  };
  // Leads to three cases in the files cell: a required paper with nothing gets the mark, an
  // optional one with nothing gets a dash, and one that is there gets neither. The children follow
  // in each case.
  const missing = isMissing(paper);
  return (
    <tr
      className={isOver ? styles.over : undefined}
      data-missing={missing || undefined}
      {...(take && { onDragOver: hover(true), onDragLeave: hover(false), onDrop: drop })}
    >
      <td>
        {paper.name}
        {paper.isRequired && <span className={styles.star}>*</span>}
      </td>
      {columns.map(({ title, draw }) => (
        <td key={title} className={styles.more} data-title={title}>
          {draw(paper)}
        </td>
      ))}
      <td>
        {missing && <StateMark kind="waiting">{notThere(paper)}</StateMark>}
        {!isThere(paper) && !missing && <Dash />}
        {children}
      </td>
      <td className={styles.by}>
        {by ? <LookedUpText of={by} ask={async () => (await knownUser(by))?.name ?? '–'} /> : <Dash />}
      </td>
      <td className={styles.at}>{at ? toTheMinute(at) : <Dash />}</td>
      {control && <td className={styles.actions}>{control}</td>}
    </tr>
  );
}

const notThere = (paper: Paper | FilledPaper) =>
  'files' in paper ? trStr('未上传', 'Not uploaded') : trStr('未填写', 'Not filled in');

const Dash = () => <span className={styles.none}>–</span>;
