/*
 * Uploads a workbook to the import address and turns what comes back into one message. The
 * caller's onImported runs only after the server reports success, so a refused or broken upload
 * doesn't make it read its list again.
 */
import { ImportOutlined } from '@ant-design/icons';
import { Button, type UploadProps } from 'antd';
import { useState } from 'react';
import { KindUpload } from '@/components/KindUpload';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import { getDefaultProps } from '@/core/request';
import { settings } from '@/core/settings';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { Answer } from '../verificationService';

const ACTION = '/api/rent/verificationManage/importTransactionFlow';
const REFUSED = 50001;

/** Takes the bank's statement as a workbook. */
export function StatementUpload({ onImported }: { onImported: () => unknown }) {
  const isPhone = usePhone();
  const [isRunning, setRunning] = useState(false);
  // The import's own result is nested in data, beneath the outer answer. The outer refusal is
  // tested first, whatever the upload's status, as its message says more than the general one. A
  // finished upload counts as imported only if the inner code is 200.
  const onChange: UploadProps<Answer & { data?: Answer }>['onChange'] = ({ file: { status, name, response } }) => {
    setRunning(status === 'uploading');
    // Nothing is final yet, or the file was taken away: no message is due.
    if (status === 'uploading' || status === 'removed') return;
    const { code, message: said } = response?.data ?? {};
    if (response?.code === REFUSED) message.error(ownWords(response.message));
    else if (status === 'done' && code === 200) {
      message.success(ownWords(said));
      void onImported();
    } else if (status === 'error') message.error(trStr(`${name} 导入失败`, `${name} was not imported`));
    else message.error(ownWords(said) ?? trStr(`${name} 导入失败`, `${name} was not imported`));
  };
  return (
    <KindUpload
      {...getDefaultProps({ stays: true })}
      name="file"
      action={`${settings.nginxAddress}${ACTION}`}
      accept=".xls,.xlsx"
      showUploadList={false}
      onChange={onChange}
    >
      <Button icon={isPhone && <ImportOutlined />} loading={isRunning}>
        {trStr('导入', 'Import')}
      </Button>
    </KindUpload>
  );
}
