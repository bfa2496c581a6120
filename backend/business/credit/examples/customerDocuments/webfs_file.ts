/*
 * Writes the files that customers handed in, by matching the configured document list with each
 * customer's category. Applications, documents and categories meet here: the category picks the
 * column of a row, and the mark in it decides whether a file exists.
 */
import { userId, written } from '@backend/story/records';
import { getCustomerDocumentType } from '@/business/customers/documentType';
import { examples as configured } from './documentList_list';
import { applications } from './parts/applications';

interface Row {
  id: string;
  dataName: string;
  [category: string]: unknown;
}

/**
 * Without a configured list there are no rows, and each application gets only its statement.
 */
const fields = (configured[0]?.content.formData ?? {}) as Record<string, unknown>;
/**
 * Drops the marker DocumentList, which is a string, and joins the groups into one list.
 */
const rows = Object.values(fields)
  .filter((group): group is Row[] => Array.isArray(group))
  .flat();

/** What was handed in: a file for each document that is asked for, and the customer's word that all is true. */
export const examples = applications.flatMap(({ customer, applyId, list, on }) => {
  const { businessUnit, property, classify, transport } = customer;
  const category = getCustomerDocumentType({
    businessUnit,
    custProperty: property,
    custClassify: classify,
    transportationSubtype: transport,
  });
  // The list's id in front keeps file ids apart between applications, as in documentlist1lawfile1.
  const file = (id: string, name: string, links: object) =>
    written(
      `${list}${id}`,
      {
        name: `${name}.pdf`,
        typeName: 'pdf',
        custId: customer.id,
        applyId,
        ...links,
        uploaderId: userId('zhangwei'),
        exampleText: `${customer.name}：${name}。`,
      },
      { by: 'zhangwei', on },
    );
  // "1" alone asks for a document.
  const required = rows.filter((row) => (row[category] as string[] | undefined)?.join() === '1');
  // `fileId` links a file to its row; the statement answers no row and is known by its mark.
  // Optional documents, whose marks join to "1,2", get no file.
  return [
    ...required.map(({ id, dataName }) => file(id, dataName, { fileId: id })),
    file('statement', '诚信证明', { mark: 'honestStatement' }),
  ];
});
