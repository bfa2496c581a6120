/** All names that stored schemas may use, each with its settings: for the template designer and the check of templates. */

import { init as loadDictionary } from '@/core/dictionary';
import { commonSettings } from './commonSettings';
import { allWidgets } from './registry';
import type { Family } from './rules/pluginContract';
import type { Entry, Settings } from './settings';

export interface Vocabulary {
  /** What every field can be told, whatever its widget. */
  common: Settings;
  widgets: ReadonlyMap<string, Entry>;
  rules: Readonly<Record<Family, ReadonlyMap<string, Entry>>>;
}

/** Loads every widget, the heavy ones too. */
export async function loadVocabulary(): Promise<Vocabulary> {
  const [widgets, { ruleEntries }] = await Promise.all([
    allWidgets(),
    import('./rules/pluginTables'),
    // Whoever writes templates is told which texts have no English.
    loadDictionary(),
  ]);
  return { common: commonSettings as Settings, widgets, rules: ruleEntries() };
}
