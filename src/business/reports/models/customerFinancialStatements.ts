/*
 * Keeps one list of customers' figures and the requests that fill or extend it. Reading everything
 * and reading by a condition share the same state field, so the list on show depends on which of
 * them answered last. Adding a record names the full read as its next step.
 */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface State {
  customerFinancialStatementsList: object[];
}
const LIST = { keep: 'customerFinancialStatementsList' } as const;

/** Figures of customers that another system keeps. */
const customerFinancialStatements = serviceModel(
  'customerFinancialStatements',
  { customerFinancialStatementsList: [] } as State,
  ({ ask, done }) => ({
    apiAll: ask(() => strictRequest<object[]>('/brindova/all'), LIST),
    apiAdd: done(
      ({ newAdd }: { newAdd: object }) =>
        strictRequest('/brindova/add', { method: 'POST', body: newAdd }).then(() => true),
      { next: 'apiAll' },
    ),
    apiQuery: ask(
      ({ queryCondition }: { queryCondition: object }) =>
        strictRequest<object[]>('/brindova/select', { method: 'POST', body: queryCondition }),
      LIST,
    ),
  }),
  {
    // Replaces the list without a request and keeps whatever else the state holds.
    setAll: (state: State, { customerFinancialStatementsList }: State): State => ({
      ...state,
      customerFinancialStatementsList,
    }),
  },
);

/**
 * The type is derived from the model itself, so a changed action shows up wherever the store is
 * used.
 */
declare module '@/core/store' {
  interface Models {
    customerFinancialStatements: ShapeOf<typeof customerFinancialStatements>;
  }
}

export default customerFinancialStatements;
