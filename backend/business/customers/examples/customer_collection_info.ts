/*
 * Derives one collection record for each customer from its first rating and its first contact. The
 * contacts are read from their own examples, so a change there also changes who gets the payment
 * notices here.
 */
import { day } from '@backend/story/records';
import { examples as contacts } from './customer_contact_info';
import { childrenOf } from './parts/children';

const PROBLEMS = ['20', '21', '22'];

/** One for each customer, with the newest rating and whoever gets the payment notices. */
export const examples = childrenOf('collection', 'collectionInformation', ({ id, ratings }) => {
  // A customer without ratings gets an empty grade, which is no problem grade, so no date is set.
  const [grade = '', age = 0] = ratings[0] ?? [];
  const isProblem = PROBLEMS.includes(grade);
  // Takes the first match, which relies on the handler being listed before the contact for
  // collection.
  const handler = contacts.find(({ content: { formData } }) => formData.customerId === id);
  const { contact, cellNum, emailAdd, mailAdd } = handler?.content.formData ?? {};
  return [
    {
      fraud: '2',
      fraudPattern: '0',
      'IA/GA': '1',
      workoutFlag: '0',
      paymentNotice: '0',
      problemObligor: isProblem ? '1' : '0',
      ...(isProblem && { problemObligorDate: day(-age) }),
      ratingResult: grade,
      quorlenPaymentNoticeContract: contact,
      quorlenPaymentNoticePhoneNum: cellNum,
      quorlenPaymentNoticeEmail: emailAdd,
      paymentNoticeAdress: mailAdd,
      contactInfoId: handler?.id,
    },
  ];
});
