/** The contracts that a kind of deal needs. */
import { type Title, text } from '@backend/server/texts';

/**
 * Needed templates come first and displayOrder counts on through both lists: in templatepackage1,
 * contracttemplate1 and contracttemplate4 get 1 and 2 with notNull true, contracttemplate5 gets 3
 * with notNull false.
 */
const set = (id: string, name: Title, needed: readonly string[], possible: readonly string[] = []) => ({
  id,
  content: {
    formData: {
      name: text(name),
      templateConfigs: [...needed, ...possible].map((templateId, at) => ({
        templateId,
        displayOrder: at + 1,
        notNull: needed.includes(templateId),
      })),
    },
  },
});

export const examples = [
  set(
    'templatepackage1',
    ['直接租赁', 'Direct leases'],
    ['contracttemplate1', 'contracttemplate4'],
    ['contracttemplate5'],
  ),
  set('templatepackage2', ['售后回租', 'Leasebacks'], ['contracttemplate2']),
];
