/** The files by which finance got the entries of earlier months. */
import { released } from '@backend/story/records';
import { groupBy } from 'lodash-es';
import type { Entry } from '@/business/accounting/records';
import { examples as entriesOn } from './voucher_entity';

export const examples = (today: Date) => {
  // Without this filter, entries that are in no batch would be grouped under the key 'undefined'
  // and get a file too.
  const sent = entriesOn(today)
    .map(({ content }) => content.formData as unknown as Entry)
    .filter(({ versionId }) => versionId);
  return Object.entries(groupBy(sent, 'versionId')).map(([versionId, entries]) => {
    // Drops as many characters as 'batch' has: batch3 gives voucher_3.txt, while the record is
    // called filebatch3.
    const name = `voucher_${versionId.slice('batch'.length)}.txt`;
    return released(`file${versionId}`, { name, versionId, count: entries.length }, { by: 'wangqiang' });
  });
};
