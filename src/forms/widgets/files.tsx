/** Fields that stand for files: those of the file service, or files whose content lies in the document itself. */
import { LoadingOutlined, PaperClipOutlined, UploadOutlined } from '@ant-design/icons';
import { Button, Empty, Image, Spin, Tabs, Tooltip } from 'antd';
import { Component, type ReactNode } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import ImageIcon from '@/components/ImageIcon';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { KindUpload } from '@/components/KindUpload';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { onDemand } from '@/components/onDemand';
import type { FormValues } from '@/core/documents';
import { getAllImageIcon } from '@/core/lookups';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control, WidgetProps } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { fillRecord } from '@/engine/mapping';
import { onChangeLinkCalc } from '@/engine/rules/linkCalc';
import type { WidgetSettings, Words } from '@/engine/settings';
import { NeedsOwner } from '@/files/attachments/NeedsOwner';
import { getFileList, isUpload } from '@/files/service';
import type { FileFields } from '@/files/types';
import { fileInfoOf, withFileName } from '../schema/texts';
import { listOf } from './parts/options';
import { PickerDialog } from './parts/PickerBox';
import { loadItems, typeOf } from './parts/params';
import { actionOf, type FieldProps, settingOf } from './parts/settings';
import '@/files/models/uploadfiles';
import { moreParamCodes, paramCode } from './parts/declared';

const AttachmentList = onDemand(() => import('@/files/attachments/AttachmentList'), 'AttachmentList');
/**
 * Both the check and the file list come on demand, so a form without a checklist loads neither.
 * After the first call the import hands back the module already loaded.
 */
const checklist = () => import('@/files/checklists/checklist');
const Checklist = onDemand(() => import('@/files/checklists/Checklist'), 'Checklist');

/**
 * What a file must match to be listed. Every part may be absent, since each widget below fills in
 * only what it knows, such as the owner, the catalogue or the mark.
 */
type FileCondition = Partial<FileFields>;

/** What is said of the first required document without a file; nothing when all are there. */
const isUploadOfChecklist = async (categoryParamCode: string, relateUniqueId: string) =>
  (await checklist()).missingFile({ code: categoryParamCode, owner: relateUniqueId });

/**
 * The first condition found is used whole; the three are never merged. A document whose own
 * condition is {mark: 'a'} is therefore searched by that mark alone, without its flowID. Only when
 * neither the document nor the settings name a condition do the owner's id and the flow catalogue
 * apply.
 */
function conditionOf(props: FieldProps): FileCondition {
  const { auditFormData } = props;
  const own = auditFormData?.content?.formData?.condition as FileCondition | undefined;
  const configured = settingOf<{ condition?: FileCondition }>(props, 'fileListProps')?.condition;
  return own ?? configured ?? { flowID: auditFormData?.uniqueId, catalogId: 'flowCatalog' };
}

interface CheckedUploadProps {
  control: Control<unknown>;
  /**
   * Resolves to whether the files are there. A rejection is not taken as "missing": it shows the
   * failure with a retry instead of either text.
   */
  check: () => Promise<boolean>;
  /** What is said of both results. */
  texts: readonly [found: string, missing: string];
  /** Told of every result. */
  onChecked?: (isUpload: boolean) => void;
  /** The files, which tell of every change: one can arrive after the dialog closed. */
  children: (onChange: () => void) => ReactNode;
}

/**
 * `loading` is true only until the first result. Later checks leave the former text standing until
 * they finish, so the note doesn't flicker with every change. After a failure `isUpload` keeps its
 * last finding, but the note stays hidden.
 */
interface CheckedUploadState {
  loading: boolean;
  hasFailed: boolean;
  isUpload: boolean;
}

/** A button that opens the files and tells whether there are any; looks again whenever the dialog closes. */
class CheckedUpload extends Component<CheckedUploadProps, CheckedUploadState> {
  override state: CheckedUploadState = { loading: true, hasFailed: false, isUpload: false };
  /** The check that counts; none once the field is gone. */
  private newest = 0;

  /**
   * The first look happens without a click, so the note, and the mark of a field that keeps one,
   * follow the stored files as soon as the form is drawn.
   */
  override componentDidMount(): void {
    void this.check();
  }

  override componentWillUnmount(): void {
    // NaN equals nothing, itself included, and NaN + 1 is NaN again. So a check still under way,
    // and one started later by a file that arrives late, both find themselves outdated and touch
    // no state.
    this.newest = Number.NaN;
  }

  /**
   * Runs on mounting, on closing the dialog, on every change of the files and on a retry, so
   * several may overlap. Each takes a number and only the latest may speak: if check 1 answers
   * after check 2 has started, its result is dropped, whichever way it ended.
   */
  private readonly check = async (): Promise<void> => {
    this.newest += 1;
    const own = this.newest;
    try {
      const found = await this.props.check();
      if (own !== this.newest) return;
      this.setState({ loading: false, hasFailed: false, isUpload: found });
      // Told after the state is set, and only by the check that counts. An error thrown in here
      // lands in the catch below and shows as a failed check.
      this.props.onChecked?.(found);
    } catch (error) {
      console.error(error);
      // An outdated failure is logged but not shown, as a newer check will bring its own result.
      if (own === this.newest) this.setState({ loading: false, hasFailed: true });
    }
  };

  override render(): ReactNode {
    // Renamed because `isUpload` is also the imported function that asks the file service.
    const { loading, hasFailed, isUpload: found } = this.state;
    const { control, children, texts } = this.props;
    return (
      <>
        <PickerDialog
          title={trStr('附件', 'Attachments')}
          width="min(100%, 900px)"
          onClose={() => void this.check()}
          opener={(open) => (
            // The kit's own "loading" would swallow a click, and there is no need to wait.
            <Button id={control.input.id} icon={loading ? <LoadingOutlined /> : <PaperClipOutlined />} onClick={open}>
              {control.disabled ? trStr('查看附件', 'View files') : trStr('上传附件', 'Upload files')}
            </Button>
          )}
        >
          {() => children(() => void this.check())}
        </PickerDialog>
        {!loading && !hasFailed && <span className="form-note">{texts[found ? 0 : 1]}</span>}
        <LookUpFailure hasFailed={hasFailed} retry={this.check} />
      </>
    );
  }
}

/** Holds a mark while files exist, so that a required field asks for at least one. The mark itself means nothing. */
export const FileUploadWidget = widget<string>({
  title: ['附件', 'Attachments'],
  settings: { 'fileListProps.condition': { kind: 'json', label: ['文件条件', 'Which files'], isComputed: true } },
  draw: (control) => {
    const { props, disabled, report } = control;
    // Worked out anew with each drawing, and shared by the check and the list, so that both speak
    // of the same files.
    const condition = conditionOf(props);
    return (
      <CheckedUpload
        control={control as unknown as Control<unknown>}
        check={() => isUpload(condition)}
        texts={[trStr('已上传', 'Uploaded'), trStr('未上传', 'Nothing uploaded')]}
        onChecked={(found) => {
          // Reports only where mark and finding disagree: files but no mark sets one, a mark but
          // no files clears it. When both agree nothing is reported, so a repeated check doesn't
          // alter the form. A disabled field leaves its value alone, whatever is found.
          if (!disabled && found === isEmptyValue(props.value)) report(found ? String(Math.random()) : undefined);
        }}
      >
        {(onChange) => <AttachmentList condition={condition} isReadonly={disabled} onChange={onChange} />}
      </CheckedUpload>
    );
  },
  // Reads the mark and not the file service, so as text the field tells what was found when the
  // mark was last set.
  asText: (value) => (value ? trStr('已上传', 'Uploaded') : ''),
  plainText: (value) => (value ? trStr('已上传', 'Uploaded') : ''),
  keepsControl: true,
  without: ['default', 'processors'],
});

/**
 * Falls back to the same parameter type that the setting below gives as its default; change the
 * two together.
 */
const checklistCodeOf = (props: FieldProps): string =>
  settingOf<{ categoryParamCode?: string }>(props, 'dataListProps')?.categoryParamCode ?? 'documentListCategory';

/** Tells whether the checklist of the document is complete. */
export const DataListUploadWidget = widget<unknown>({
  title: ['资料清单', 'Checklist of documents'],
  settings: {
    'dataListProps.categoryParamCode': {
      kind: 'paramType',
      label: ['资料清单参数', 'Parameter type of the checklist'],
      default: 'documentListCategory',
    },
  },
  draw: (control) => {
    const { props, disabled } = control;
    // A document without an id can own no files yet. The check then answers "incomplete" without
    // asking, and the dialog shows a notice in place of the checklist. With an owner, the text
    // about a missing document is turned round: no text means complete.
    const owner = props.auditFormData?.uniqueId;
    const code = checklistCodeOf(props);
    return (
      <CheckedUpload
        control={control}
        check={async () => owner !== undefined && !(await isUploadOfChecklist(code, owner))}
        texts={[trStr('资料齐全', 'Complete'), trStr('资料不全', 'Incomplete')]}
      >
        {(onChange) =>
          owner ? <Checklist code={code} owner={owner} isReadonly={disabled} onChange={onChange} /> : <NeedsOwner />
        }
      </CheckedUpload>
    );
  },
  keepsControl: true,
  // The widget reports no value, so a required mark could never be met by uploading files.
  isRequired: () => false,
  without: ['default', 'processors', 'ownRules'],
});

/**
 * One list of files with its heading. The key identifies the tab, so it must be unique among the
 * groups of a field.
 */
interface FileGroup {
  key: string;
  label: string;
  condition: FileCondition;
}

/** The document's files, in groups when there are several. */
function GroupedFiles({ groups, isReadonly }: { groups: readonly FileGroup[]; isReadonly: boolean }): ReactNode {
  // A single group is drawn without tabs, and its label is then not shown. That is why a caller
  // may give an empty label when it returns just one group.
  const [only, ...more] = groups;
  if (!only) return <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />;
  const files = ({ condition }: FileGroup) => <AttachmentList condition={condition} isReadonly={isReadonly} />;
  return more.length ? (
    <Tabs items={groups.map((group) => ({ key: group.key, label: group.label, children: files(group) }))} />
  ) : (
    files(only)
  );
}

/**
 * Finds the groups first and leaves each group's files to its own list. `groupsOf` may reject:
 * that shows the failure with a retry, while an empty array shows the empty picture.
 */
function FileLists({
  control,
  groupsOf,
}: {
  control: Control<unknown>;
  groupsOf: (owner: FileCondition, props: FieldProps) => Promise<FileGroup[]>;
}): ReactNode {
  const owner = { flowID: control.props.auditFormData?.uniqueId };
  // The key joins the owner and the parameter type, so a change of either makes a different key;
  // without an owner it is undefined. The hook has to stand above the early returns, since React
  // needs the same hooks in every drawing.
  const { value, isLoading, ...lookUp } = useLookUp(owner.flowID && `${owner.flowID} ${typeOf(control.props)}`, () =>
    groupsOf(owner, control.props),
  );
  if (!owner.flowID) return <NeedsOwner />;
  if (isLoading) return <Spin />;
  return lookUp.hasFailed ? (
    <LookUpFailure {...lookUp} />
  ) : (
    <GroupedFiles groups={value ?? []} isReadonly={control.disabled} />
  );
}

/**
 * The frame shared by the grouped lists. They differ in how they split the owner's files into
 * groups; the value of the field plays no part, hence no default, no processors and no rules.
 */
const fileListWidget = (
  title: Words,
  groupsOf: (owner: FileCondition, props: FieldProps) => Promise<FileGroup[]>,
  settings?: WidgetSettings,
) =>
  widget<unknown>({
    title,
    settings,
    draw: (control) => <FileLists control={control} groupsOf={groupsOf} />,
    keepsControl: true,
    isWide: true,
    isRequired: () => false,
    without: ['default', 'processors', 'ownRules'],
  });

/** The document's files; a parameter type names the kinds that are kept apart. */
export const FileListWidget = fileListWidget(
  ['文件列表', 'List of files'],
  async (owner, props) => {
    const condition = { ...owner, catalogId: 'flowCatalog' };
    const type = typeOf(props);
    // Without a parameter type there is nothing to split by: one unnamed group holds all files of
    // the flow catalogue.
    if (!type) return [{ key: 'all', label: '', condition }];
    // Neither request needs the other, so they run side by side. If one fails, the whole look-up
    // fails, rather than showing tabs that may be incomplete.
    const [items, files] = await Promise.all([loadItems(type), getFileList({ content: { formData: condition } })]);
    // A kind that is no longer valid keeps its files.
    const marks = new Set(files.map(({ content }) => content.formData.mark));
    // Say A is valid, B is no longer valid but marks one file, and C is no longer valid and marks
    // none: A and B get tabs, C is left out. A valid kind has its tab even while it is empty, so
    // that files can be added there.
    const kinds = items.filter(({ state, name }) => state === '有效' || marks.has(name));
    return kinds.map(({ name, title }) => ({ key: name, label: title, condition: { ...condition, mark: name } }));
  },
  { paramCode, moreParamCodes },
);

/** The document's files by the catalogues of the file service. */
export const ShowFileListWithCatalogWidget = fileListWidget(
  ['按目录分组的文件', 'Files by catalogue'],
  async (owner) => {
    // The tree is read from the store on the next line, so this must have finished first;
    // otherwise an older tree, or none, would be used.
    await dispatch({ type: 'uploadfiles/selectAll' });
    const root = getState().uploadfiles.newTree.find(({ id }) => id === 'root');
    // Thrown so that the field offers a retry; an empty list would look like a document without
    // files.
    if (!root) throw new Error('the file catalogues could not be read');
    // Flattens the tree, each catalogue before those below it, and carries the path along in the
    // label. "Contract" with a child "Drafts" gives two tabs, "Contract" and "Contract / Drafts".
    const groups = (nodes: readonly CatalogueNode[], above = ''): FileGroup[] =>
      nodes.flatMap(({ id, content, children }) => {
        const label = `${above}${trStr(content?.formData.showName) ?? ''}`;
        // The condition names this catalogue alone; those below it have groups of their own.
        return [{ key: id, label, condition: { ...owner, catalogId: id } }, ...groups(children, `${label} / `)];
      });
    // Starts below the root, so the root itself gets no tab.
    return groups(root.children);
  },
);

/** The document's files of one catalogue; a further condition keeps several such lists apart. */
export const ShowFileListWidget = widget<unknown>({
  title: ['目录文件', 'Files of a catalogue'],
  settings: {
    catalogId: { kind: 'fileCatalog', label: ['目录编号', 'Catalogue'], default: 'flowCatalog', isComputed: true },
    identification: { kind: 'text', label: ['查询条件（选填）', 'Further condition'], isComputed: true },
    allowType: { kind: 'text', label: ['允许上传文件类型', 'File types'], isComputed: true },
  },
  draw: ({ props, disabled }) => {
    // The order of the parts matters: the further condition is spread last, so it may replace the
    // owner or the catalogue as well as add to them. An empty catalogue setting counts as unset.
    const condition = {
      flowID: props.auditFormData?.uniqueId,
      catalogId: settingOf<string>(props, 'catalogId') || 'flowCatalog',
      ...conditionIn(settingOf(props, 'identification')),
    };
    const allowType = settingOf<string>(props, 'allowType');
    // The setting is one text with commas: "pdf,docx" becomes two entries. Blanks around a comma
    // are not trimmed. Without the setting, undefined is passed on.
    return <AttachmentList condition={condition} allowType={allowType?.split(',')} isReadonly={disabled} />;
  },
  keepsControl: true,
  isWide: true,
  isRequired: () => false,
  without: ['default', 'processors', 'ownRules'],
});

/** Written as a record, as its JSON, or as a mark alone. */
function conditionIn(identification: unknown): FileCondition {
  // A record is used as it is; a setting that is absent adds no condition.
  if (typeof identification !== 'string') return (identification as FileCondition | undefined) ?? {};
  if (!identification) return {};
  try {
    // '{"mark":"a"}' is taken as a record. 'contract' is no JSON, and '12' is JSON but only a
    // number, so both end up as marks below.
    const condition: unknown = JSON.parse(identification);
    // The test for null is needed because its typeof is "object", too; the text "null" is thus a
    // mark like any other word.
    if (typeof condition === 'object' && condition !== null) return condition as FileCondition;
  } catch {
    // It is no JSON.
  }
  return { mark: identification };
}

/** Hands the rows of a workbook to the function that the settings name, and keeps what it makes of them. */
async function importSheet(file: File, { props, report }: Control<unknown>): Promise<void> {
  // Without a configured function the chosen file is dropped before it is read.
  const doImportExcel = actionOf(props, 'doImportExcel');
  if (!doImportExcel) return;
  try {
    // The reader of workbooks is loaded only when somebody imports; a failure to load it is told
    // like any other failure of the import.
    const { readSheet } = await import('@/lists/import/sheet');
    const rows = await readSheet(file, props.schema.items ?? {});
    // Thrown before the function is called, so it never has to deal with an empty list. The catch
    // below shows this text to the user.
    if (!rows.length) throw new Error(trStr('表格中没有可导入的数据', 'The workbook has no rows'));
    const result = await doImportExcel(file, rows, undefined);
    // With a target the result goes to that field and this one stays as it is; without one, the
    // result becomes this field's own value.
    const target = settingOf<string>(props, 'targetField');
    if (target) {
      fillRecord(props, { [target]: result });
      // What follows from the field follows from an import, too.
      const schema = props.rootSchema?.properties?.[target];
      // The calculation is handed props as if the target had been edited, so schema, label and
      // path are all exchanged together. Only top-level fields of the form are looked up; for
      // other names the value is filled in and nothing is calculated. The record is filled first,
      // so a calculation that fails leaves the imported value in place.
      if (schema) await onChangeLinkCalc({ ...props, schema, label: target, path: [target] } as WidgetProps, result);
    } else report(result);
    // Counts the rows read from the workbook, not what the function made of them. It comes last,
    // so success is told only once the calculations are through.
    message.success(`${trStr('已导入', 'Imported')}: ${rows.length}`);
  } catch (error) {
    tellFailure(error);
  }
}

export const SheetImportLinkWidget = widget<unknown>({
  title: ['导入表格', 'Import of a workbook'],
  settings: {
    linkName: { kind: 'text', label: ['链接文字', 'Text of the link'], isComputed: true },
    doImportExcel: { kind: 'function', label: ['导入函数', 'Takes the rows'] },
    targetField: { kind: 'field', label: ['结果字段', 'Field for the result'], isComputed: true },
  },
  draw: (control) => {
    const { disabled, props } = control;
    const fallback = disabled ? trStr('文件查看', 'View file') : trStr('文件上传', 'Upload file');
    // An empty text falls back as well, so the link is never without words.
    const link = trStr(settingOf<string>(props, 'linkName')) || fallback;
    return (
      <KindUpload
        accept=".xlsx"
        showUploadList={false}
        disabled={disabled}
        beforeUpload={(file) => {
          // Nobody waits for the import, which tells its own failures. Returning false keeps the
          // upload component from sending the file itself.
          void importSheet(file, control);
          return false;
        }}
      >
        <Button type="link" className="form-link" name={link} title={link} disabled={disabled}>
          {link}
        </Button>
      </KindUpload>
    );
  },
  keepsControl: true,
  without: ['default', 'processors', 'ownRules'],
});

/**
 * Turns the reader's events into a promise for the content as a data URL. The handlers are in
 * place before reading begins, and a failure rejects with the reader's own error.
 */
function readDataUrl(file: Blob): Promise<string> {
  const reader = new FileReader();
  return new Promise((resolve, reject) => {
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

/** It may have been moved since it was listed, or lie on a drive that is away. */
const tellUnreadable = () => message.error(trStr('文件读取失败', 'The file could not be read'));

const filesIn = (value: unknown): ReactNode => {
  // Handles one file and several alike; what is shown is read out of the stored texts, with no
  // request for the files.
  const files = listOf(value).map(String);
  if (!files.length) return null;
  return (
    <ul className="file-info">
      {files.map((file, at) => {
        const { name, type, size } = fileInfoOf(file);
        return (
          <li key={at}>
            <strong>{name}</strong> ({type}, {size} bytes)
          </li>
        );
      })}
    </ul>
  );
};

/** Keeps the chosen files in the document. A new choice takes the place of all earlier files. */
export const FileWidget = widget<unknown>({
  title: ['读取文件内容', 'File kept in the form'],
  draw: ({ value, disabled, change, props, input }) => (
    <>
      <KindUpload
        id={input.id}
        multiple={props.multiple}
        accept={props.options?.accept as string | undefined}
        disabled={disabled}
        showUploadList={false}
        beforeUpload={(file, files) => {
          // Called once for each chosen file, each time with the whole list. Only the call for the
          // last one goes on: of three files, the first two calls do nothing and the third reads
          // all three. Otherwise the value would be set three times.
          if (file !== files.at(-1)) return false;
          // The results keep the order of the choice, whichever file is read first. One unreadable
          // file rejects the whole choice, so the former value stays. The name is written into
          // each text, as a bare data URL has none.
          void Promise.all(files.map(async (one) => withFileName(await readDataUrl(one), one.name))).then(
            (urls) => change(props.multiple ? urls : urls[0]),
            tellUnreadable,
          );
          return false;
        }}
      >
        <Button icon={<UploadOutlined />} disabled={disabled}>
          {trStr('选择文件', 'Choose a file')}
        </Button>
      </KindUpload>
      {filesIn(value)}
    </>
  ),
  asText: filesIn,
  plainText: (value) =>
    listOf(value)
      .map((file) => fileInfoOf(String(file)).name)
      .join(nameSeparator()),
});

/**
 * Gives back the empty value itself when there is no picture, which lets the text form below go on
 * to the icon with ||.
 */
const picture = (value: string | undefined) =>
  value && (
    <div className="form-picture">
      <Image src={value} height={96} />
    </div>
  );

const iconOfDocument = ({ rootFormData }: FieldProps): ReactNode =>
  typeof rootFormData.code === 'string' && rootFormData.code ? <ImageIconDisplay type={rootFormData.code} /> : '';

/** A picture inside the document. Without one, the icon that the document's code names stands in for it. */
export const PictureUploadWidget = widget<string>({
  title: ['图片', 'Picture'],
  draw: ({ value, disabled, change }) => (
    <>
      {picture(value)}
      <KindUpload
        accept="image/*"
        showUploadList={false}
        disabled={disabled}
        beforeUpload={(file) => {
          // Passing both handlers to one `then` means that the message about reading covers
          // reading alone, not an error thrown by `change`. The name of the picture is not kept.
          void readDataUrl(file).then(change, tellUnreadable);
          return false;
        }}
      >
        <Button type="primary" disabled={disabled}>
          {trStr('选择', 'Select')}
        </Button>
      </KindUpload>
    </>
  ),
  asText: (value, props) => picture(value) || iconOfDocument(props),
  // The content of a picture makes no readable text, so this is empty even where a picture or an
  // icon is drawn.
  plainText: () => '',
  without: ['processors'],
});

/**
 * The choice is wrapped like a stored document, with its fields under content.formData.
 */
interface ImageIconListProps {
  onSelect: (icon: { content: { formData: FormValues & { code: string } } }) => void;
}

/** The stored icons to pick from. */
function ImageIconList({ onSelect }: ImageIconListProps): ReactNode {
  const { value, isLoading, ...lookUp } = useLookUp('icons', async () => {
    const icons = await getAllImageIcon('image_icon', 'ImageIconQuery');
    // An empty list in place of the map tells of a failure.
    if (Array.isArray(icons)) throw new Error('the icons could not be read');
    // A map from each icon's code to the address of its image. An empty map is a valid answer and
    // draws no buttons.
    return icons;
  });
  if (isLoading) return <Spin className="form-part-waiting" />;
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  return (
    <div className="form-icons">
      {Object.entries(value ?? {}).map(([code, url]) => (
        <Button key={code} onClick={() => onSelect({ content: { formData: { code, url } } })}>
          <img src={url} alt="" />
          {code}
        </Button>
      ))}
    </div>
  );
}

const icon = (code: string | undefined) => (
  <Tooltip placement="bottom" title={`${trStr('图标编码', 'Code of the icon')}: ${code ?? ''}`}>
    <span className="form-icon">
      <ImageIcon type={code} />
    </span>
  </Tooltip>
);

export const ImageIconSelectWidget = widget<string>({
  title: ['选择图标', 'Icon'],
  draw: ({ value, disabled, change }) => (
    <>
      {icon(value)}
      <PickerDialog
        opener={(open) => (
          <Button size="small" disabled={disabled} onClick={open}>
            {trStr('选择', 'Select')}
          </Button>
        )}
      >
        {(close) => (
          <ImageIconList
            onSelect={({ content }) => {
              // Only the code is kept; the image's address is dropped, and the icon is drawn from
              // the code each time.
              change(content.formData.code);
              close();
            }}
          />
        )}
      </PickerDialog>
    </>
  ),
  // Without a value nothing is drawn here, whereas the editable form draws the icon's frame even
  // when it is empty.
  asText: (value) => value && icon(value),
  plainText: (value) => value ?? '',
  without: ['processors', 'ownRules'],
});
