/*
 * Answers one stored query with either of two lists of leased things, chosen by the `mode` that is
 * asked for: `command2` gives those of manufacturers' lessees, and any other value or none gives
 * those of the firm's own projects. Both lists start from released leases and look up names in
 * other released records by the ids that a lease holds. The first list is also exported, and
 * another query sorts it by `isOver90`.
 */
import { LESSEES } from '@backend/business/schedules/lessees';
import type { Store, StoredQuery } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { pick } from 'lodash-es';
import { standingOfLease } from '../leaseStanding';

const DEVICE = ['leasesName', 'modelLeaseItem', 'unitPrice', 'count0'];

/** All that was approved, with the lessee and the project. */
export const leasesOfLessees = (store: Store, today: string): Record<string, unknown>[] =>
  store.all(releasedOf(LESSEES.leases)).map((lease) => {
    const { projectUniqueId, projectQuotationUniqueId } = lease.content.formData;
    // A missing id becomes the text "undefined" here, and where no record is found the name stays
    // undefined while the lease is still listed.
    const named = (collection: string, id: unknown) => store.find(releasedOf(collection), String(id))?.content.formData;
    return {
      id: lease.id,
      uniqueId: lease.id,
      commitId: lease.commitId,
      ...pick(lease.content.formData, DEVICE),
      custName: named(LESSEES.quotations, projectQuotationUniqueId)?.custName,
      projectName: named(LESSEES.projects, projectUniqueId)?.projectName,
      ...standingOfLease(store, lease, today),
    };
  });

const leasesOfProjects = (store: Store): Record<string, unknown>[] =>
  store.all(releasedOf('assets_lease_info')).map(({ id, content: { formData } }) => {
    // Without a released project this is undefined, and `pick` then gives an empty object, so the
    // row only lacks its two names.
    const project = store.find(releasedOf('project_basic_info'), String(formData.projectUniqueId))?.content.formData;
    return {
      id,
      uniqueId: id,
      ...pick(formData, ['LeaseItemNumber', 'leasesName', 'totalNetWorth']),
      ...pick(project, ['custName', 'projectName']),
    };
  });

/** What the firm's own customers lease, or the lessees of manufacturers. */
export const query: StoredQuery = (_, { store, query: asked, now }) =>
  asked.get('mode') === 'command2'
    ? leasesOfLessees(store, dayjs(now()).format('YYYY-MM-DD'))
    : leasesOfProjects(store);
