/*
 * Makes stored charts available as a form widget that is set up with just the code of a chart
 * template. The chart's code is loaded when it is first drawn, with placeholder rows until then.
 */
import { LoadingRows } from '@/components/LoadingRows';
import { later } from '@/components/later';
import { widget } from '@/engine/frame';

/**
 * Adds the widget's setting to the shared type, so that config is typed below.
 */
declare module '@/admin/templates/types' {
  interface UiConfig {
    bizchartsSchemaCode?: string;
  }
}

/**
 * The loader expects a default export, so the named one is wrapped.
 */
const ChartOfTemplate = later(
  async () => ({ default: (await import('../ChartOfTemplate')).ChartOfTemplate }),
  () => <LoadingRows rows={3} columns={1} />,
);

/** A stored chart inside of a form. */
export const BizChartsWidget = widget<unknown>({
  title: ['图表', 'Chart'],
  settings: {
    bizchartsSchemaCode: {
      kind: 'chart',
      label: ['图表Code', 'Chart template'],
      hint: ['图表自行读取数据，与表单内容无关', 'It reads its own data, whatever the form holds'],
    },
  },
  aliases: ['BizChartsMapWidget'],
  // An empty code makes the chart ask for one.
  draw: ({ config }) => <ChartOfTemplate code={config.bizchartsSchemaCode ?? ''} />,
  keepsControl: true,
  isWide: true,
  labelAbove: true,
  isRequired: () => false,
  without: ['default', 'processors', 'ownRules'],
});
