import { beforeEach, expect, test, vi } from 'vitest';
import { clearAllCacher } from '@/core/cacher';
import { paths } from '@/core/paths';
import { strictRequest } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { findReferencedSchema } from './references';
import { getTemplateByCode } from './service';
import type { DocumentSchema, TemplateRecord } from './types';

vi.mock('@/core/request', async (original) => ({
  ...(await original<typeof import('@/core/request')>()),
  strictRequest: vi.fn(),
}));

const stored = new Map<string, TemplateRecord>();
let changes = 0;
const store = (uniqueCode: string, schema: DocumentSchema | string) => {
  changes += 1;
  stored.set(uniqueCode, {
    id: uniqueCode,
    uniqueCode,
    content: { title: uniqueCode, schema: schema as DocumentSchema },
  });
};

beforeEach(() => {
  clearAllCacher();
  stored.clear();
  vi.mocked(strictRequest).mockReset();
  vi.mocked(strictRequest).mockImplementation(async (path, options = {}) => {
    if (path === paths.templatesState) return { state: String(changes) };
    const found = stored.get((options.body as { uniqueCode: string }).uniqueCode);
    return found ? [found] : [];
  });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

const fieldsOf = async (code: string) => (await getTemplateByCode(code)).content?.schema?.properties;

test('a template with a broken schema counts as none, whatever the others refer to', async () => {
  const field = { type: 'refField', refSchema: 'broken', refField: 'a' } as const;
  store('sound', { properties: { field, own: { type: 'string' } } });
  for (const schema of [
    '{ "properties": ',
    '5',
    '{ "properties": { "a": null } }',
    '{ "properties": { "a": { "items": [1] } } }',
  ]) {
    store('broken', schema);
    expect(await fieldsOf('broken')).toBeUndefined();
    expect(await fieldsOf('sound')).toEqual({ own: { type: 'string' } });
  }
});

test('a reference becomes the field it names, with its own place and changes', async () => {
  store('party', {
    properties: {
      name: { type: 'string', description: '名称', orderNum: 7, uiSchema: { uiWidget: { uiConfig: { colspan: 6 } } } },
    },
  });
  store('alias', { properties: { short: { type: 'refField', refSchema: 'party', refField: 'name', orderNum: 1 } } });
  const toAlias = { type: 'refField', refSchema: 'alias', refField: 'short' } as const;
  store(
    'contract',
    JSON.stringify({
      required: ['lessee', 'gone'],
      properties: {
        lessee: { ...toAlias, orderNum: 0, overwrite: { uiSchema: { uiWidget: { uiConfig: { disabled: true } } } } },
        rows: { type: 'array', items: { type: 'object', properties: { guarantor: toAlias } } },
        pair: { type: 'array', items: [toAlias, { type: 'number' }] },
        gone: { ...toAlias, refField: 'none' },
        circle: { type: 'refField', refSchema: 'contract', refField: 'circle' },
      },
    }),
  );
  const fields = await fieldsOf('contract');
  expect(Object.keys(fields ?? {})).toEqual(['lessee', 'rows', 'pair']);
  expect(fields?.lessee).toEqual({
    type: 'string',
    description: '名称',
    orderNum: 0,
    uiSchema: { uiWidget: { uiConfig: { colspan: 6, disabled: true } } },
  });
  expect(fields?.rows?.items?.properties?.guarantor?.description).toBe('名称');
  expect(fields?.pair?.items).toMatchObject([{ description: '名称' }, { type: 'number' }]);
  expect((await getTemplateByCode('contract')).content?.schema?.required).toEqual(['lessee']);
  expect((await fieldsOf('party'))?.name?.orderNum).toBe(7);
});

test('"not found" is an answer and a failed read is a failure; neither is kept', async () => {
  expect((await getTemplateByCode('late')).content?.schema).toBeUndefined();
  store('late', { properties: {} });
  const answer = vi.mocked(strictRequest).getMockImplementation();
  vi.mocked(strictRequest).mockRejectedValue(new Error('offline'));
  await expect(getTemplateByCode('late')).rejects.toThrow('offline');
  if (answer) vi.mocked(strictRequest).mockImplementation(answer);
  const mine = await getTemplateByCode('late');
  if (mine.content) mine.content.title = 'changed by a screen';
  vi.mocked(strictRequest).mockClear();
  expect((await getTemplateByCode('late')).content?.title).toBe('late');
  expect(strictRequest).toHaveBeenCalledExactlyOnceWith(paths.templatesState, expect.anything());
});

test('what a colleague has changed counts from the next look-up on', async () => {
  store('party', { properties: {} });
  expect(await fieldsOf('party')).toEqual({});
  store('party', { properties: { name: { type: 'string' } } });
  expect(await fieldsOf('party')).toHaveProperty('name');
});

test('the store holds the template when the callback runs and when the dispatch resolves', async () => {
  store('partyRelation', { properties: {} });
  const inStore = () => getState().sysTemplate?.templates.partyRelation;
  const callback = vi.fn(() => expect(inStore()?.id).toBe('partyRelation'));
  await dispatch({ type: 'sysTemplate/getTemplateByCode', code: 'partyRelation', callback });
  expect(callback).toHaveBeenCalledOnce();
  const first = inStore();
  await dispatch({ type: 'sysTemplate/getTemplateByCode', code: 'partyRelation' });
  expect(inStore()).toBe(first);
});

test('the designer finds who refers to a field, also in rows', () => {
  store('party', { properties: { name: { type: 'string' } } });
  const field = { type: 'refField', refSchema: 'party', refField: 'name' } as const;
  store('contract', { properties: { rows: { type: 'array', items: { type: 'object', properties: { field } } } } });
  const codes = findReferencedSchema('party', 'name', [...stored.values()]).map(({ uniqueCode }) => uniqueCode);
  expect(codes).toEqual(['contract']);
});
