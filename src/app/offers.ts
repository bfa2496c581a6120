/*
 * Registers `openMenu` under the name `menuTab` on import, and types that name.
 */
import { offerNamespace } from '@/core/namespaces';
import { openMenu } from './menuTab';

const menuTab = { openMenu };

declare module '@/core/namespaces' {
  interface Namespaces {
    menuTab: typeof menuTab;
  }
}

offerNamespace('menuTab', menuTab);
