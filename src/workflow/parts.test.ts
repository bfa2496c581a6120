/*
 * Checks how `withParts` fills gaps in a list answer and in a single record; `as never` lets the
 * incomplete samples past the type of the parameter.
 */
import { expect, test } from 'vitest';
import { withParts } from './parts';

test('what the engine leaves out of a record, or sends as null, is empty; rows that never came stay missing', () => {
  const item = {
    id: '1',
    parameters: null,
    processInstanceEntity: { attributes: { custName: '安和' }, creator: null },
  };
  const process = { attributes: { custName: '安和' }, parameters: {}, creator: {} };
  expect(withParts('getQueryDataList', { dataArray: [item], count: 1 } as never)).toEqual({
    dataArray: [{ id: '1', parameters: {}, processInstanceEntity: process }],
    count: 1,
  });
  // The result does have a `dataArray` key holding undefined, which `toEqual` treats like an
  // absent one.
  expect(withParts('getQueryDataList', { count: 3 } as never)).toEqual({ count: 3 });
  expect(withParts('initWorkSpace', { associatedUnitEntitys: null } as never)).toMatchObject({
    associatedUnitEntitys: [],
    activityDefinitionEntity: { attributes: {} },
  });
});
