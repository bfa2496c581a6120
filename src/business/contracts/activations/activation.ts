/** A payout under a contract, with what one wants to know beside it. */
import { type FormValues, strict } from '@/core/documents';
import { listIn } from '@/core/values';
import { PURCHASE } from '../subcontracts/kinds';

const SERVICE = { serviceName: 'contract' };

/** Undefined when there is no such payout. */
export async function readActivation(activationUniqueId: string): Promise<FormValues | undefined> {
  // The payout has to be read first, since its form data holds the contract and customer ids for
  // the two reads that follow.
  const place = { ...SERVICE, collectionName: 'contract_loan_info_res' };
  const found = await strict.getDocumentById({ ...place, id: activationUniqueId });
  if (!found) return undefined;
  const { formData } = found.content;
  // Neither of these reads needs the other, so they run together; if one of them rejects, the
  // whole look-up rejects.
  const [below, customer] = await Promise.all([
    strict.getDocuments({
      ...SERVICE,
      collectionName: 'contract_accessory_info_res',
      condition: { mainContractUniqueId: formData.contractId },
    }),
    strict.getDocumentById({
      serviceName: 'customer',
      collectionName: 'customer_basic_info_res',
      id: String(formData.custId),
    }),
  ]);
  // Purchases and guarantees lie in the same collection, and only this code tells them apart. One
  // purchase is enough to set `isForPurchases`, and `guaranteeList` takes the rest.
  const isPurchase = ({ schemaUniqueCode }: { schemaUniqueCode?: string }) => schemaUniqueCode === PURCHASE;
  const rating = customer?.content.formData.interiorRating;
  // The payout's own fields come first, so the values added below win over fields of the same
  // name. Without a customer document, the name, licence number and ratings are undefined.
  return {
    ...formData,
    custEnglishName: customer?.content.formData.custEnglishName,
    identificationNo: customer?.content.formData.licenseNum,
    paymentList: listIn(formData.payeeInfo),
    isForPurchases: below.some(isPurchase),
    guaranteeList: below.filter((one) => !isPurchase(one)).map(({ id, content }) => ({ id, ...content.formData })),
    textRating: rating,
    numRating: rating,
  };
}
