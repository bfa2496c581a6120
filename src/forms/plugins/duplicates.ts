/** Values and combinations of values that only one document may hold, asked before a save. */
import { isEmpty } from 'lodash-es';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { holding, type Place } from '@/engine/rules/holding';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { BeforeSaveCall, PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';
import type { Settings } from '@/engine/settings';

/**
 * The place lies flat beside the field names, so taking `fieldNames` out of the params leaves what
 * `holding` needs.
 */
interface ExistsParams extends Place {
  fieldNames: string[];
}

/**
 * Partial, because a stored query may answer a record without content.
 */
type Found = Partial<BusinessDocument>;

/**
 * The stored version of the document being saved doesn't count; otherwise saving it again with an
 * unchanged value would be refused. An empty list gives false.
 */
const holdsAnother = (found: readonly Found[], call: BeforeSaveCall) =>
  found.some((document) => !isOwnDocument(document, call));

/** The fields among those named that are filled in: nothing is taken where nothing was typed. */
const filled = (data: FormValues, names: readonly string[]) =>
  Object.fromEntries(names.filter((name) => data[name]).map((name) => [name, data[name]]));

/** For queries that answer nothing, or a record without content, when there is none. */
export const isAnother = (found: Found | null, call: BeforeSaveCall) =>
  !isEmpty(found?.content) && !isOwnDocument(found as Found, call);

/**
 * `gap` goes into the Chinese text only, since the English one has its own space.
 */
const isAlreadyThere = (what: string, gap = '') =>
  trStr(`${what}${gap}已存在，请重新输入！`, `${what} already exists, please enter another!`);

/** The records of the customer to whom the document belongs. A document without a customer stands beside no others. */
const ofCustomer = async (services: PluginServices, collectionName: string, { data, ...call }: BeforeSaveCall) => {
  const { customerId } = data;
  const place = { serviceName: 'customer', collectionName };
  // Without a customer no query is sent at all.
  const found = isEmptyValue(customerId) ? [] : await holding(services, place, { customerId });
  // The own document must go before the records are reduced to their form data, because the
  // callers then compare plain fields and can no longer tell whose they are.
  return found.filter((document) => !isOwnDocument(document, call)).map(({ content }) => content.formData);
};

/**
 * Compared strictly as text, so a number 3 would not match.
 */
const HANDLER = '3';
const DEBTOR_ACCOUNT = '0';

/**
 * The inner functions return the text of a refusal, or false when there is nothing to object to;
 * `refusing` turns that into the message and the hook's answer. A query that fails rejects the
 * hook, so it never counts as a free value.
 */
export const beforeSave: Rules['beforeSave'] = {
  checkExists: refusing('error', async (call, services) => {
    const { data, schema, params } = call;
    const { fieldNames, ...place } = params as ExistsParams;
    const taken: string[] = [];
    // Each field is asked on its own, one after the other, and the taken ones are gathered before
    // answering. If name 'x' and code 'y' are both taken, by whichever documents, one message
    // names both.
    for (const [name, value] of Object.entries(filled(data, fieldNames))) {
      const field = schema.properties?.[name];
      // A field that the schema doesn't describe appears under its bare name.
      if (holdsAnother(await holding(services, place, { [name]: value }), call))
        taken.push(trStr(field?.description ?? name, field?.enName));
    }
    return taken.length > 0 && isAlreadyThere(taken.join(nameSeparator()));
  }),

  checkNumExists: refusing('error', async (call, services) => {
    const { fieldNames, ...place } = call.params as ExistsParams;
    // One condition for all the fields together, unlike checkExists. Empty fields drop out: with
    // name 'x' and no code, any other document named 'x' refuses the save.
    const condition = filled(call.data, fieldNames);
    // The emptiness check comes first, so a form with none of these fields filled in passes
    // without a query.
    if (!Object.keys(condition).length || !holdsAnother(await holding(services, place, condition), call)) return false;
    return trStr(
      '该账户分类下已存在相同账号，请重新维护！',
      'The same account already exists under this category, please enter another!',
    );
  }),

  checkRepeat: refusing('error', async ({ data, schema, params }, { userName }) => {
    const { listName, fieldName } = params as { listName: string; fieldName: string };
    // A list that is missing or isn't an array counts as having no rows and passes.
    const rows = Array.isArray(data[listName]) ? (data[listName] as FormValues[]) : [];
    const values = rows.map((row) => row[fieldName]);
    // A value is repeated if it first occurs further up. For [1, 2, 1] the last 1 is at 2 and is
    // first found at 0, so `repeated` is 2. The comparison is strict: 1 and '1' differ, but two
    // rows without a value are equal. Only the first repetition is reported.
    const repeated = values.findIndex((value, at) => values.indexOf(value) < at);
    if (repeated < 0) return false;
    const column = schema.properties?.[listName]?.items?.properties?.[fieldName];
    // The values are user ids, so the message shows the user's name. An empty value has nobody to
    // look up.
    const name = values[repeated] ? await userName(String(values[repeated])) : '';
    return isAlreadyThere(`${trStr(column?.description ?? fieldName, column?.enName)} ${name}`, ' ');
  }),

  subjectNumber: refusing('warning', async (call, { strict }) => {
    const { subjectNumber, thirdAndICC } = call.data;
    if (isEmptyValue(subjectNumber)) return false;
    const place = { serviceName: 'archive', collectionName: 'subject_number' };
    // Both fields go to the stored query, even if `thirdAndICC` is undefined; only a missing
    // subject number ends the check early.
    const asked = storedQuery(place, 'subjectNumber', { subjectNumber, thirdAndICC });
    return (
      holdsAnother(await strict.getDocumentsBySqlCodeAndNotPage<Found>(asked), call) &&
      trStr('总帐账号已存在', 'This general-ledger account already exists')
    );
  }),

  /** The code of a stored query. */
  'common/checkSqlConfig': refusing('warning', async (call, services) => {
    const { code } = call.data;
    const place = { serviceName: 'archive', collectionName: 'sql_config' };
    // The order matters: an empty code stops the chain before the query, and the text comes last
    // so that it becomes the result when another document holds the code.
    return (
      !isEmptyValue(code) &&
      holdsAnother(await holding(services, place, { code }), call) &&
      trStr('编号已存在，请修改后重试！', 'The code already exists: change it and try again!')
    );
  }),

  /** One record of sales for each business unit and year of a customer. */
  checkBUAndYear: refusing('warning', async (call, services) => {
    const [bu, year] = salesKey(call.data);
    // A record that lacks the unit or the year can't clash, even with another that lacks the same
    // part.
    if (!bu || !year) return false;
    const others = (await ofCustomer(services, 'customer_sellvolume_info', call)).map(salesKey);
    // Both parts must agree in the same record. They are compared one by one because two arrays
    // are never equal by `===`.
    return (
      others.some((other) => other[0] === bu && other[1] === year) &&
      trStr(`BU为${bu},年份为${year}的销售额信息已存在！`, `The sales of ${bu} in ${year} are already there!`)
    );
  }),

  checkContactRole: refusing('warning', async (call, services) => {
    // Other roles may occur more than once, so they leave before any query. The role is read from
    // the current form data, the customer from `call.data`.
    if (call.state.currentFormData.contactRole !== HANDLER) return false;
    const others = await ofCustomer(services, 'customer_contact_info', call);
    return (
      others.some(({ contactRole }) => contactRole === HANDLER) &&
      trStr('经办人角色的联系人已存在!', 'There is already a contact who handles the business!')
    );
  }),

  /** Customers that belong to DD have one account as debtors. */
  checkAccountSort: refusing('error', async (call, { strict }) => {
    const { data, state } = call;
    // Without customer data on the page this is an empty object, so the customer doesn't count as
    // belonging to DD and the check passes.
    const { isbelongToDD } = (state.refData.custBasicInfo ?? {}) as FormValues;
    if (data.accountSort !== DEBTOR_ACCOUNT || isbelongToDD !== '1' || isEmptyValue(data.customerId)) return false;
    const place = { serviceName: 'customer', collectionName: 'customer_account_info' };
    const { customerId } = data;
    const uniqueId = state.auditFormData?.uniqueId;
    // A stored document hands its own id to a query of its own; a new one has no id to give and
    // uses the query that takes the customer alone.
    const asked = uniqueId
      ? storedQuery(place, 'checkAccountSort1', { customerId, uniqueId })
      : storedQuery(place, 'checkAccountSort', { customerId });
    // This query answers one record or null rather than a list, hence `isAnother` and not
    // `holdsAnother`.
    return (
      isAnother(await strict.getDocumentBySqlCode<Found>(asked), call) &&
      trStr('DD客户只能存在一条债务人账户信息', 'A DD customer may have only one debtor account')
    );
  }),
};

/**
 * Makes 2020, '2020' and ' 2020 ' equal, and turns null or undefined into ''. The hooks above may
 * use it although it is declared below them, because they run only after the module has loaded.
 */
const salesKey = ({ bu, age }: FormValues) => [bu, age].map((part) => String(part ?? '').trim());

/**
 * The keys are paths into a rule's settings and must match what the hooks read from `params`. The
 * hooks have local constants of the same name that hide this one.
 */
const place: Settings = {
  'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'] },
  'params.collectionName': { kind: 'collection', label: ['集合名称', 'Collection'] },
};

/**
 * Only the hooks that read `params` are listed; the others take their fields and collections from
 * the code.
 */
export const settings: RuleSettings = {
  beforeSave: {
    checkExists: {
      ...place,
      'params.fieldNames': { kind: 'fields', label: ['不能重复的字段', 'Fields that must be unique'] },
    },
    checkNumExists: {
      ...place,
      'params.fieldNames': { kind: 'fields', label: ['不能同时重复的字段', 'Fields that must be unique together'] },
    },
    checkRepeat: {
      'params.listName': { kind: 'field', label: ['列表字段', 'List'] },
      'params.fieldName': { kind: 'text', label: ['不能重复的列', 'Column that must be unique'] },
    },
  },
};

/**
 * The keys must equal the hook names in `beforeSave`. The Chinese title comes first, then the
 * English one.
 */
export const titles: RuleTitles = {
  beforeSave: {
    checkExists: ['字段组合未重复', 'Combination of fields is free'],
    checkNumExists: ['编号未重复', 'Number is free'],
    checkRepeat: ['列表中无重复行', 'No row of a list twice'],
    subjectNumber: ['科目编号未重复', 'Subject number is free'],
    'common/checkSqlConfig': ['查询语句代码未重复', 'Code of a stored query is free'],
    checkBUAndYear: ['每个业务单元每年一条销售记录', 'One sales record a year and unit'],
    checkContactRole: ['联系人角色未重复', 'Role of a contact is free'],
    checkAccountSort: ['DD 客户只有一个债务人账户', 'One debtor account for a DD customer'],
  },
};
