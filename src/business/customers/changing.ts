/** Changes single fields of a customer from outside of its page. */
import { mapValues } from 'lodash-es';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import type { Step } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { notTheirs } from './companyRules';
import { COMPANY, type CustomerId, displayName } from './records';
import { type Place, releaseHeader } from './releasing';

/**
 * The values go into the released copy and into the working one, and nothing else goes out: what somebody is editing in the
 * record just now stays unreleased. A record without open edits gets a new version. The steps are for `writeInSteps`. The
 * working copy changes last, since it says what is still to do when a change is tried again.
 */
export function stepsToChange(place: Place, id: CustomerId, values: object): Step[] {
  let isOpen = false;
  const written = mapValues(values as FormValues, (value) => value ?? null);
  const change =
    (collectionName: string): Step['write'] =>
    (how) =>
      strict.updateFields(fieldsOf({ ...place, collectionName }, id, written), how);
  const { collectionName } = place;
  return [
    {
      name: trStr('已发布的客户信息', 'released customer'),
      async check() {
        const header = await strict.getDocumentByUniqueId<BusinessDocument>({ ...place, id });
        isOpen = header?.status !== 'RELEASE';
        if (!header) return trStr('客户不存在', 'There is no such customer');
        const { formData } = header.content;
        const strange = collectionName === COMPANY.collectionName && (await notTheirs(formData));
        return strange ? `${displayName(formData)}: ${strange}` : undefined;
      },
      write: change(`${collectionName}_res`),
    },
    { name: trStr('客户信息', 'customer'), write: change(collectionName) },
    {
      name: trStr('客户版本', 'version of the customer'),
      write: async (how) => {
        if (!isOpen) await releaseHeader(place, id, how);
      },
    },
  ];
}
