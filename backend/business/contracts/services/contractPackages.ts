/**
 * The types of contracts, and packages: sets of templates that belong to one kind of deal, and the contracts that are drawn up
 * from such a set together.
 */
import { bodyOf, isRecord, refuseOlder, unprocessable } from '@backend/server/calls';
import type { Call, Routes, Store, Stored } from '@backend/server/contract';
import { isEmpty, uniqBy } from 'lodash-es';
import type { ContractPackage, ContractType, TemplateConfig, TemplatePackage } from '@/business/contracts/packages';
import { RECORDS } from './contractRecords';

const TYPES = '_contract_type';
const TEMPLATE_PACKAGES = '_template_package';
const PACKAGES = '_contract_package';

export const callers = ['OP', 'OPTL', 'Legal'];

/**
 * Where a route passes known(...) as an argument, it runs before the storing function is entered,
 * so an unknown id is refused before anything is written.
 */
export const routes: Routes = {
  'GET /api/contractTypes': ({ internals }) => internals.store.all(TYPES).map(typeIn),
  'POST /api/contractTypes': (call) => storeType(call),
  'PUT /api/contractTypes/:id': (call) => storeType(call, known(call, TYPES)),
  'DELETE /api/contractTypes/:id': (call) => remove(call, TYPES),

  'GET /api/templatePackages': ({ internals: { store } }) => store.all(TEMPLATE_PACKAGES).map(setIn(store)),
  'GET /api/templatePackages/:id': (call) => setIn(call.internals.store)(known(call, TEMPLATE_PACKAGES)),
  'POST /api/templatePackages': (call) => storeSet(call, { name: nameIn(call), templateConfigs: [] }),
  'PUT /api/templatePackages/:id': (call) => storeSet(call, { name: nameIn(call) }, known(call, TEMPLATE_PACKAGES)),
  'PUT /api/templatePackages/:id/configs': (call) =>
    storeSet(call, { templateConfigs: configsIn(call) }, known(call, TEMPLATE_PACKAGES)),
  'DELETE /api/templatePackages/:id': (call) => remove(call, TEMPLATE_PACKAGES),

  'GET /api/contractPackages': ({ internals: { store } }) => store.all(PACKAGES).map(packageIn(store)),
  'GET /api/contractPackages/:id': (call) => packageIn(call.internals.store)(known(call, PACKAGES)),
  'POST /api/contractPackages': (call) => {
    const { store } = call.internals;
    const templatePackageId = textIn(call, 'templatePackageId');
    const set = store.find(TEMPLATE_PACKAGES, templatePackageId);
    if (!set) throw missing();
    // A blank name falls back to that of the set. The name is copied, so renaming the set later
    // doesn't rename the package.
    const name = textIn(call, 'name') || set.content.formData.name;
    return packageIn(store)(store.put(PACKAGES, { content: { formData: { templatePackageId, name } } }, call.user.id));
  },
  // Its contracts stay: each is a record of its own.
  'DELETE /api/contractPackages/:id': (call) => remove(call, PACKAGES),
};

const missing = () => unprocessable('记录不存在，可能已被删除 / The record does not exist, it may have been deleted');

function known({ internals, params }: Call, collection: string): Stored {
  const record = internals.store.find(collection, params.id ?? '');
  if (!record) throw missing();
  return record;
}

/**
 * An id that isn't found throws in known, so the store is only asked to remove a record that
 * exists.
 */
const remove = (call: Call, collection: string) => ({
  count: call.internals.store.remove(collection, [known(call, collection).id]),
});

/**
 * A missing or null field becomes an empty text, and blanks around a value are dropped: ' A1 '
 * gives 'A1', while '  ' counts as not filled in.
 */
const textIn = (call: Call, field: string): string => String(bodyOf(call)[field] ?? '').trim();

function nameIn(call: Call): string {
  const name = textIn(call, 'name');
  if (name) return name;
  throw unprocessable('名称不能为空 / The name is missing');
}

const typeIn = ({ id, content }: Stored) => ({ id, ...content.formData }) as ContractType;

function storeType(call: Call, before?: Stored): ContractType {
  const { store } = call.internals;
  const [code, name, description] = [textIn(call, 'code'), nameIn(call), textIn(call, 'description')];
  if (!code) throw unprocessable('编码不能为空 / The code is missing');
  // A type may keep its own code when it is changed. For a new one before is undefined, so its
  // code is compared with those of all types. The comparison is exact after trimming: 'A1' and
  // 'a1' are two codes.
  if (store.all(TYPES).some((one) => one.id !== before?.id && one.content.formData.code === code)) {
    throw unprocessable('编码已存在 / This code is there already');
  }
  // The form is replaced as a whole, so a description that isn't sent is stored as empty.
  // Spreading before keeps the id, so the same record is written.
  return typeIn(store.put(TYPES, { ...before, content: { formData: { code, name, description } } }, call.user.id));
}

/** Templates are called as they are now; one that was deleted keeps the name under which it was chosen. */
const setIn =
  (store: Store) =>
  ({ id, revision, content: { formData } }: Stored): TemplatePackage => {
    // The current name is looked up at each reading and not written back. A set without
    // templateConfigs reads as an empty list.
    const templateConfigs = ((formData.templateConfigs ?? []) as TemplateConfig[]).map((config) => {
      const name = store.find('contract_template', config.templateId)?.content.name;
      return { ...config, templateName: String(name ?? config.templateName) };
    });
    return { id, templatePackageId: id, revision, name: String(formData.name), templateConfigs };
  };

/**
 * One function serves creating, renaming and changing the templates: fields are laid over the
 * stored form, so a new name leaves templateConfigs alone and new templateConfigs leave the name.
 * refuseOlder has to come before the write, as put would already have replaced the record.
 */
function storeSet(call: Call, fields: Partial<TemplatePackage>, before?: Stored): TemplatePackage {
  const { store } = call.internals;
  refuseOlder(call, before);
  const formData = { ...before?.content.formData, ...fields };
  return setIn(store)(store.put(TEMPLATE_PACKAGES, { ...before, content: { formData } }, call.user.id));
}

function configsIn(call: Call): TemplateConfig[] {
  const { templateConfigs } = bodyOf(call);
  if (!Array.isArray(templateConfigs)) throw unprocessable('应为模板列表 / A list of templates is expected');
  // Each row is rebuilt from four fields, so whatever else was sent is dropped. Only a true
  // boolean makes notNull true; the text 'true' gives false.
  const configs = templateConfigs.filter(isRecord).map(({ templateId, templateName, displayOrder, notNull }) => ({
    templateId: String(templateId ?? ''),
    templateName: String(templateName ?? ''),
    displayOrder: Number(displayOrder),
    notNull: notNull === true,
  }));
  // A displayOrder that is missing or no number becomes NaN, which fails here. An empty list
  // passes, so a set can be emptied.
  const isWhole = configs.every(({ templateId, displayOrder }) => templateId && Number.isFinite(displayOrder));
  // Compared with the length of the list as it was sent, this catches repeated templates and
  // entries that are no records. Three entries of which one is a plain text leave two configs, and
  // 2 is not 3, so the whole list is refused instead of being stored in part.
  if (isWhole && uniqBy(configs, 'templateId').length === templateConfigs.length) return configs;
  throw unprocessable('每个模板只能有一行，且需填写顺序 / Each template has one row, with its place');
}

/**
 * The package holds no list of its contracts: they are the records whose contractPackageId names
 * it, gathered anew at each reading. A contract counts as filled in once its formData has at least
 * one field, whatever the value; without formData it doesn't.
 */
const packageIn =
  (store: Store) =>
  ({ id, createdTime, content: { formData } }: Stored): ContractPackage => ({
    id,
    contractPackageId: id,
    templatePackageId: String(formData.templatePackageId),
    name: String(formData.name),
    createdTime,
    contracts: store
      .all(RECORDS)
      .filter(({ content }) => content.contractPackageId === id)
      .map(({ id: contractId, content }) => ({
        id: contractId,
        name: content.name as string | undefined,
        templateId: content.templateId as string | undefined,
        isFilledIn: !isEmpty(content.formData),
      })),
  });
