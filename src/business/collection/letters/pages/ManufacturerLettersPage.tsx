/*
 * Lists overdue debts by manufacturer and offers in each row the letter that fits the days
 * overdue, or none. The letter's template and the row's ids go to download, which has the document
 * made for the signed-in user.
 */
import { RowActions } from '@/components/table/RowActions';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { downloadDocument } from '@/files/office/road';
import type { ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

/** From how many days on which letter goes to the manufacturer. */
const LETTERS = [
  { from: 60, templateSign: 'manufacturerSolicitationLetter', text: ['催收律师函', "Lawyer's letter"] },
  { from: 30, templateSign: 'manufacturerCollectionNotice', text: ['催收告知函', 'Notice'] },
] as const;

/** What is late with the lessees of manufacturers, and the letter that tells these. */
export default function ManufacturerLettersPage() {
  return (
    <QueryList
      queryCode="manufacturerCollection"
      code="manufacturerCollection"
      serviceName="manufacturer"
      hideSelection="unused"
      appendColumns={[
        {
          key: 'operation',
          title: trStr('操作', 'operation'),
          width: 120,
          sorter: false,
          render: (_, row) => {
            // The first match wins, so the table must run from the highest limit down. 75 days
            // give the lawyer's letter, 45 and exactly 30 the notice, 29 nothing. A missing or
            // unreadable number becomes NaN, fails both comparisons and gives nothing as well.
            const letter = LETTERS.find(({ from }) => Number(row.overdueDays) >= from);
            if (!letter) return null;
            const [chinese, english] = letter.text;
            const onClick = () => download(row, letter.templateSign);
            return <RowActions actions={[{ text: trStr(chinese, english), onClick }]} />;
          },
        },
      ]}
    />
  );
}

function download({ uniqueId, manufacturerId, term }: ListRow, templateSign: string) {
  // Despite the word, this is the user's id; it is sent under the key name.
  const name = signedInUser().currentUser?.id;
  const asked = { templateSign, flowId: 'manuFlowId', uniqueId, manufacturerId, name, term };
  return downloadDocument({ ...asked, right: false, isList: 'true' });
}
