/** Whom one reaches at customers, whichever record they belong to. */
import { written } from '@backend/story/records';

export const examples = [
  ['刘洋', '3', '13700000101'],
  ['何佳', '3', '13700000201'],
].map(([name, contactRole, tel], at) =>
  written(`reach${at + 1}`, { name, contactRole, tel }, { by: 'zhangwei', on: -40 }),
);
