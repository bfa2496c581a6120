/*
 * Puts the translation dictionary into the system menu.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-system', [
  ['menu-langs', ['翻译词典', 'Translations'], 'translation', '/Langs/dictionary', ['admin']],
]);
