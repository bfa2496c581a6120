import { expect, test, vi } from 'vitest';
import { saveAs } from '@/core/request';
import { readWorkbook } from '@/files/workbook';
import { isJsonFile, saveFieldList } from './files';

vi.mock('@/core/request', () => ({ saveAs: vi.fn() }));

test.each([
  ['客户.JSON', true],
  ['客户.json.txt', false],
])('%s is a template file: %s', (name, isOne) => expect(isJsonFile(name)).toBe(isOne));

test('the field list names every field, also one without a label', async () => {
  const properties = { name: { type: 'string', description: '名称' }, rows: { type: 'array' } } as const;
  await saveFieldList({ id: '1', uniqueCode: 'party', content: { title: '客户/档案', schema: { properties } } });
  const [file, fileName] = vi.mocked(saveAs).mock.lastCall ?? [];
  expect(fileName).toBe('客户/档案.xlsx');
  const rows = (await readWorkbook(file as Blob)).worksheets[0]?.getSheetValues() ?? [];
  expect(rows.slice(1).map((row) => (row as unknown[]).slice(1))).toEqual([
    ['列名', '类型', '中文名'],
    ['name', 'string', '名称'],
    ['rows', 'array', '未设置'],
  ]);
});
