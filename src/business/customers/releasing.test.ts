/*
 * Plays releases through against the test server and checks what others then see: the released
 * header, the released lists and the number of versions. Small helpers store drafts or read back
 * one of these three. Within a test the steps build on each other, since whether a customer was
 * released before decides what the next call sends.
 */
import { expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { writeInSteps } from '@/core/steps';
import { startServer } from '@/testing';
import { stepsToChange } from './changing';
import { updateCollection } from './problemMark';
import { COMPANY, type Company, PERSON } from './records';
import { releaseChildren, releaseCompany, releasePerson, releaseStored } from './releasing';

const server = startServer({ user: 'zhangwei' });

/**
 * Undefined until the first release; a stored edit doesn't show here.
 */
const released = async (id: string) =>
  (await strict.getReleasedDocumentByUniqueId({ ...COMPANY, id }))?.content.formData;
/**
 * The collection name decides which state is read: the tests pass names ending in `_res` to see
 * the released rows.
 */
const belonging = (collectionName: string, customerId: string) =>
  strict.getDocuments({ collectionName, serviceName: 'customer', condition: { customerId } });
/**
 * Tests compare the length of this list to learn whether a step wrote a version.
 */
const versions = async (uniqueId: string) =>
  strict.getDocuments({ ...COMPANY, collectionName: 'customer_basic_info_version', condition: { uniqueId } });

/**
 * Only stores the company, with the signed-in user as its `primaryMG`; nothing is released yet.
 */
async function companyNamed(custName: string): Promise<string> {
  const content = { formData: { custName, primaryMG: 'user-zhangwei', custRole: ['0'] } };
  const schema = { uniqueCode: 'custBasicInfo', content: COMPANY };
  return (await strict.createDocument({ schema, content, serviceName: 'customer' })).id;
}
const edit = (id: string, formData: Company) =>
  strict.updateDocument({ id, schema: { content: COMPANY }, content: { formData }, serviceName: 'customer' });
/**
 * Stores a contact as a draft; it reaches `customer_contact_info_res` only through a release.
 */
const contactOf = (customerId: string, contact: string) =>
  strict.createDocument({
    schema: { uniqueCode: 'customerContactInfo', content: { collectionName: 'customer_contact_info' } },
    content: { formData: { customerId, contact, contactRole: '3', cellNum: '1' } },
    serviceName: 'customer',
  });

test('the first release takes everything along; later, contacts go out alone and open edits of the header stay', async () => {
  const id = await companyNamed('甲');
  await contactOf(id, '周桥');
  // The company has never been released, so `releaseChildren` returns without sending anything and
  // the contact waits for the header.
  await releaseChildren(id, ['customerContactInfo']);
  expect(await belonging('customer_contact_info_res', id)).toEqual([]);

  // Two people press at the same moment.
  await Promise.all([releaseCompany(id), releaseCompany(id)]);
  expect(await released(id)).toMatchObject({ custName: '甲' });
  // Two releases at once must not double the contact.
  expect(await belonging('customer_contact_info_res', id)).toHaveLength(1);
  // Both calls make sure of a collection record, so a second one would turn up in `other`.
  const [record, other] = await belonging('customer_collection_info_res', id);
  expect(other).toBeUndefined();
  expect(record?.content.formData).toMatchObject({ problemObligor: '0', quorlenPaymentNoticeContract: '周桥' });

  // Stored but not released: the name 乙 has to stay hidden until `releaseCompany` runs again at
  // the end.
  await edit(id, { custName: '乙', primaryMG: 'user-zhangwei' });
  await contactOf(id, '李');
  await releaseChildren(id, ['customerContactInfo']);
  expect(await belonging('customer_contact_info_res', id)).toHaveLength(2);
  expect(await released(id)).toMatchObject({ custName: '甲' });
  // The version of the contacts shows the header as others see it.
  expect((await versions(id)).map(({ commitId }) => commitId)).toEqual([`${id}_1`, `${id}_1`, `${id}_1`]);

  // The change of this one field reaches the released state at once, without taking the waiting
  // name along.
  await writeInSteps(stepsToChange(COMPANY, id, { introducerState: '1' }));
  expect(await released(id)).toMatchObject({ custName: '甲', introducerState: '1' });
  // Still three: one for each of the two presses and one for the later contact. The change of a
  // single field added none.
  expect(await versions(id)).toHaveLength(3);
  // Now the header goes out as stored, with the new name and the field that was changed in
  // between.
  await releaseCompany(id);
  expect(await released(id)).toMatchObject({ custName: '乙', introducerState: '1' });
});

test('the mark of problem obligors follows the newest rating and makes a version only when it changes', async () => {
  const id = 'cust1005';
  // This customer comes with the test data, so versions are counted against what is there at the
  // start.
  const before = await versions(id);
  // Without a new grade the mark stays as it is, and no version may be written.
  await updateCollection(id);
  expect(await versions(id)).toHaveLength(before.length);
  // The release fails after the new grade was handed in, and the caller has to hear of it.
  await server.backend.fail({ path: 'release/version', status: 500 });
  await expect(updateCollection(id, '6')).rejects.toThrow();
  await server.backend.fail();
  // The same grade again must still write the version that is owed: a failed try may not count as
  // done. One more than `before` shows that it was written exactly once.
  await updateCollection(id, '6');
  const [record] = await belonging('customer_collection_info_res', id);
  expect(record?.content.formData).toMatchObject({ problemObligor: '0', problemObligorDate: null });
  expect(await versions(id)).toHaveLength(before.length + 1);
});

test('a stored change that did not go out is released when the user tries again', async () => {
  // Answers the question at once by calling `onOk`, as a user does who tries again.
  const confirm = vi.fn(({ onOk }: { onOk: () => void }) => onOk());
  installNotices({ modal: { confirm } } as unknown as Notices);
  await contactOf('cust1001', '乔');
  // Fails a single time, so the second try gets through.
  await server.backend.fail({ path: 'release/version', status: 500, times: 1 });
  await releaseStored('cust1001', 'customerContactInfo');
  // One question means one failed try; a second failure would have asked again.
  expect(confirm).toHaveBeenCalledOnce();
  const released = await belonging('customer_contact_info_res', 'cust1001');
  // The customer may have other released contacts, so the test looks at the last one.
  expect(released.at(-1)?.content.formData).toMatchObject({ contact: '乔' });
});

test('only who looks after a customer changes it, and nobody its grade', async () => {
  // Starts from the released values and changes the name alone, so the refusal below can only come
  // from the grade.
  const company = { ...(await released('cust1003')), custName: '丙' };
  await expect(edit('cust1003', company)).resolves.toBeTruthy();
  await expect(edit('cust1003', { ...company, interiorRating: '1' } as Company)).rejects.toThrow();
  // The grade is refused on this way too, not just in a plain update.
  const change = writeInSteps(stepsToChange(COMPANY, 'cust1003', { interiorRating: '1' }));
  await expect(change).rejects.toThrow();
  // Somebody else signs in, and now even a change of name is refused.
  await server.signIn('chenjing');
  await expect(edit('cust1001', { custName: '丁' })).rejects.toThrow();
});

test('what belongs to a person goes out with its first release, and at once later', async () => {
  const schema = { uniqueCode: 'personBasicInfo', content: PERSON };
  const { id } = await strict.createDocument({
    schema,
    content: { formData: { custName: '甲' } },
    serviceName: 'customer',
  });
  const assets = { uniqueCode: 'personAssetsInfo', content: { collectionName: 'customer_assets_info' } };
  const add = () =>
    strict.createDocument({ schema: assets, content: { formData: { customerId: id } }, serviceName: 'customer' });
  // Hides the outer helper of the same name: here it counts the released assets of this person.
  const released = async () => (await belonging('customer_assets_info_res', id)).length;
  await add();
  // `PERSON` has to be passed, as `releaseChildren` looks among companies by default. The person
  // isn't released yet, so nothing goes out.
  await releaseChildren(id, ['personAssetsInfo'], PERSON);
  expect(await released()).toBe(0);
  await releasePerson(id);
  expect(await released()).toBe(1);
  await add();
  // After the first release the same call sends the new asset at once, without `releasePerson`.
  await releaseChildren(id, ['personAssetsInfo'], PERSON);
  expect(await released()).toBe(2);
});
