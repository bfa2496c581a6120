/**
 * Leased assets, their packages and the contracts that use them, as screens have asked for them. Effects resolve with what
 * they have read, and reject when that could not be had: what was kept before stays then.
 */
import { apiGetAll, type TemplateQuery, type TemplateRecord } from '@/admin/templates';
import { type BusinessDocument, type DocumentContent, strict as server } from '@/core/documents';
import type { FieldUpdate, SearchFactor } from '@/core/documents/types';
import { fetchFile, saveAs } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { type LeaseDocument, PACKAGE, type PackageDocument } from '../records';

/**
 * Derived from the server's function, so a change of its payload shows up here at compile time.
 */
type Payload = Parameters<typeof server.getDocumentsByCondition>[0]['payLoad'];
/**
 * The two names are left out because `leases` sets them itself.
 */
type Asked = Partial<Omit<Payload, 'serviceName' | 'collectionName'>>;

/** An effect may tell when its answer is kept. */
interface Named {
  collectionName: string;
  callback?: () => unknown;
}

/**
 * What the screens share. `leasesList` is written by both `getLeasesBase` and `getLeases`, so the
 * later answer replaces the earlier one.
 */
interface State {
  activeID: string | null;
  leasesList: LeaseDocument[];
  leasesPackageList: PackageDocument[] | null;
  leasesListById: LeaseDocument | null;
  leasesListItem: readonly unknown[];
  baseLeaseList: TemplateRecord[];
  collateralType: unknown;
  maintenanceList: BusinessDocument[] | null;
  LeasesByProjectUniqueIdList: LeaseDocument[] | null;
  contractByList: BusinessDocument[];
}

/**
 * A list that starts as null can be told from one that was read and is empty. `leasesList` and
 * `contractByList` start empty and don't show that difference.
 */
const START: State = {
  activeID: null,
  leasesList: [],
  leasesPackageList: null,
  leasesListById: null,
  leasesListItem: [],
  baseLeaseList: [],
  collateralType: null,
  maintenanceList: null,
  LeasesByProjectUniqueIdList: null,
  contractByList: [],
};

const assets = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'assets' }) as const;

/**
 * Reads leases by condition, from `assets` unless another service is named, as
 * `getLeasesByProjectUniqueId` does with `archive`. The names come after the spread, so a
 * condition can't redirect the request.
 */
const leases = ({
  collectionName,
  serviceName = 'assets',
  ...asked
}: Asked & { collectionName: string; serviceName?: string }) =>
  server.getDocumentsByCondition<LeaseDocument>({ payLoad: { ...asked, serviceName, collectionName } });

interface Export {
  leaseId: string;
  leasePackageId: string;
  packageName: string;
  schemaCode: string;
}

/** The items of a package as a workbook, under its name. */
async function exportSmall({ leaseId, leasePackageId, packageName, schemaCode }: Export): Promise<void> {
  // All that selects the items goes into the address; the body of the POST stays empty.
  const path = withQuery('/api/imexport/export', { leaseId, leasePackageId, packageName, schemaCode });
  const content = await fetchFile(path, { method: 'POST', body: {} });
  // Nothing is saved when no content came back. A package "P1" arrives as "P1-清单表.xlsx".
  if (content) saveAs(content, `${packageName}-清单表.xlsx`);
}

/**
 * The reading effects name in `keep` the field of the state that takes their answer. Those that
 * change, create or delete keep nothing, so the lists held here stay as they were until a screen
 * reads them again. The functions in the last argument change the state directly, without a
 * request.
 */
const model = serviceModel(
  'leases',
  START,
  ({ strict }) => ({
    getLeasesBase: strict(
      ({ collectionName, sortCondition }: Named & { sortCondition?: Asked }) =>
        leases({ ...sortCondition, collectionName }),
      { keep: 'leasesList' },
    ),
    getLeases: strict(
      ({ collectionName, selectBy }: Named & { selectBy: Asked }) => leases({ ...selectBy, collectionName }),
      { keep: 'leasesList' },
    ),
    getLeasesByProjectUniqueId: strict(
      ({ collectionName, payload }: Named & { payload: Asked }) =>
        leases({ ...payload, collectionName, serviceName: 'archive' }),
      { keep: 'LeasesByProjectUniqueIdList' },
    ),
    getLeaseOne: strict(
      ({ collectionName, id }: Named & { id: string }) =>
        server.getDocumentById<LeaseDocument>({ ...assets(collectionName), id }),
      { keep: (found) => ({ leasesListById: found ?? null }) },
    ),
    getLeasesPAckage: strict(() => server.getDocuments(PACKAGE), { keep: 'leasesPackageList' }),
    selectMaintenance: strict(
      ({ collectionName, projectUniqueId }: Named & { projectUniqueId: string }) =>
        server.getDocuments<BusinessDocument>({
          serviceName: 'contract',
          collectionName,
          condition: { projectUniqueId },
        }),
      { keep: 'maintenanceList' },
    ),
    getContractBy: strict(
      ({ collectionName, selectBy }: Named & { selectBy: Asked }) =>
        server.getDocumentsByCondition<BusinessDocument>({
          payLoad: { ...selectBy, serviceName: 'contract', collectionName },
        }),
      { keep: 'contractByList' },
    ),
    getLeaseBaseSchema: strict((condition?: TemplateQuery) => apiGetAll(condition), { keep: 'baseLeaseList' }),

    changeLeasePackage: strict(({ collectionName, multipleCondition }: Named & { multipleCondition: Change }) =>
      server.updateFields({ ...assets(collectionName), ...multipleCondition }),
    ),
    createLeasPackage: strict(({ schema, content, serviceName }: New) =>
      server.createDocument({ serviceName, schema, content }),
    ),
    deleteSchemas: strict(
      ({ collectionName, ids }: Named & { ids: string[] }) =>
        server.deleteDocuments({ ...assets(collectionName), ids }),
      { say: ['删除成功！', 'Deleted'] },
    ),

    exportSmall,
    /** The package says to which lease it belongs, and what it is called. */
    getLeaseOneItem: strict(async ({ id, assetsLeaseItem }: { id: string; assetsLeaseItem: string }) => {
      // Callers know just the package's id, so the package is read first for the other two values
      // that the export needs.
      const one = await server.getDocumentByUniqueId({ ...PACKAGE, id });
      const { leaseId = '', title = '' } = one?.content.formData ?? {};
      // The title becomes the file's name, and `assetsLeaseItem` is passed on as the code of the
      // schema.
      await exportSmall({ leaseId, leasePackageId: id, packageName: title, schemaCode: assetsLeaseItem });
    }),
  }),
  {
    // Replaces the whole list and adds nothing to the earlier one.
    setAllItem: (state: State, { leasesListItem }: Pick<State, 'leasesListItem'>): State => ({
      ...state,
      leasesListItem,
    }),
    // Puts back null, the same value that `getLeaseOne` keeps when it finds nothing, so the two
    // can't be told apart.
    clearLeaseOne: (state: State): State => ({ ...state, leasesListById: null }),
    // Only notes which one is active; nothing is loaded or stored by it.
    editSchemas: (state: State, { id }: { id: string }): State => ({ ...state, activeID: id }),
    // Writes despite its name: `collateral` is kept as `collateralType`.
    getValues: (state: State, { collateral }: { collateral: unknown }): State => ({
      ...state,
      collateralType: collateral,
    }),
  },
);

/**
 * Spread into the update next to the names of service and collection, which the caller therefore
 * doesn't repeat in it.
 */
interface Change {
  searchFactors: SearchFactor[];
  fieldFactors: FieldUpdate[];
}

/**
 * Here the caller names the service, and the collection comes with the schema; `assets` isn't
 * filled in as it is for the other changes.
 */
interface New {
  schema: { uniqueCode: string; content: { collectionName: string } };
  content: DocumentContent;
  serviceName: string;
  callback?: () => unknown;
}

/**
 * Makes the model known to the store's types. The shape is taken from `model` itself, so a renamed
 * effect shows up at its callers when they are compiled.
 */
declare module '@/core/store' {
  interface Models {
    leases: ShapeOf<typeof model>;
  }
}

export default model;
