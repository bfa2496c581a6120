/**
 * What the collection department keeps of each customer. It hangs on the customer's own document and is released as a
 * part of it.
 */
import { businessDate } from '@/core/clock';
import { type Manner, strictInPlace as strict } from '@/core/documents';

const RECORDS = { serviceName: 'customer', collectionName: 'customer_collection_info' };
const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info' };

const PROBLEM_RATINGS = ['20', '21', '22'];

/** Keeps the mark of problem obligors in step with the customer's rating. */
export async function updateCollection(customerId: string, ratingResult: string, how?: Manner): Promise<void> {
  const isProblem = PROBLEM_RATINGS.includes(ratingResult);
  const problemObligor = isProblem ? '1' : '0';
  const problemObligorDate = isProblem ? businessDate() : undefined;
  const isOfCustomer = { conditionKey: 'content.formData.customerUniqueId', conditionValue: customerId };
  const records = await strict.getDocumentsByCondition({ payLoad: { ...RECORDS, searchFactors: [isOfCustomer] } });

  if (records.length) {
    const fieldFactors = Object.entries({ problemObligor, problemObligorDate }).map(([name, fieldValue]) => ({
      fieldName: `content.formData.${name}`,
      fieldValue,
      fieldType: 'String' as const,
    }));
    await strict.updateFields({ ...RECORDS, searchFactors: [isOfCustomer], fieldFactors }, how);
  } else if (ratingResult) {
    const customer = { customerId, customerUniqueId: customerId, ratingResult };
    const formData = { ...NEW_RECORD, problemObligor, problemObligorDate, ...customer };
    await strict.createDocuments({ ...RECORDS, documents: [{ content: { formData } }] }, how);
  }
  // Releasing the part takes the mark into the released record.
  const subObjs = [{ subSchemaCode: 'collectionInformation', relatedFieldName: 'content.formData.customerId' }];
  await strict.releaseWithVersionTable(
    { ...CUSTOMERS, id: customerId, schemaUniqueCode: 'custBasicInfo', subObjs },
    how,
  );
}

const NEW_RECORD = {
  fraud: '2',
  fraudPattern: '0',
  'IA/GA': '1',
  workoutFlag: '0',
  paymentNotice: '0',
  collectionCode: '',
  _isValidate: true,
};
