/*
 * Gives each customer two contacts, one with role 3 for its business and one with role 2 for
 * collection. Names, telephone numbers and mail addresses all follow from the customer number.
 */
import { childrenOf } from './parts/children';

const PEOPLE = [
  ['刘洋', '钟晴'],
  ['何佳', '温浩'],
  ['王芳', '向阳'],
  ['苏敏', '卢斌'],
  ['孟强', '谭丽'],
  ['叶青', '贺军'],
  ['常宁', '段飞'],
  ['陶然', '侯杰'],
  ['石磊', '龙梅'],
  ['许文彬', '万芸'],
  ['郑凯', '尹峰'],
] as const;

/** Who handles the customer's business, and whom collectors call. */
export const examples = childrenOf('contact', 'customerContactInfo', ({ number, address }) => {
  // ZL001002 gives place 2 and so the second pair; places beyond the eleventh get empty names.
  const place = Number(number.slice(-2));
  const [handler, collection] = PEOPLE[place - 1] ?? ['', ''];
  const person = (contact: string, contactRole: string, line: number) => ({
    contact,
    contactRole,
    cellNum: `1370000${String(place).padStart(2, '0')}0${line}`,
    mailAdd: address,
    emailAdd: `contact${number.slice(-4)}-${line}@example.com`,
  });
  return [person(handler, '3', 1), person(collection, '2', 2)];
});
