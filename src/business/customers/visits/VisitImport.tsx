/*
 * Sends a filled-in workbook of visits to the server for one customer, and builds the empty sheet
 * for it. The component doesn't read the rows: the server judges them, and `onChange` turns its
 * answer into a notice. The sheet takes its headings from the template of visit records, so they
 * follow the fields of that schema.
 */
import { Button, type UploadFile } from 'antd';
import { useState } from 'react';
import { demandTemplate } from '@/admin/templates';
import { fieldsInOrder } from '@/admin/templates/fields';
import { KindUpload } from '@/components/KindUpload';
import { message } from '@/core/notices';
import { getDefaultProps } from '@/core/request';
import { settings } from '@/core/settings';
import { trField, trStr } from '@/core/utilsI18n';
import { BusyButton } from '@/engine/BusyButton';

const SUCCESS = 200;
/**
 * Comes in the body of an upload that counts as `done`, so `onChange` has to look at the code too.
 */
const REFUSED = 50001;

interface Reply {
  code?: number;
  message?: string;
}

interface Props {
  customerId: () => string | undefined;
  onImported: () => void;
}

/** Takes visits over from a workbook: all of them, or none. */
export function VisitImport({ customerId, onImported }: Props) {
  const [isRunning, setRunning] = useState(false);
  const onChange = ({ file: { status, name, response } }: { file: UploadFile<Reply> }) => {
    setRunning(status === 'uploading');
    // Asked first, as the last branch would also catch this code and hide the server's reason
    // behind the general text. A `done` without a body counts as imported.
    if (status === 'done' && response?.code === REFUSED) message.error(response.message);
    else if (status === 'done' && (!response || response.code === SUCCESS)) {
      message.success(response ? trStr('操作成功', 'Imported') : trStr(`${name} 导入成功`, `${name} was imported`));
      onImported();
    } else if (status === 'done' || status === 'error') {
      message.error(trStr(`${name} 导入失败`, `${name} could not be imported`));
    }
  };
  return (
    <KindUpload
      {...getDefaultProps({ stays: true })}
      action={`${settings.nginxAddress}/api/customer/visitRecords/import`}
      data={() => ({ customerId: customerId() })}
      accept=".xlsx"
      showUploadList={false}
      onChange={onChange}
    >
      <Button loading={isRunning}>{trStr('导入', 'Import')}</Button>
    </KindUpload>
  );
}

/** An empty sheet with the headings that the import reads. */
export const VisitSheetButton = () => (
  <BusyButton onClick={saveEmptySheet}>{trStr('下载导入模板', 'Sheet to fill in')}</BusyButton>
);

async function saveEmptySheet(): Promise<void> {
  const template = await demandTemplate('visitRecordInfo', 'customer');
  const { newWorkbook, saveWorkbook } = await import('@/files/workbook');
  const workbook = await newWorkbook();
  const title = trStr('拜访记录', 'Visits');
  const headings = fieldsInOrder(template.content.schema).map(([name, field]) =>
    trField(field.description ?? name, field),
  );
  const sheet = workbook.addWorksheet(title);
  sheet.addRow(headings);
  // Comes after `addRow`, since it goes over the columns that the sheet has by then.
  for (const column of sheet.columns) column.width = 20;
  await saveWorkbook(workbook, title);
}
