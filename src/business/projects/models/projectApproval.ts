/**
 * What the screens of a project read: its parties, itself with quotation, schemes and leases, and the files of its
 * meetings. Each effect resolves with what it has read, and rejects when that could not be had.
 */
import { type BusinessDocument, type DocumentContent, strict as server } from '@/core/documents';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { FileExample, FileRecord } from '@/files/types';

/**
 * Derived from the server function itself, so a change of its parameter shows up here when types
 * are checked.
 */
type Payload = Parameters<typeof server.getDocumentsByCondition>[0]['payLoad'];

/** An effect may tell when its answer is kept. */
interface Named {
  /**
   * Named by the caller and passed on as it is, so one effect can read different collections of
   * the same service.
   */
  collectionName: string;
  callback?: (data: unknown) => unknown;
}

interface State {
  /**
   * Both getPartyCustomer and partyQuery keep their answer here, so a screen that uses both sees
   * just one of the results.
   */
  projectApprovalList: BusinessDocument[];
  /** A single one, although its name says "list". */
  partyCustomerByUniqueIdList: BusinessDocument | null;
  /**
   * ProjectPage empties it when it unmounts. Creating or deleting a scheme doesn't touch it, so
   * getLeasingScheme has to run again before a change shows.
   */
  leasingSchemeList: BusinessDocument[];
  leasingList: BusinessDocument[];
  /**
   * Null has two meanings: nothing was read yet, or the last read found nothing. The same goes for
   * the project below.
   */
  projectQuotationByUniqueIdone: BusinessDocument | null;
  projectByUniqueIdone: BusinessDocument | null;
  projectMeetingsList: FileRecord[];
}

const START: State = {
  projectApprovalList: [],
  partyCustomerByUniqueIdList: null,
  leasingSchemeList: [],
  leasingList: [],
  projectQuotationByUniqueIdone: null,
  projectByUniqueIdone: null,
  projectMeetingsList: [],
};

const serviceName = 'contract';

/**
 * The selection is spread first, so a service or collection named in it gives way to the ones set
 * here. Unlike ofContracts, this asks for released documents, so a party that is still a draft
 * isn't offered.
 */
const parties = ({ collectionName, selectBy }: Named & { selectBy: Payload }): Promise<BusinessDocument[]> =>
  server.getReleasedDocumentsByCondition<BusinessDocument>({
    payLoad: { ...selectBy, serviceName: 'customer', collectionName },
  });
/**
 * The service comes last and wins over one in the payload. For getLeasing the payload is nothing
 * but the collection, so no condition narrows that list.
 */
const ofContracts = (payLoad: Partial<Payload> & { collectionName: string }): Promise<BusinessDocument[]> =>
  server.getDocumentsByCondition<BusinessDocument>({ payLoad: { ...payLoad, serviceName } });
/**
 * Shared by the quotation and the project effects, which differ in the field that keeps the
 * answer. What callers name uniqueId is sent as id.
 */
const one = ({ collectionName, uniqueId }: Named & { uniqueId: string }) =>
  server.getDocumentByUniqueId<BusinessDocument>({ serviceName, collectionName, id: uniqueId });

const DELETED = ['删除成功！', 'Deleted'] as const;

/**
 * Two things go by the name strict: the document functions, imported as server, and the wrapper
 * given to this callback. The option keep is either the name of a state field or a function that
 * turns the answer into a part of the state. An effect without it leaves the state alone.
 */
const projectApproval = serviceModel(
  'projectApproval',
  START,
  ({ strict }) => ({
    getMeetings: strict(
      ({ collectionName, payload }: Named & { payload: FileExample }) =>
        server.getDocuments<FileRecord>({
          serviceName: 'webfs',
          collectionName,
          condition: payload.content?.formData,
        }),
      { keep: 'projectMeetingsList' },
    ),
    getPartyCustomer: strict(parties, { keep: 'projectApprovalList' }),
    partyQuery: strict(parties, { keep: 'projectApprovalList' }),
    getPartyCustomerByUniqueId: strict(
      ({ collectionName, uniqueId }: Named & { uniqueId: string }) =>
        server.getReleasedDocumentByUniqueId<BusinessDocument>({
          serviceName: 'customer',
          collectionName,
          id: uniqueId,
        }),
      { keep: (found) => ({ partyCustomerByUniqueIdList: found ?? null }) },
    ),
    getLeasingScheme: strict(
      ({ collectionName, multipleCondition }: Named & { multipleCondition: Payload }) =>
        ofContracts({ ...multipleCondition, collectionName }),
      { keep: 'leasingSchemeList' },
    ),
    getLeasing: strict(({ collectionName }: Named) => ofContracts({ collectionName }), { keep: 'leasingList' }),
    getProjectQuotationByUniqueId: strict(one, {
      // A document that isn't found must replace the one read before. Turning undefined into null
      // does that and fits the type of the field.
      keep: (found) => ({ projectQuotationByUniqueIdone: found ?? null }),
    }),
    getProjectByUniqueId: strict(one, { keep: (found) => ({ projectByUniqueIdone: found ?? null }) }),
    CreateLeasingScheme: strict(
      ({ collectionName, schemaUniqueCode, content }: Named & { schemaUniqueCode: string; content: DocumentContent }) =>
        server.createDocument({
          serviceName,
          schema: { uniqueCode: schemaUniqueCode, content: { collectionName } },
          content,
        }),
    ),
    deleteLeasingScheme: strict(
      ({ collectionName, id }: Named & { id: string }) => server.deleteDocument({ serviceName, collectionName, id }),
      { say: DELETED },
    ),
    deleteProjectGuarantee: strict(
      ({ collectionName, ids }: Named & { ids: string[] }) =>
        server.deleteDocuments({ serviceName, collectionName, ids }),
      { say: DELETED },
    ),
  }),
  { clearLeasingSchemeList: (state: State): State => ({ ...state, leasingSchemeList: [] }) },
);

/**
 * Adds the model to the types of the store, derived from the definition above, so a new effect
 * needs no second declaration.
 */
declare module '@/core/store' {
  interface Models {
    projectApproval: ShapeOf<typeof projectApproval>;
  }
}

export default projectApproval;
