/*
 * Checks which top-level entries a list depends on when rules stand in its rows or in its list
 * settings.
 */
import { expect, test } from 'vitest';
import { ANY } from '../FormModel';
import { dependenciesOf } from './dependencies';

// In a row's rule `formData` is the row, so the first case finds nothing; in `noAddButtonAdv` it
// is the document, hence `kind`.
test.each([
  ['props.formData.kind === "1" && hasAll(props.formData)', {}, []],
  ['props.rootFormData.kind === "1"', {}, ['kind']],
  ['hasAll(props.rootFormData)', {}, [ANY]],
  ['', { noAddButtonAdv: 'context.formData.kind === "1"' }, ['kind']],
])(
  'a list whose rows show a field if "%s", with the settings %j, is drawn from %j',
  (showExpression, listSchema, names) => {
    const amount = { uiSchema: { uiWidget: { widgetName: 'InputWidget', uiConfig: { showExpression } } } };
    const rows = { type: 'array' as const, items: { properties: { amount }, listSchema } };
    expect(dependenciesOf(rows, { properties: { kind: {}, rows } })).toEqual(names);
  },
);
