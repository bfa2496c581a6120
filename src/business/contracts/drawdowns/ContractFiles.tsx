/** The agreement and the notice of a drawdown, as they were signed. */
import { Dialog } from '@/components/Dialog';
import { type LookUp, Unanswered, useLookUp } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import { openDialog } from '@/core/dialogs';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { useHandedPage } from '@/engine/handed';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { getFilesOfEach } from '@/files/service';
import SysDocument from '@/forms/SysDocument';
import type { ListRow, WrapColumns } from '@/lists/contract';
import { KINDS } from '../signing/kinds';
import { openLabel } from '../signing/label';
import { openFiles } from '../signing/openFiles';

/**
 * Lists the names that the form `fileUploadInfo` may take from its `refData`; a name handed over
 * below has to stand here as well.
 */
declare module '@/engine/handed' {
  interface Handed {
    fileUploadInfo: 'wrapColumns' | 'page' | 'readonlyPage' | 'readonlyPage1' | 'factorUniqueId' | 'flag';
  }
}

/** "DGHT": of the drawdown itself; "GZHT": of those who buy. */
const MARKS = {
  DGHT: { contract: 'agreement', notice: 'notice' },
  GZHT: { contract: 'GZagreement', notice: 'GZnotice' },
} as const;

/**
 * Both flags have the same two keys, so those of 'DGHT' serve for either.
 */
type Kept = keyof (typeof MARKS)['DGHT'];
/**
 * The order counts: files are requested in this order and `isKept` finds them again by position.
 * The same values serve as row ids and as `contractType`.
 */
const KEPT = ['contract', 'notice'] as const satisfies readonly Kept[];
/**
 * Which kind of paper a label is printed for; the marks differ by flag, but these kinds do not.
 */
const PAPERS = { contract: KINDS[6], notice: KINDS[5] };

interface Props {
  factorUniqueId: string;
  flag: keyof typeof MARKS;
  readonlyPage: boolean;
  /** Where the contracts are signed, the labels for their papers are printed. */
  labelled?: { customer: string | undefined; processNo: string };
}

const LISTS = { collectionName: 'contract_accessory_list', serviceName: 'contract' };

/**
 * Reads the files of both papers and, where labels are printed, the contract code that goes on
 * them. Without `labelled` the second read is skipped and the code stays undefined.
 */
async function readFiles({ factorUniqueId, flag, labelled }: Props) {
  const [files, list] = await Promise.all([
    getFilesOfEach(KEPT.map((kept) => ({ fileId: factorUniqueId, mark: MARKS[flag][kept] }))),
    labelled && strict.getDocumentBySqlCode(storedQuery(LISTS, 'FileUpload', { factorUniqueId })),
  ]);
  // A paper counts as uploaded with at least one file. If the answer is one file for the first
  // entry and none for the second, 'contract' is kept and 'notice' is not.
  const isKept = (kept: Kept) => Boolean(files[KEPT.indexOf(kept)]?.length);
  return { isKept, contractCode: (list as { contractCode?: string } | null | undefined)?.contractCode };
}

/**
 * Nothing is drawn until the files are known. The two rows are made up here from `KEPT` rather
 * than read, and their state and actions come from the columns that `withFiles` adds.
 */
function DrawdownContractFiles(props: Props) {
  const { factorUniqueId, flag, readonlyPage } = props;
  const files = useLookUp(factorUniqueId, () => readFiles(props));
  const page = useHandedPage({ factorUniqueId, flag, readonlyPage });
  if (!files.value) return <Unanswered {...files} />;
  return (
    <SysDocument
      code="fileUploadInfo"
      serviceName="contract"
      initFormData={{ IFAList: KEPT.map((contractType) => ({ id: contractType, contractType })) }}
      refData={{
        ...{ wrapColumns: withFiles(props, files), page, factorUniqueId, flag },
        ...{ readonlyPage, readonlyPage1: readonlyPage },
      }}
      readonlyPage
    />
  );
}

/**
 * Takes the props and the look-up first and returns the function that wraps the columns, so the
 * cells use the files of the latest answer and `retry` can renew it.
 */
const withFiles =
  (
    { factorUniqueId, flag, readonlyPage, labelled }: Props,
    { value, retry }: LookUp<Awaited<ReturnType<typeof readFiles>>>,
  ): WrapColumns =>
  (columns) => {
    // The row's `contractType` is one of the two values set in `initFormData`, which is why the
    // cast holds.
    const keptIn = ({ content }: ListRow) => content?.formData.contractType as Kept;
    // The mark depends on flag and row: 'GZHT' with 'notice' gives 'GZnotice'. The look-up is
    // repeated once `openFiles` has resolved, otherwise the state column would still show what was
    // there before.
    const open = async (row: ListRow) => {
      const condition = { fileId: factorUniqueId, mark: MARKS[flag][keptIn(row)] };
      await openFiles({ condition, isReadonly: readonlyPage });
      retry();
    };
    // The label carries the same file id and mark as the upload, so both point to the same paper.
    const print = (row: ListRow) => {
      const kind = PAPERS[keptIn(row)];
      const paper = { fileId: factorUniqueId, mark: MARKS[flag][keptIn(row)], contractCode: value?.contractCode };
      // Opens nothing without a kind or without `labelled`. Since `paper` is spread after
      // `labelled`, its fields would win over equal names.
      return kind && labelled && openLabel({ kind, ...labelled, ...paper, isRegistered: readonlyPage });
    };
    // The given columns keep their place, with state and actions behind them. The action column is
    // twice as wide where labels are printed, as it then holds two links.
    return [
      ...columns,
      {
        key: 'state',
        title: trStr('状态', 'State'),
        width: 140,
        // Goes by the files found, not by anything stored in the row, so it changes as soon as the
        // look-up is answered anew.
        render: (_, row) =>
          value?.isKept(keptIn(row)) ? (
            <StateMark kind="good">{trStr('已上传', 'Uploaded')}</StateMark>
          ) : (
            <StateMark kind="waiting">{trStr('未上传', 'Missing')}</StateMark>
          ),
      },
      actionsColumn(labelled ? 200 : 100, (row) => [
        { text: readonlyPage ? trStr('查看', 'View') : trStr('上传', 'Upload'), onClick: () => open(row) },
        ...(labelled ? [{ text: trStr('打印二维码', 'Print the label'), onClick: () => print(row) }] : []),
      ]),
    ];
  };

/**
 * The dialog has no footer and does not close on a click beside it; it ends through `onCancel`,
 * which also settles the promise.
 */
export const openContractFiles = (props: Props): Promise<void> =>
  openDialog<void>((close) => (
    <Dialog
      open
      size="form"
      title={trStr('查看', 'Files')}
      footer={null}
      mask={{ closable: false }}
      onCancel={() => close()}
    >
      <DrawdownContractFiles {...props} />
    </Dialog>
  ));
