/**
 * Stored forms and lists read by name what a screen hands over in `refData`; a name that isn't there fails without a word.
 * So each area says which names its templates may rely on, and a screen that forgets one doesn't compile:
 *
 *   declare module '@/engine/handed' {
 *     interface Handed {
 *       limitOPContractNo: '_page' | 'applyId';
 *     }
 *   }
 */
import { type ReactNode, useState } from 'react';
import type { ListHandle } from '@/lists/contract';
import type { RefData } from './contract';

// biome-ignore lint/suspicious/noEmptyInterface: the areas fill it
export interface Handed {}

type Known<Code> = Extract<Code, keyof Handed>;

/** The settings of a form or list, with what its template is handed. */
export type HandedTo<Code, Own = never> = [Exclude<Handed[Known<Code>], Own>] extends [never]
  ? { refData?: RefData }
  : { refData: RefData & { [Name in Exclude<Handed[Known<Code>], Own> & string]: unknown } };

/**
 * A component that draws stored templates, a form by `code` or a list by `queryCode`, with what they are handed. `Own` are
 * the names that it hands over by itself, whoever places it.
 */
export type DrawnByCode<Props, Own = never> = <Form extends string = string, List extends string = string>(
  props: Props & { code?: Form; queryCode?: List } & HandedTo<Form, Own> & HandedTo<List, Own>,
) => ReactNode;

/**
 * The page as templates know it, under `_page` or `page`: a record of its state, never the component, which could do all
 * that the page can. The lists of a form make themselves known in it, by the names of their fields.
 */
export function useHandedPage(state: object): Record<string, ListHandle | undefined> {
  const [page] = useState(() => ({ state }));
  page.state = state;
  return page as never;
}
