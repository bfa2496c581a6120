/*
 * Makes `sysDocument` available as a namespace and `isShowField` as an expression helper bound to
 * its component; importing the module is enough.
 */
import { offerHelpers } from '@/core/expressions';
import { offerNamespace } from '@/core/namespaces';
import { sysDocument } from './sysDocument';
import { isShowField, type ShownField } from './sysDocument/shown';

declare module '@/core/namespaces' {
  interface Namespaces {
    sysDocument: typeof sysDocument;
  }
}

offerNamespace('sysDocument', sysDocument);
offerHelpers('isShowField', (component) => (props: ShownField) => isShowField(props, component));
