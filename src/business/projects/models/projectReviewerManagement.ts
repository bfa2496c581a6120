/*
 * Defines a store model around released projects. One effect reads them into the state, and the
 * other sends field updates for released documents to the contract service. The update keeps
 * nothing in the state, so a screen that shows the list must run getReleaseProjectList again
 * afterwards.
 */
import type { User } from '@/admin/access/types';
import { strict as server } from '@/core/documents';
import type { ConditionsPayload, FieldUpdate } from '@/core/documents/types';
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { PROJECT, type ProjectDocument } from '../records';

interface State {
  projectReviewerManagementList: ProjectDocument[];
  validUsersList: User[];
}
const START: State = { projectReviewerManagementList: [], validUsersList: [] };

/**
 * The body of the update request: searchFactors select the documents, and fieldFactors carry the
 * new values. It goes to the service as the caller built it.
 */
interface Change extends Pick<ConditionsPayload, 'searchFactors'> {
  fieldFactors: FieldUpdate[];
}

/** Approved projects, and changes of what may still change in them. */
const projectReviewerManagement = serviceModel('projectReviewerManagement', START, ({ strict }) => ({
  getReleaseProjectList: strict(
    ({ collectionName }: { collectionName: typeof PROJECT.collectionName }) =>
      server.getReleasedDocuments({ ...PROJECT, collectionName }),
    { keep: 'projectReviewerManagementList' },
  ),
  onChange: strict(({ collectionName, multipleCondition }: { collectionName: string; multipleCondition: Change }) =>
    strictRequest(`/api/contract/releasedDocuments/updateFields?collectionName=${collectionName}`, {
      method: 'PUT',
      body: multipleCondition,
    }),
  ),
}));

declare module '@/core/store' {
  interface Models {
    projectReviewerManagement: ShapeOf<typeof projectReviewerManagement>;
  }
}

export default projectReviewerManagement;
