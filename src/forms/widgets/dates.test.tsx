// @vitest-environment jsdom
import { Form } from 'antd';
import { act, type ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { store } from '@/core/store';
import type { WidgetProps } from '@/engine/contract';
import { DateWidget } from './dates';

// Mounts the date widget in a form with 2026-11-13 stored, puts a text into its input, leaves the
// field and compares what reached onChange. React expects this flag wherever act is used.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test.each([
  ['chooses nothing when nothing was typed', '2026-11-13', []],
  ['takes a short text', '2026-11-1', ['2026-11-01']],
])('leaving a date %s', async (_, typed, chosen) => {
  // jsdom has no matchMedia of its own; this stub matches no query.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  const place = document.body.appendChild(document.createElement('div'));
  const onChange = vi.fn();
  const Widget = DateWidget as unknown as ComponentType<WidgetProps>;
  const schema = { type: 'string', uiSchema: { uiWidget: { widgetName: 'DateWidget', uiConfig: {} } } };
  const form = { formData: {}, rootFormData: {}, refData: {}, isCell: true };
  const props = { ...form, id: 'f', label: 'f', value: '2026-11-13', schema, onChange, rootOnChange: vi.fn() };
  const root = createRoot(place);
  await act(async () =>
    root.render(
      <Provider store={store}>
        <Form>
          <Widget {...(props as unknown as WidgetProps)} />
        </Form>
      </Provider>,
    ),
  );
  const input = place.querySelector('input') as HTMLInputElement;
  await act(async () => input.focus());
  // Sets the text without an input event, so that only leaving the field can read it. There
  // 2026-11-1 fits the short form and becomes 2026-11-01, while 2026-11-13 equals the stored text
  // and changes nothing.
  input.value = typed;
  await act(async () => input.blur());
  expect(onChange.mock.calls.flat()).toEqual(chosen);
  await act(async () => root.unmount());
});
