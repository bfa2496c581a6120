/** The files of bills: what was issued is kept, and its receiver gets it as it was. */
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { download } from '@/files/service';
import type { ListRow } from '@/lists/contract';

const FILES = { collectionName: 'webfs_file', serviceName: 'credit' } as const;

export async function downloadBill({ ticketNum }: ListRow): Promise<void> {
  const [file] = ticketNum ? await strict.getDocuments({ ...FILES, condition: { ticketNum } }) : [];
  if (file) await download({ id: file.id, filename: `${ticketNum}.pdf` });
  else message.warning(trStr('票据尚无附件', 'There is no file of this bill yet'));
}
