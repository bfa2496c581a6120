/**
 * What the documents of each collection hold. An area adds its own beside the type, once for working and released copies:
 *
 *   declare module '@/core/documents' {
 *     interface Records {
 *       limit_credit_info: Limit;
 *     }
 *   }
 *
 * Whoever reads such a collection gets its type and is told of misspelt fields, also in conditions. The documents of all
 * others hold `FormValues`.
 */
import type { BusinessDocument, FormValues } from './types';

// biome-ignore lint/suspicious/noEmptyInterface: every area adds its collections by declaration merging
export interface Records {}

export type RecordIn<C extends string> = C extends keyof Records
  ? Records[C]
  : C extends `${infer Working extends keyof Records & string}_res`
    ? Records[Working]
    : FormValues;

export type DocumentIn<C extends string> = BusinessDocument<Extract<RecordIn<C>, object>>;

/** How a call names its collection, with the fields that its condition can mean. */
export interface NamedIn<C extends string> {
  collectionName: C;
  condition?: { readonly [F in keyof RecordIn<C>]?: unknown };
}
