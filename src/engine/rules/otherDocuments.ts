/** Short forms in which rules ask for other documents, and change some fields of one. */
import { type FormValues, formFields, where } from '@/core/documents';

interface Place {
  serviceName: string;
  collectionName: string;
}

/** A query that the server keeps under a code, with the values for its places. */
export const storedQuery = (place: Place, configCode: string, values: FormValues = {}) => ({
  ...place,
  configCode,
  bodyObject: { kvMap: Object.fromEntries(Object.entries(values).map(([name, value]) => [`$$:${name}`, value])) },
});

/** The fields of one document; what others write into it meanwhile stays. */
export const fieldsOf = (place: Place, uniqueId: string, values: FormValues) => ({
  ...place,
  searchFactors: where({ uniqueId }),
  fieldFactors: formFields(values),
});
