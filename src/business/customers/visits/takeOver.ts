/** Visits to a prospect go over to the customer that it becomes. */
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { ask } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

interface NewCustomer {
  id: string;
  uniqueId: string;
  commitId?: string;
}

interface Visit extends FormValues {
  /** The visit to the prospect from which this one was copied. */
  businessVisitId?: string;
}

const PROSPECTS = { collectionName: 'customer_businessVisit_info', serviceName: 'customer' };
const CUSTOMERS = { collectionName: 'customer_visitRecord_info', serviceName: 'customer' };
const SCHEMA = { uniqueCode: 'visitRecordInfo', content: { collectionName: CUSTOMERS.collectionName } };

/** Copies the visits in their order. One that breaks off says so, and can be gone on with. */
export async function takeOverVisits(customer: NewCustomer, prospectId: string): Promise<void> {
  let isDone = false;
  while (!isDone) {
    try {
      await copyMissing(customer, prospectId);
      isDone = true;
    } catch (error) {
      const goesOn = await ask({
        title: trStr('拜访记录未全部转入客户', 'Not all visits have been taken over'),
        content: error instanceof Error ? error.message : undefined,
        okText: trStr('继续转入', 'Go on'),
        cancelText: trStr('暂不处理', 'Leave it'),
      });
      if (!goesOn) return;
    }
  }
}

/** Offers what an earlier take-over has left behind; true when that was taken over now. */
export async function offerLeftVisits(customer: NewCustomer, prospectId: string): Promise<boolean> {
  const { length } = await leftVisits(customer, prospectId);
  const isWanted =
    length > 0 &&
    (await ask({
      title: trStr('拜访记录未全部转入客户', 'Not all visits have been taken over'),
      content: trStr(`还有${length}条商机客户的拜访记录。`, `${length} visits still stand with the prospect.`),
      okText: trStr('继续转入', 'Go on'),
      cancelText: trStr('暂不处理', 'Leave it'),
    }));
  if (isWanted) await takeOverVisits(customer, prospectId);
  return isWanted;
}

async function leftVisits({ uniqueId }: NewCustomer, prospectId: string): Promise<BusinessDocument<Visit>[]> {
  const [visits, copies] = await Promise.all([
    strict.getDocuments<BusinessDocument<Visit>>({ ...PROSPECTS, condition: { customerUniqueId: prospectId } }),
    strict.getDocuments<BusinessDocument<Visit>>({ ...CUSTOMERS, condition: { customerUniqueId: uniqueId } }),
  ]);
  const copied = new Set(copies.map(({ content }) => content.formData.businessVisitId));
  return visits.filter((one) => !copied.has(one.uniqueId));
}

async function copyMissing(customer: NewCustomer, prospectId: string): Promise<void> {
  const { id, uniqueId, commitId } = customer;
  for (const visit of await leftVisits(customer, prospectId)) {
    const formData = {
      ...visit.content.formData,
      customerUniqueId: uniqueId,
      customerId: id,
      customerCommitId: commitId,
      businessVisitId: visit.uniqueId,
    };
    await strict.createDocument({ schema: SCHEMA, serviceName: 'customer', content: { formData } });
  }
}
