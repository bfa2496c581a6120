/*
 * Matches the route's path against the work lists and draws the match as a phone view or a desk
 * table, or nothing without a match.
 */
import { later } from '@/components/later';
import { usePhone } from '@/core/device';
import type { ScreenProps } from '@/core/routing/routes';
import { WorkTable } from './WorkTable';
import { type WorkList, workLists } from './workLists';

const PhoneTasks = later(() => import('./PhoneTasks'));

/** The work list of an address. */
export default function WorkListPage({ route }: ScreenProps) {
  const isPhone = usePhone();
  const list = Object.values<WorkList>(workLists).find(({ path }) => path === route.path);
  if (!list) return null;
  // The key remounts the table when the list changes, so its page, search and open drawer don't
  // carry over.
  return isPhone ? <PhoneTasks first={list.path} /> : <WorkTable key={list.path} list={list} />;
}
