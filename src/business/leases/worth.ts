/** What a project leases, and whether that is listed in full and worth the money. */
import { type BusinessDocument, strict, whereForm } from '@/core/documents';
import { compareAmounts, sumOf } from '@/core/money';
import { dispatch } from '@/core/store';
import { listIn } from '@/core/values';
import './models/leases';
import { ITEM, LEASE, type Lease, type LeaseDocument } from './records';

export type LeaseWithItems = BusinessDocument<Lease> & { content: { leaseItemsInfo?: readonly unknown[] } };

const QUOTATION = { collectionName: 'project_quotation_info', serviceName: 'contract' } as const;

const totalOf = (leases: readonly LeaseDocument[]): number =>
  sumOf(leases, ({ content }) => content.formData.totalNetWorth);

export const worthOf = async (projectUniqueId: string): Promise<number> =>
  totalOf(await strict.getDocuments({ ...LEASE, condition: { projectUniqueId } }));

type Said = readonly [chinese: string, english: string];

/** Why the leases can't be handed in. Without a quotation nothing is known of the money. */
export function faultsOf(leases: readonly LeaseWithItems[], principal: number | undefined): Said[] {
  if (!leases.length) return [['租赁物列表不能为空!', 'There are no leased assets yet!']];
  const empty = leases.filter(({ content }) => !content.leaseItemsInfo?.length);
  if (empty.length === leases.length) {
    return [['所有租赁物都没有维护清单，请维护！', 'None of the leased assets has its items yet!']];
  }
  if (empty.length) {
    return empty.map(({ content }) => {
      const no = content.formData.LeaseItemNumber;
      return [`编号为：${no} 的租赁物清单为空，请维护!`, `${no} has no items yet!`];
    });
  }
  return compareAmounts(totalOf(leases), principal ?? 0) < 0
    ? [['租赁物总价值不能小于融资金额！', 'The leased assets are worth less than the financed amount!']]
    : [];
}

/** Rejects where it could not ask: nobody else's leases are judged then. */
export async function readFaults(projectUniqueId: string): Promise<Said[]> {
  const [leases, [quotation]] = await Promise.all([
    dispatch({
      type: 'leases/getLeasesByProjectUniqueId',
      collectionName: LEASE.collectionName,
      payload: {
        searchFactors: whereForm({ projectUniqueId }),
        sortFactors: [{ field: ['alteredTime'], direction: 'descend' }],
        hierarchicalFactors: [
          {
            localField: 'uniqueId',
            as: 'content.leaseItemsInfo',
            foreignField: 'content.formData.leaseId',
            collectionName: ITEM.collectionName,
          },
        ],
      },
    }),
    strict.getDocuments({ ...QUOTATION, condition: { projectUniqueId } }),
  ]);
  return faultsOf(leases, quotation?.content.formData.principal as number | undefined);
}

const VOID = '0';

/** The packages that contracts of the project finance: the main contract names them, or that of the purchase. */
export async function financedPackages(projectUniqueId: string): Promise<string[]> {
  const contracts = await dispatch({
    type: 'leases/getContractBy',
    collectionName: 'contract_main_info',
    selectBy: {
      searchFactors: whereForm({ projectUniqueId }),
      hierarchicalFactors: [
        {
          localField: 'uniqueId',
          as: 'content.dealContractInfo',
          foreignField: 'content.formData.mainContractUniqueId',
          collectionName: 'contract_accessory_info',
        },
      ],
    },
  });
  return contracts
    .flatMap(({ content }) => [
      content,
      ...listIn<BusinessDocument>(content.dealContractInfo).map((one) => one.content),
    ])
    .flatMap(({ formData }) => (formData.state === VOID ? [] : listIn<string>(formData.leaseBasic)));
}
