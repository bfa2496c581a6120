/** The schemas of leases. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { addSchema, changeSchema, readSchemas, removeSchema, SAVED, type SchemaRecord } from '../schemaModels';

/**
 * activeID is absent until editSchemas sets it. The list starts as an empty array, so a reader can
 * go through it before anything was read.
 */
interface LeaseSchemas {
  activeID?: SchemaRecord['id'];
  leasesSchemaList: readonly SchemaRecord[];
}

/**
 * Has to equal the key of the read effect below, because create, update and delete pass it as
 * their `next`.
 */
const next = 'getSchemasList';

/**
 * An update sends the whole record as the body, its id included, and not only the content.
 */
const leasesSchema = serviceModel(
  'leasesSchema',
  { leasesSchemaList: [] } as LeaseSchemas,
  ({ done }) => ({
    getSchemasList: done(() => readSchemas('lease'), { keep: 'leasesSchemaList' }),
    createSchemas: done((record: SchemaRecord) => addSchema('lease', record), { next }),
    updateSchemas: done((record: SchemaRecord) => changeSchema(record.id, record), { next, say: SAVED }),
    deleteSchemas: done(({ id }: Pick<SchemaRecord, 'id'>) => removeSchema(id), { next }),
  }),
  {
    // Replaces the list alone; activeID stays, even if the new list has no such record.
    setAll: (state: LeaseSchemas, { leasesSchemaList }: Pick<LeaseSchemas, 'leasesSchemaList'>) => ({
      ...state,
      leasesSchemaList,
    }),
    // Stores the id without looking for it in the list; a payload without an id clears the choice.
    editSchemas: (state: LeaseSchemas, { id }: Pick<SchemaRecord, 'id'>) => ({ ...state, activeID: id }),
  },
);

declare module '@/core/store' {
  interface Models {
    leasesSchema: ShapeOf<typeof leasesSchema>;
  }
}
export default leasesSchema;
