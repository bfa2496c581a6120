/*
 * Adds the translation dictionary under `menu-system`, for the role `admin`.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-system', [
  ['menu-langs', ['翻译词典', 'Translations'], 'translation', '/Langs/dictionary', ['admin']],
]);
