/*
 * Gives each application of the hospital its own list of documents, begun as a copy of the
 * configured one.
 */
import { written } from '../../story/records';
import { examples as configured } from './documentList_list';
import { applications, hospital } from './parts/applications';

const [{ content } = { content: { formData: {} } }] = configured;

export const examples = applications.map(({ applyId, list, on }) => {
  // Takes the DocumentList field out and keeps the groups of rows. The copy is shallow, so the
  // lists share their row arrays.
  const { DocumentList, ...rows } = content.formData as Record<string, unknown>;
  const fields = { ...rows, custId: hospital.id, applyId, custName: hospital.name, custEnglishName: hospital.english };
  return written(list, fields, { by: 'zhangwei', on, schemaUniqueCode: 'DocumentListShow' });
});
