/*
 * Turns the labels of the story into documents in force. `more` is spread after `businessType` and
 * can replace it, but not the rates that follow.
 */
import { effective, labels } from '@backend/story/prices';
import { written } from '@backend/story/records';

export const examples = labels.map(({ id, name, segment, more, rate, returnOnEquity }) =>
  written(
    id,
    {
      labelName: name,
      segment,
      businessType: '2',
      ...more,
      standardAIR: rate,
      standardXIRR: effective(rate),
      standardROE: returnOnEquity,
      state: '1',
      _isValidate: true,
    },
    { by: 'admin', on: -600, schemaUniqueCode: 'priceLabelDetails' },
  ),
);
