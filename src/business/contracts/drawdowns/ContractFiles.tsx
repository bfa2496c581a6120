/** The agreement and the notice of a drawdown, as they were signed. */
import { Button } from 'antd';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import { InnerTable } from '@/components/table/InnerTable';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { getFilesOfEach } from '@/files/service';
import { openFiles } from '../signing/openFiles';

interface Kept {
  name: readonly [chinese: string, english: string];
  mark: string;
}

/** "DGHT": of the drawdown itself; "GZHT": of those who buy. */
const SETS = {
  DGHT: [
    { name: ['协议', 'Agreement'], mark: 'agreement' },
    { name: ['通知', 'Notice'], mark: 'notice' },
  ],
  GZHT: [
    { name: ['协议', 'Agreement'], mark: 'GZagreement' },
    { name: ['通知', 'Notice'], mark: 'GZnotice' },
  ],
} satisfies Record<string, readonly Kept[]>;

interface Props {
  factorUniqueId: string;
  flag: keyof typeof SETS;
  readonlyPage: boolean;
}

function DrawdownContractFiles({ factorUniqueId, flag, readonlyPage }: Props) {
  const kept: readonly Kept[] = SETS[flag];
  const { value, ...files } = useLookUp(factorUniqueId, () =>
    getFilesOfEach(kept.map(({ mark }) => ({ fileId: factorUniqueId, mark }))),
  );
  if (!value) return <Unanswered {...files} />;
  return (
    <InnerTable<Kept>
      rowKey="mark"
      dataSource={[...kept]}
      columns={[
        { title: trStr('合同文件', 'Document'), render: (_, { name }) => trStr(...name) },
        {
          title: trStr('状态', 'State'),
          width: 140,
          render: (_, __, at) =>
            value[at]?.length ? (
              <StateMark kind="good">{trStr('已上传', 'Uploaded')}</StateMark>
            ) : (
              <StateMark kind="waiting">{trStr('未上传', 'Missing')}</StateMark>
            ),
        },
        {
          title: trStr('操作', 'Operations'),
          width: 120,
          render: (_, { mark }) => (
            <Button
              type="link"
              size="small"
              onClick={async () => {
                await openFiles({ condition: { fileId: factorUniqueId, mark }, isReadonly: readonlyPage });
                files.retry();
              }}
            >
              {readonlyPage ? trStr('查看', 'View') : trStr('上传', 'Upload')}
            </Button>
          ),
        },
      ]}
    />
  );
}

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
