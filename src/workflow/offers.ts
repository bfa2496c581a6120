/*
 * Offers `taskGuide` as a namespace and declares its type there.
 */
import { offerNamespace } from '@/core/namespaces';
import { taskGuide } from './guide';

declare module '@/core/namespaces' {
  interface Namespaces {
    taskGuide: typeof taskGuide;
  }
}

offerNamespace('taskGuide', taskGuide);
