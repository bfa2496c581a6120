import { isEnglish } from '@/core/utilsI18n';
import { SchemaEditor } from '../editor/SchemaEditor';

/** The editor of these pages, in the language that they are opened in. */
export const Editor = SchemaEditor({ lang: isEnglish() ? 'en_US' : 'zh_CN' });
