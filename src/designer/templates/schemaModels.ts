/** What the models over schema records share. All of them change and delete through the archive service. */
import { type RequestOptions, strictRequest } from '@/core/request';
import { serviceModel } from '@/core/store/serviceModel';

/**
 * The id is optional because a record that is still to be added may have none.
 */
export interface SchemaRecord {
  id?: string | number;
  uniqueCode?: string;
  content?: { title?: string; schema?: object; [key: string]: unknown };
}

export const SAVED = ['保存成功!'] as const;
const ADDED = ['添加成功！', 'Added'] as const;
export const DELETED = ['删除成功！', 'Deleted'] as const;

/**
 * The shared body of the three writes below, which differ in method, path and body.
 */
const write = (method: RequestOptions['method'], path: string, body: unknown) => strictRequest(path, { method, body });

/**
 * The service becomes part of the path: 'lease' reads "/api/lease/schemas", while adding uses the
 * singular "/schema".
 */
export const readSchemas = (service: string) => strictRequest<SchemaRecord[]>(`/api/${service}/schemas`);
export const addSchema = (service: string, record: SchemaRecord) => write('POST', `/api/${service}/schema`, record);
/**
 * Takes no service, only the id. The body is whatever the caller passes: some models send the
 * whole record, another only its content. addressOf is declared further down, which works because
 * it is read when this function is called, after the module has loaded.
 */
export const changeSchema = (id: SchemaRecord['id'], body: unknown) => write('PUT', addressOf(id), body);
/**
 * The id goes out twice, in the address and in the body.
 */
export const removeSchema = (id: SchemaRecord['id']) => write('DELETE', addressOf(id), { id });

/**
 * The number 7 gives "?id=7". A missing id leaves the value empty instead of sending the word
 * "undefined".
 */
const addressOf = (id: SchemaRecord['id']) => `/api/archive/schema?id=${encodeURIComponent(String(id ?? ''))}`;

/**
 * typeActiveID and templateList are set together by setTypeActiveID and are absent before its
 * first call.
 */
interface ChosenSchema {
  typeList: readonly SchemaRecord[];
  typeActiveID?: SchemaRecord['id'];
  /** The chosen record alone. */
  templateList?: readonly SchemaRecord[];
}

/** The schema records of the archive service, one of which is chosen. */
export const schemaTypes = (namespace: string) =>
  serviceModel(
    namespace,
    { typeList: [] } as ChosenSchema,
    ({ done }) => ({
      apiAll: done(() => readSchemas('archive'), { keep: 'typeList' }),
      apiAdd: done(({ addSchema: record }: { addSchema: SchemaRecord }) => addSchema('archive', record), {
        next: 'apiAll',
        say: ADDED,
      }),
      apiModify: done(
        ({ modifySchema }: { modifySchema: SchemaRecord }) => changeSchema(modifySchema.id, modifySchema),
        {
          next: 'apiAll',
          say: SAVED,
        },
      ),
      apiDelete: done(({ delSchema }: { delSchema: SchemaRecord['id'] }) => removeSchema(delSchema), {
        next: 'apiAll',
        say: DELETED,
      }),
    }),
    {
      // Leaves the choice as it was; templateList may still hold a record of the earlier list.
      setAll: (state: ChosenSchema, { typeList }: Pick<ChosenSchema, 'typeList'>) => ({ ...state, typeList }),
      // Filters the list of this moment, so a later list doesn't change templateList until an id
      // is set again. The comparison is strict: 7 doesn't find "7", and an unknown id gives an
      // empty array.
      setTypeActiveID: (state: ChosenSchema, { id }: { id: SchemaRecord['id'] }) => ({
        ...state,
        typeActiveID: id,
        templateList: state.typeList.filter((record) => record.id === id),
      }),
    },
  );
