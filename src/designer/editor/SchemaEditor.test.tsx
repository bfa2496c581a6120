// @vitest-environment jsdom
import { readExamples } from '@backend/story/loading';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import type { TemplateRecord } from '@/admin/templates/types';
import { SchemaEditor } from './SchemaEditor';

Object.assign(globalThis, {
  IS_REACT_ACT_ENVIRONMENT: true,
  matchMedia: () => ({ matches: false, addEventListener() {}, removeEventListener() {} }),
  ResizeObserver: class {
    observe() {}
    disconnect() {}
  },
});
vi.mock('@/admin/templates', async (original) => ({
  ...(await original<typeof import('@/admin/templates')>()),
  apiGetAll: async () => [],
}));

const Editor = SchemaEditor();

const draw = async (data: string | undefined, onChange: (schema: string) => void) => {
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  const show = (given?: string) => act(async () => root.render(<Editor data={given} onChange={onChange} />));
  await show(data);
  return { place, show, close: () => act(async () => root.unmount()) };
};
const boxes = (place: Element, cell: string) => [...place.querySelectorAll<HTMLInputElement>(`[data-cell=${cell}]`)];
const type = (box: HTMLInputElement | undefined, text: string) =>
  act(async () => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(box, text);
    box?.dispatchEvent(new Event('input', { bubbles: true }));
  });

test('every example template leaves the editor as it came, key by key', async () => {
  const templates = readExamples(new Date(2026, 0, 31)).get('sys_template') as unknown as TemplateRecord[];
  expect(templates.length).toBeGreaterThan(50);
  const onChange = vi.fn();
  const { place, show, close } = await draw(undefined, onChange);
  for (const { uniqueCode, content } of templates) {
    await show(JSON.stringify(content.schema, null, 2));
    expect(boxes(place, 'name'), uniqueCode).toHaveLength(Object.keys(content.schema.properties ?? {}).length);
    expect(onChange, uniqueCode).toHaveBeenLastCalledWith(JSON.stringify(content.schema));
  }
  await close();
});

test('two open editors have a schema each, and one that is shown early takes its schema when it comes', async () => {
  const [one, other] = [vi.fn(), vi.fn()];
  const first = await draw(undefined, one);
  const second = await draw('{"type":"object","properties":{"b":{}}}', other);
  expect(one).toHaveBeenLastCalledWith('{"type":"object","title":"empty object","properties":{}}');
  await first.show('{"type":"object","properties":{"a":{}}}');
  await type(boxes(first.place, 'description')[1], '名称');
  expect(one).toHaveBeenLastCalledWith('{"type":"object","properties":{"a":{"description":"名称"}}}');
  expect(other).toHaveBeenCalledTimes(1);
  await first.close();
  await second.close();
});

test('a host that answers late with what was reported undoes nothing', async () => {
  const onChange = vi.fn();
  const { place, show, close } = await draw('{"properties":{"a":{}}}', onChange);
  await type(boxes(place, 'description')[1], '名');
  const early = onChange.mock.lastCall?.[0];
  await type(boxes(place, 'description')[1], '名称');
  await show(early);
  expect(boxes(place, 'description')[1]?.value).toBe('名称');
  await show('{"properties":{"a":{}}}');
  expect(boxes(place, 'description')[1]?.value).toBe('');
  await close();
});
