/*
 * Runs for its effects: once imported, it offers sysDocument as a namespace and four checks as
 * helpers for expressions.
 */
import type { ButtonRecord } from '@/admin/templates/types';
import { offerHelpers } from '@/core/expressions';
import { offerNamespace } from '@/core/namespaces';
import { sysDocument } from '.';
import { isDisabled, isMust, isShowButton, isShowField, type ShownField } from './shown';

declare module '@/core/namespaces' {
  interface Namespaces {
    sysDocument: typeof sysDocument;
  }
}

offerNamespace('sysDocument', sysDocument);
// Helpers are given as factories: this one and isShowButton need the component, the other two
// judge by the props alone.
offerHelpers('isShowField', (component) => (props: ShownField) => isShowField(props, component));
offerHelpers('isShowButton', (component) => (button: ButtonRecord) => isShowButton(button, component));
offerHelpers('isMust', () => (props: ShownField) => isMust(props));
offerHelpers('isDisabled', () => (props: ShownField) => isDisabled(props));
