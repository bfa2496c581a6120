import type { Words } from '@/engine/settings';
import { inLang } from '../editor/schemaEditorUtils';

/** A text of the tables of settings, in the editor's language. */
export const said = ([chinese, english]: Words): string => inLang(chinese, english);
