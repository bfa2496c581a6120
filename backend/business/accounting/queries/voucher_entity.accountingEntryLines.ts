/*
 * Finds the entry by the number and year that the form passes along, and gives its lines.
 */
import type { StoredQuery } from '@backend/server/contract';
import { linesIn } from '../batches';
import { entriesIn } from '../entries';

/**
 * Parameters are named by their full path in the form.
 */
const OF = 'props.widgetData.rootFormData';

/** The lines of the entry that a form shows. */
export const query: StoredQuery = ({ [`${OF}.documentNo`]: documentNo, [`${OF}.year`]: year }, { internals }) =>
  linesIn(
    entriesIn(internals.store).filter(
      ({ content: { formData } }) => formData.documentNo === documentNo && formData.year === String(year),
    ),
  );
