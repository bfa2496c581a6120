/*
 * Shows one application form for each customer of the process by way of CustomerPapers, and adds
 * two hooks to it. One narrows the recipients when the form is loaded, the other refuses a form
 * without a ticked recipient or with a ticked one who has no address.
 */
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { CustomerPapers } from '../../pages/CustomerPapers';
import { LETTERS, type LetterApplication, unaddressedIn } from '../records';

/** Whoever applies chooses who gets a letter; later steps see only those. */
export default function LettersPage(place: UnitPlace) {
  const { isReadonly } = useUnit(place);
  return (
    <CustomerPapers
      place={place}
      collection={LETTERS}
      code="vorbCsglHjsqApply"
      more={{
        onDataInit: ({ content }) => {
          const letter: LetterApplication = content.formData;
          // Bound to the read-only state because it replaces the list in the loaded document:
          // where ticks can still be changed, the others must stay.
          if (isReadonly) letter.info = letter.info?.filter(({ Select }) => Select);
        },
        validate: (page) => isAddressed(page.getFormData()),
      }}
    />
  );
}

function isAddressed(letter: LetterApplication): boolean {
  // Looked up first, since a ticked recipient without an address needs a message with a name. If
  // nobody is ticked this is undefined, and the general message follows.
  const lacking = unaddressedIn(letter);
  if (!lacking && letter.info?.some(({ Select }) => Select)) return true;
  message.warning(
    lacking
      ? `${lacking.custName2}: ${trStr('请填写寄送地址', 'Please enter the address')}`
      : trStr('请勾选收函人', 'Please tick who gets a letter'),
  );
  return false;
}
