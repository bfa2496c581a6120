/*
 * Asks for the files of the letters in a process. It reads the process's applications, gathers the
 * ticked recipients of all of them and gives each a section with an attachment list. The step's
 * check goes through the same recipients with the same file condition, so what it looks for is
 * what the lists show.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { AttachmentList } from '@/files/attachments/AttachmentList';
import { isUpload } from '@/files/service';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { customerIn, papersIn } from '../../pages/CustomerPapers';
import { LETTER_FILES, LETTERS, type LetterApplication, type Recipient } from '../records';

/** The letters that go out, each handed in for whoever gets it. */
export default function LetterFilesPage(place: UnitPlace) {
  const { isReadonly } = useUnit(place);
  const { processInstId: flowID } = place.taskGuideData;
  const letters = useLookUp(flowID, () => papersIn(place, LETTERS));
  if (!letters.value) return <Unanswered {...letters} />;
  // A recipient who is the customer is titled with the customer's name alone. Anyone else has the
  // customer added, so that B, who gets a letter about A, reads B（A）.
  const chosen = letters.value.flatMap((letter) => {
    const { custId, info = [] }: LetterApplication = letter.content.formData;
    return info
      .filter(({ Select }) => Select)
      .map((recipient) => ({
        ...recipient,
        title: recipient.custId2 === custId ? customerIn(letter) : `${recipient.custName2}（${customerIn(letter)}）`,
      }));
  });
  // Files are found by process, recipient and kind; the application is no part of the condition.
  // The list and the check must both use this, or the check would look in another place.
  const filesOf = ({ custId2 }: Recipient) => ({ flowID, receCustId: custId2, mock: LETTER_FILES });
  // Asks for one recipient after another and stops at the first without a file, whose name starts
  // the message. Undefined means that nothing is missing, which is also the answer when nobody is
  // ticked.
  const findMissing = async () => {
    for (const recipient of chosen) {
      if (await isUpload(filesOf(recipient))) continue;
      return `${recipient.custName2}: ${trStr('附件未上传，请上传附件!', 'Please upload the letter!')}`;
    }
    return undefined;
  };
  return (
    <>
      {chosen.map(({ title, ...recipient }) => (
        <Section key={`${recipient.unquied1} ${recipient.custId2}`} title={title}>
          <AttachmentList condition={filesOf(recipient)} isReadonly={isReadonly} />
        </Section>
      ))}
      <CompleteStep place={place} check={findMissing} />
    </>
  );
}
