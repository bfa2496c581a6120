import { createContext } from 'react';

/** Where the head of a page has room for what belongs to its table. Without it that stands above the table. */
export const TablePlaces = createContext<{ selection?: HTMLElement | null; columns?: HTMLElement | null }>({});
