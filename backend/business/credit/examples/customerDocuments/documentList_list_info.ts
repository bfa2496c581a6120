/*
 * Gives each application its own copy of the configured document list, with the customer's names
 * and number added.
 */
import { written } from '@backend/story/records';
import { examples as configured } from './documentList_list';
import { applications } from './parts/applications';

/**
 * With nothing configured, the copies carry no rows.
 */
const [{ content } = { content: { formData: {} } }] = configured;

export const examples = applications.map(({ customer, applyId, list, on }) => {
  // The marker DocumentList belongs to the configuration and is left out of the copies.
  const { DocumentList, ...rows } = content.formData as Record<string, unknown>;
  const fields = { ...rows, custId: customer.id, applyId, custName: customer.name, custEnglishName: customer.english };
  return written(list, fields, { by: 'zhangwei', on, schemaUniqueCode: 'DocumentListShow' });
});
