/*
 * Checks who is offered as guarantor and how rows of a workbook become guarantees. The query that
 * guarantorQuery builds is really run against the test server, so the tests cover its parameters
 * together with the stored query's answer. The import runs against the same server, with a notice
 * double that catches its warning.
 */
import { expect, test, vi } from 'vitest';
import { strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import type { QueryListHandle } from '@/lists/contract';
import { startServer } from '@/testing';
import { guarantorQuery, importedGuarantees } from './guarantees';

startServer();

const given = (guaranteeType: string, guarantorId: string, assetsType?: string) => ({
  guaranteeType,
  guarantorId,
  assetsType,
});
/**
 * The company cust1008 appears twice, with a plain guarantee and with a pledge of one kind of
 * assets, so that both comparisons can be tested.
 */
const GIVEN = [given('1', 'cust1008'), given('1', 'person2002'), given('3', 'cust1008', '5')];

/** The names of those who are offered for a row of these values. */
async function offered(row: object, custType: string, guarantees: object[] = GIVEN): Promise<unknown[]> {
  const widgetData = { formData: row, parentFormData: { custId: 'cust1001', guarantees } };
  // Holds just what guarantorQuery reads from a list, hence the double cast.
  const list = { props: { widgetData }, queryFormData: { custType } } as unknown as QueryListHandle;
  const query = guarantorQuery({ guarantorName: list })();
  const found = await strict.getDocumentsBySqlCodeAndNotPage<{ uniqueId: string }>(query as never);
  return found.map(({ uniqueId }) => uniqueId);
}

// For type 1 the guarantor alone counts; for the others the assets must match too. So cust1008,
// who pledged assets 5, is missing for a pledge of 5 but offered for one of 4.
test.each<[string, object, string, string[], object[]?]>([
  ['a guarantee of a company', { guaranteeType: '1' }, 'BP', ['cust1011']],
  ['the first guarantee', { guaranteeType: '1' }, 'BP', ['cust1008', 'cust1011'], []],
  ['a guarantee of a person', { guaranteeType: '1' }, 'person', ['person2001', 'person2003']],
  ['a mortgage, also of its own assets', { guaranteeType: '2' }, 'BP', ['cust1001']],
  ['a pledge of the same assets', { guaranteeType: '3', assetsType: '5' }, 'BP', ['cust1001']],
  ['a pledge of others', { guaranteeType: '3', assetsType: '4' }, 'BP', ['cust1001', 'cust1008']],
])('who is offered for %s', async (_, row, kind, expected, guarantees = GIVEN) => {
  // The order of the names is checked as well.
  expect(await offered(row, kind, guarantees)).toEqual(expected);
});

test('rows of a workbook become guarantees; those of unknown customers wait for a choice', async () => {
  const warning = vi.fn();
  // Has to come before the import, which warns through these notices.
  installNotices({ message: { warning } } as unknown as Notices);
  const kind = (paramCode: string) => ({
    uiSchema: { uiWidget: { widgetName: 'SelectParamWidget', uiConfig: { paramCode } } },
  });
  // The code list of assetsType has another name than the field, so the import must go by
  // paramCode.
  const schema = { properties: { guaranteeType: kind('guaranteeType'), assetsType: kind('repledgeType') } };
  const rows = [
    { guaranteeType: '抵押', assetsType: '房产', guarantorName: '沈国华' },
    { guaranteeType: '质押', assetsType: '古董', guarantorName: '某某公司' },
  ];
  const [known, unknown] = await importedGuarantees(rows, schema);
  expect(known).toMatchObject({ ...given('2', 'person2001', '1'), guarantorType: 'person', guarantorCode: 'NP002001' });
  // A kind that the code list doesn't know stays as it was written, and the name that wasn't found
  // is cleared.
  expect(unknown).toMatchObject({ guaranteeType: '3', assetsType: '古董', guarantorName: undefined });
  expect(known?.id).toBe(known?.uniqueId);
  // Both ids share one start and differ by the row's position.
  expect(known?.id).not.toBe(unknown?.id);
  expect(warning).toHaveBeenCalledWith(expect.stringContaining('某某公司'));
});
