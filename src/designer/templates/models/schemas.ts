/** The schemas of contracts. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { addSchema, changeSchema, DELETED, readSchemas, removeSchema, SAVED, type SchemaRecord } from '../schemaModels';

/**
 * schemaOne is undefined at the start and again after getSchemasOne; the list is never undefined
 * at the start, only empty.
 */
interface ContractSchemas {
  schemaList: readonly SchemaRecord[];
  schemaOne?: SchemaRecord;
}

/**
 * Only `id` goes into the request; the callback is no part of it.
 */
interface Wanted {
  id: string;
  callback?: (schema: SchemaRecord) => unknown;
}

/**
 * Used by create and delete. The update doesn't name it, so it asks for no new reading of the
 * list.
 */
const next = 'getSchemasList';

/**
 * An update splits the record: the id goes into the address and only `content` becomes the body. A
 * delete takes the bare id, not an object that holds it.
 */
const schemas = serviceModel(
  'schemas',
  { schemaList: [] } as ContractSchemas,
  ({ ask, done }) => ({
    getSchemasList: done(() => readSchemas('contract'), { keep: 'schemaList' }),
    createSchemas: done((record: SchemaRecord) => addSchema('contract', record), { next, say: SAVED }),
    updateSchemas: done(({ id, content }: SchemaRecord) => changeSchema(id, content), { say: SAVED }),
    deleteSchemas: done((id: string) => removeSchema(id), { next, say: DELETED }),
    getSchemas: ask(
      ({ id }: Wanted) => strictRequest<SchemaRecord>(`/api/archive/schema?id=${encodeURIComponent(id)}`),
      { keep: 'schemaOne' },
    ),
  }),
  {
    setAll: (state: ContractSchemas, { schemaList }: Pick<ContractSchemas, 'schemaList'>) => ({ ...state, schemaList }),
    // Replaces the single schema and leaves the list alone.
    setAll1: (state: ContractSchemas, { schemaOne }: Pick<ContractSchemas, 'schemaOne'>) => ({ ...state, schemaOne }),
    // Clears the single schema and requests nothing; the list stays.
    getSchemasOne: (state: ContractSchemas, _: undefined) => ({ ...state, schemaOne: undefined }),
  },
);

declare module '@/core/store' {
  interface Models {
    schemas: ShapeOf<typeof schemas>;
  }
}
export default schemas;
