/*
 * Renders what `marked` returns to static markup and checks how days above zero change a state, an
 * amount and the count of days itself.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import type { UiConfig } from '@/admin/templates/types';
import { marked } from './states';

test('what is late is red, be it a state or an amount', () => {
  const drawn = (label: string, days: number, value: unknown, config?: UiConfig) => {
    const uiConfig = { lateBy: 'days', ...config };
    const schema = { uiSchema: { uiWidget: { uiConfig } } };
    return renderToStaticMarkup(marked({ schema, label, value, formData: { days } }, String(value)));
  };
  expect(drawn('state', 3, '未支付', { isState: true })).toMatch(/bad.*未支付/);
  expect(drawn('state', 0, '未支付', { isState: true })).toMatch(/waiting.*未支付/);
  expect(drawn('amount', 3, 100)).toMatch(/late.*100/);
  expect(drawn('amount', 0, 100)).toBe('100');
  // Here the label equals lateBy, so zero days give null, which renders as an empty string.
  expect(drawn('days', 0, 0)).toBe('');
});
