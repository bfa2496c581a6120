/*
 * Makes a PDF record for each document the hospital must hand in, once for each application. Six
 * rows ask for it (lawfile1 to 3, financialfile1 and 2, otherfile1), so two applications give
 * twelve files.
 */
import { userId, written } from '../../story/records';
import { examples as configured } from './documentList_list';
import { applications, CATEGORY, hospital } from './parts/applications';

interface Row {
  id: string;
  dataName: string;
  /**
   * The categories hold arrays of codes: ['1'] joins to "1" and is required, ['1', '2'] joins to
   * "1,2" and is not.
   */
  [category: string]: unknown;
}

/**
 * Without a configured list this is empty, and no files are made.
 */
const fields = (configured[0]?.content.formData ?? {}) as Record<string, unknown>;
/** "1" alone asks for a document. */
const required = Object.values(fields)
  .filter((group): group is Row[] => Array.isArray(group))
  .flat()
  .filter((row) => (row[CATEGORY] as string[] | undefined)?.join() === '1');

/** What was handed in: a file for each document that is asked for. */
export const examples = applications.flatMap(({ applyId, list, on }) =>
  required.map(({ id: fileId, dataName }) =>
    written(
      `${list}${fileId}`,
      {
        name: `${dataName}.pdf`,
        typeName: 'pdf',
        custId: hospital.id,
        applyId,
        fileId,
        uploaderId: userId('zhangwei'),
        exampleText: `${hospital.name}：${dataName}。`,
      },
      { by: 'zhangwei', on },
    ),
  ),
);
