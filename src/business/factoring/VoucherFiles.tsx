/** What proves the receivables of a drawdown: three documents that every one has, and one that is named here. */
import { Input } from 'antd';
import { useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import { InnerTable } from '@/components/table/InnerTable';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { AttachmentDialog } from '@/files/attachments/AttachmentDialog';
import { getFilesOfEach } from '@/files/service';
import { drawdownOf } from './application';
import { needsVouchers, vouchersOf } from './vouchers';

/**
 * The position in this list is the key to everything else: `places` and `value` are read with the
 * same index, so the order must match that of `vouchersOf`.
 */
const NAMES = [
  ['基础合同', 'Basic contract'],
  ['发票', 'Invoices'],
  ['验收证明', 'Proof of delivery'],
  ['其他', 'Other'],
] as const;
/**
 * The index of the last entry, 3 for four names. A new kind has to go before it, or the naming
 * moves to that kind.
 */
const NAMED = NAMES.length - 1;

interface Props {
  factorUniqueId: string;
  isReadonly: boolean;
}

export function VoucherFiles({ factorUniqueId, isReadonly }: Props) {
  // Places, need and files are loaded in one go, so that the rows are drawn from a single state.
  // `files` keeps the rest of the look-up, including the `retry` that reloads it.
  const { value: found, ...files } = useLookUp(factorUniqueId, async () => {
    const drawdown = await drawdownOf(factorUniqueId);
    const places = vouchersOf(factorUniqueId, drawdown);
    return { places, isNeeded: needsVouchers(drawdown.businessType), value: await getFilesOfEach(places) };
  });
  if (!found) return <Unanswered {...files} />;
  const { places, isNeeded, value } = found;
  // The name isn't stored apart: it is read from the last file of the named document, and is
  // undefined while that has none.
  const named = value[NAMED]?.at(-1)?.content.formData.noteName as string | undefined;
  const open = async (at: number) => {
    const condition = places[at] ?? {};
    // The name belongs to the last document alone: the files of the others don't bear it. On a phone it has none.
    const isAsked = at === NAMED && !isReadonly && !value[at]?.length;
    // Three cases: an empty last document that can be edited asks for a name, one with files
    // reuses the name it has, and the first three documents go without.
    const noteName = isAsked ? await askForName() : at === NAMED ? named : undefined;
    // Cancelling the name dialog gives undefined, and then no upload dialog opens.
    if (isAsked && !noteName) return;
    await openDialog<void>((close) => (
      <AttachmentDialog
        condition={noteName ? { ...condition, noteName } : condition}
        onClose={close}
        isReadOnlyPage={isReadonly}
        alwaysAllowUpload={!isReadonly}
      />
    ));
    // Runs after the dialog has closed, so that the state column and the name show what was
    // uploaded or removed.
    files.retry();
  };
  return (
    <InnerTable
      rowKey="at"
      dataSource={NAMES.map((name, at) => ({ name, at }))}
      columns={[
        {
          title: trStr('凭证', 'Document'),
          render: (_, { name, at }) => (
            <>
              {at === NAMED && named ? named : trStr(name[0], name[1])}
              {at === 0 && isNeeded && <span style={{ color: 'var(--ant-color-text-secondary)' }}> *</span>}
            </>
          ),
        },
        {
          title: trStr('状态', 'State'),
          width: 140,
          // One file is enough for a document to count as uploaded.
          render: (_, { at }) =>
            value[at]?.length ? (
              <StateMark kind="good">{trStr('已上传', 'Uploaded')}</StateMark>
            ) : (
              <StateMark kind="waiting">{trStr('未上传', 'Missing')}</StateMark>
            ),
        },
        {
          title: trStr('操作', 'Operations'),
          width: 120,
          render: (_, { at }) => (
            <BusyButton type="link" size="small" onClick={() => open(at)}>
              {isReadonly ? trStr('查看', 'View') : trStr('上传', 'Upload')}
            </BusyButton>
          ),
        },
      ]}
    />
  );
}

/**
 * Resolves to the trimmed name, or to undefined when the dialog is cancelled.
 */
const askForName = () => openDialog<string>((close) => <NameDialog close={close} />);

function NameDialog({ close }: { close: (name?: string) => void }) {
  const [name, setName] = useState('');
  // Shared by the button and the Enter key. A name of blanks alone keeps the dialog open with a
  // warning.
  const take = () => {
    if (name.trim()) close(name.trim());
    else message.warning(`${trStr('请输入文件名称', 'Please enter the name of the document')}!`);
  };
  return (
    <Dialog
      open
      size="small"
      title={trStr('文件名称', 'Name of the document')}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', onClick: take }]}
      onCancel={() => close()}
    >
      <Input
        aria-label={trStr('文件名称', 'Name of the document')}
        value={name}
        onChange={({ target }) => setName(target.value)}
        onPressEnter={take}
      />
    </Dialog>
  );
}
