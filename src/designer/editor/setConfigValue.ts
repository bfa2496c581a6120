import type { KeyPath, PanelProps } from '../contract';
import { CONFIG_PATH } from './schemaEditorUtils';

type Tree = Record<string, unknown>;

/**
 * Writes a setting below `base` and reports it. Without a value it only makes sure that the records on the way exist, as
 * panels do before they draw.
 */
export function setConfigValue(
  panel: PanelProps,
  keys: KeyPath = [''],
  value?: unknown,
  defaults: Tree = { uiSchema: {}, uiWidget: {}, uiConfig: {} },
  base: KeyPath = CONFIG_PATH,
): void {
  let place = panel.data as Tree;
  for (const key of [...base, ...keys.slice(0, -1)]) {
    // A copy, so that two nodes never share a record.
    if (!(key in place)) place[key] = structuredClone(defaults[key] ?? {});
    place = place[key] as Tree;
  }
  if (value === undefined) return;
  place[keys.at(-1) ?? ''] = value;
  panel.onChange(panel.data.uiSchema, 'uiSchema', panel.data);
}
