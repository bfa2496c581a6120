/** What a project leases, and whether that is listed in full and worth the money. */
import { type BusinessDocument, strict, whereForm } from '@/core/documents';
import { dispatch } from '@/core/store';
import { listIn } from '@/core/values';
import './models/leases';
import { faultsOf, type Said, totalOf } from './faults';
import { ITEM, LEASE } from './records';

const QUOTATION = { collectionName: 'project_quotation_info', serviceName: 'contract' } as const;

export const worthOf = async (projectUniqueId: string): Promise<number> =>
  totalOf(await strict.getDocuments({ ...LEASE, condition: { projectUniqueId } }));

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
