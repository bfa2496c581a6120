/**
 * Administration of organisations, roles, permissions and menus: four trees with the same life. Records are set invalid
 * rather than deleted, and what would break a tree or double a name is refused with a code of its own.
 */

import {
  type AccessRecord,
  branchOf,
  findRecord,
  grantedTo,
  isOfPartners,
  type Role,
  recordsOf,
  treeOf,
} from '@backend/server/access';
import { bodyOf, demand, isRecord, pageOf, result, value } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store, type Who } from '@backend/server/contract';
import { withFields } from '@backend/store/versions';
import { omit } from 'lodash-es';
import type { ResultName } from '@/core/constant';
import { paths } from '@/core/paths';
import { flatTree } from '@/core/trees';
import { keepingAdministrator } from '../administrators';
import { attributesIn } from '../attributes';
import { shownColumns } from '../columns';
import { noteOperation } from '../operations';

/**
 * What sets the four areas apart for saving and checking, so that the same functions can serve
 * them all.
 */
interface Kind {
  collection: 'sys_organization' | 'sys_role' | 'sys_permission' | 'sys_menu';
  /** Fields whose value no two records share, with the refusal. */
  unique: Record<string, ResultName>;
  hasChild: ResultName;
}

/**
 * The keys are more than labels: they are part of the addresses, of the names of rights and of the
 * logged operations, and a body may wrap its record in one. Renaming a key changes all of these.
 * The fields under unique are checked in the order given here.
 */
const KINDS = {
  organization: {
    collection: 'sys_organization',
    unique: { code: 'ORGNIZATIONCODE_EXIST' },
    hasChild: 'HASCHILD_ORGANIZATION',
  },
  role: {
    collection: 'sys_role',
    unique: { roleName: 'ROLENAME_EXIST', code: 'ROLECODE_EXIST' },
    hasChild: 'HASCHILD_ROLE',
  },
  permission: {
    collection: 'sys_permission',
    unique: { name: 'PERMISSIONNAME_EXIST', functionString: 'PERMISSIONSTRING_EXIST' },
    hasChild: 'HASCHILD_PERMISSION',
  },
  menu: { collection: 'sys_menu', unique: { menuPath: 'MENU_PATH_EXIST' }, hasChild: 'HASCHILD_MENU' },
} as const satisfies Record<string, Kind>;

type Area = keyof typeof KINDS;

const ORGANIZATION = '/api/rbac/organization';

export const callers: Record<string, Who> = {
  ...editorsOf('organization', 'organization:add'),
  ...editorsOf('role', 'role:edit'),
  ...editorsOf('permission', 'permission:edit'),
  ...editorsOf('menu', 'menu:edit'),
  [`POST ${ORGANIZATION}/type`]: ['orgType:add'],
  [`PUT ${ORGANIZATION}/type`]: ['organization:edit'],
  others: 'staff',
};

/**
 * The tables are built while the module loads. That works although lifeOf stands further down,
 * because function declarations are hoisted; constants further down are read only when a call
 * comes in.
 */
export const routes: Routes = {
  ...lifeOf('organization', `${ORGANIZATION}/allOrganizationHierarchies`),
  ...lifeOf('role', '/api/rbac/role/allRoleHierarchies'),
  ...lifeOf('permission', paths.permissions),
  ...lifeOf('menu', paths.menus),
  'GET /api/rbac/role/allRoles': (call) => ok(found(call, 'role')),

  [`GET ${ORGANIZATION}/code`]: ({ store, query }: Call) => {
    // The id in the query lets a record that is being edited keep its own code: only a code held
    // by another one is refused.
    const taken = recordsOf(store, 'sys_organization').find(({ code }) => code === query.get('code'));
    return taken && taken.id !== query.get('id') ? result('ORGNIZATIONCODE_EXIST') : ok();
  },
  [`GET ${paths.getRootOrganization}`]: ({ store, user }: Call) => {
    // Invalid organisations are left out before the tree is built. Of the trees, the one that
    // contains the user's current organisation is returned whole, from its root.
    const valid = recordsOf(store, 'sys_organization').filter((one) => one.valid === '1');
    return ok(treeOf(valid).filter((root) => flatTree([root]).some(({ id }) => id === user.organizationId)));
  },
  [`GET ${paths.getOpinionOrganization}`]: (call: Call) => ok(treeOf(found(call, 'organization'))),

  [`GET ${ORGANIZATION}/type`]: (call: Call) => {
    const states = call.query.getAll('valid');
    // The id is spread last so that the document's own id wins over a field of that name.
    const types = call.store.all('sys_organization_type').map(({ id, content }) => ({ ...content.formData, id }));
    return ok(
      pageOf(
        call,
        types.filter((type: AccessRecord) => isAmong(states, type.valid)),
      ),
    );
  },
  [`POST ${ORGANIZATION}/type`]: saveType,
  [`PUT ${ORGANIZATION}/type`]: saveType,

  [`PUT ${paths.updateSort}`]: (call: Call) => {
    const { id, type, ...body } = bodyOf(call);
    // The number comes as it was typed.
    const sort = body.sort === '' ? Number.NaN : Number(body.sort);
    // Users can be sorted as well but are no area of this service, so their collection is named
    // here. An unknown type gives undefined and fails below.
    const kind = type === 'user' ? { collection: 'sys_user' } : KINDS[type as Area];
    const document = kind && typeof id === 'string' && call.store.find(kind.collection, id);
    // '3' passes and so does 0, but '1.5' and '-1' don't. An empty text was turned into NaN above,
    // as Number('') would be 0 and would pass.
    if (!document || !Number.isInteger(sort) || sort < 0) return result('FAILURE');
    // The right depends on the type in the body, so the table of callers can't name it and lets
    // all staff through. This has to stay before the writing.
    demand(call, `${type}:edit`);
    call.internals.store.put(kind.collection, withFields(document, { sort }), call.user.id);
    return ok();
  },
};

/** Only organisations tell making from changing. */
function editorsOf(area: Area, maker: string): Record<string, Who> {
  // Setting a record invalid takes the right to delete, because that is how records are deleted
  // here; making it valid again counts as editing.
  return {
    [`POST /api/rbac/${area}`]: [maker],
    [`PUT /api/rbac/${area}`]: [`${area}:edit`],
    [`PUT /api/rbac/${area}/valid`]: [`${area}:edit`],
    [`PUT /api/rbac/${area}/invalid`]: [`${area}:delete`],
  };
}

/** What all four have in common; `tree` is the address of their hierarchy. */
function lifeOf(area: Area, tree: string): Routes {
  const own = `/api/rbac/${area}`;
  return {
    [`GET ${tree}`]: (call: Call) => ok(treeOf(found(call, area))),
    [`GET ${own}/edit`]: (call: Call) => {
      // Looks in the collection of this area only, so an id from another area fails.
      const record = findRecord(call.store, KINDS[area].collection, value(call, 'id'));
      return record ? ok(described(call.store, area, record)) : result('FAILURE');
    },
    [`POST ${own}`]: (call: Call) => save(call, area, fieldsIn(call, area), 'add'),
    [`PUT ${own}`]: (call: Call) => save(call, area, fieldsIn(call, area), 'edit'),
    // Only the id and the state are handed over; save takes all other fields from the stored
    // record. Even so, the whole record is checked again.
    [`PUT ${own}/valid`]: (call: Call) => save(call, area, { id: bodyOf(call).id, valid: '1' }, 'edit'),
    [`PUT ${own}/invalid`]: (call: Call) => save(call, area, { id: bodyOf(call).id, valid: '0' }, 'delete'),
  };
}

type Fields = Record<string, unknown>;

/** What the server works out itself, or what changes by way of rights.ts only. */
const NOT_SENT = [
  ...['addOrEdit', 'editable', 'children', 'menu', 'createdTime', 'createdUserId'],
  ...['functions', 'menus', 'hiddenColumns', 'rowScopes'],
];

/** The sent fields of the record itself. */
function fieldsIn(call: Call, area: Area): Fields {
  const body = bodyOf(call);
  // The record comes either under the name of its area, as in { role: { … } }, or as the body
  // itself. The attributes are read from the whole body in both cases.
  const { entityPasswordItem, parentId, ...sent } = isRecord(body[area]) ? body[area] : body;
  // Later parts win, so fields of entityPasswordItem replace sent ones of the same name. The
  // parent is set in any case: an edit that leaves it out moves the record to the top.
  return {
    ...omit(sent, NOT_SENT),
    ...(isRecord(entityPasswordItem) && entityPasswordItem),
    ...attributesIn(body),
    // "NO" is the choosers' way to say that there is none.
    parentId: !parentId || parentId === 'NO' ? '' : parentId,
  };
}

function save(call: Call, area: Area, fields: Fields, action: 'add' | 'edit' | 'delete'): unknown {
  const { user, internals } = call;
  const { store } = internals;
  const { collection } = KINDS[area];
  // An id sent while adding is ignored. For the other actions a missing id becomes the text
  // 'undefined', finds nothing and fails.
  const before = action === 'add' ? undefined : store.find(collection, String(fields.id));
  if (action !== 'add' && !before) return result('FAILURE');

  // The stored fields come first and the sent ones over them, so what wasn't sent stays. The id is
  // taken out because the document carries it.
  const { id: _, ...formData } = { ...before?.content.formData, ...fields };
  // Under another name, all business partners would be staff, and the staff of another organisation partners.
  if (before && isOfPartners(before.content.formData) !== isOfPartners(formData)) {
    return result(
      'FAILURE',
      undefined,
      '合作伙伴所在机构的名称不能更改 / The name tells business partners from the staff',
    );
  }
  // The merged record is checked, not just what was sent: making one valid again also fails if its
  // parent is invalid by now. A new record has no id yet and passes an empty one, so it is
  // compared with all the stored ones.
  const refusal = objection(store, KINDS[area], { ...formData, id: before?.id ?? '' });
  if (refusal) return result(refusal);
  const content = { ...before?.content, formData };
  // The put is handed over as a function for keepingAdministrator to run, and the saved document
  // comes back through it.
  const { id } = keepingAdministrator(store, () => store.put(collection, { ...before, content }, user.id));
  // The part before the colon is the area, by which the log finds the collection where the
  // target's name is.
  noteOperation(call, `${area}:${action}`, id);
  return ok({ id });
}

function objection(store: Store, { collection, unique, hasChild }: Kind, record: AccessRecord): ResultName | undefined {
  // The record itself is left out, or it would clash with its own unique values. Invalid ones stay
  // in, so their names and codes remain taken.
  const others = recordsOf(store, collection).filter(({ id }) => id !== record.id);
  for (const [field, refusal] of Object.entries(unique)) {
    // Empty values are not compared, so any number of menus can do without a path.
    if (record[field] && others.some((other) => other[field] === record[field])) return refusal;
  }
  if (record.parentId) {
    // Below itself, a record and all that belongs to it would be in no tree any more.
    for (let id = record.parentId; id; id = others.find((one) => one.id === id)?.parentId ?? '') {
      // Climbs from the new parent to the top. Where A holds B and B holds C, giving A the parent
      // C leads from C to B to A, and the move is refused. An unknown parent ends the climb, and
      // the next check refuses it.
      if (id === record.id) return 'PARENT_ERROR';
    }
    // A parent that doesn't exist and one that is invalid are refused alike.
    if (others.find(({ id }) => id === record.parentId)?.valid !== '1') return 'HASNOPARENT';
  }
  // Looking one level down is enough: the check above lets no record be saved under an invalid
  // parent, so nothing valid is hidden further below.
  if (record.valid === '0' && others.some((one) => one.parentId === record.id && one.valid === '1')) return hasChild;
}

/**
 * One list serves all four areas. Asking for a field that the records of an area don't have finds
 * none of them, since a missing field is compared as an empty text.
 */
const SEARCHED = [
  'organizationName',
  'roleName',
  'code',
  'name',
  'functionString',
  'functionPath',
  'menuPath',
  'description',
];

/** The records that a search asks for: by state, by parts of their texts, below one of them. */
function found(call: Pick<Call, 'store' | 'query' | 'user'>, area: Area): AccessRecord[] {
  const { store, query } = call;
  const records = recordsOf(store, KINDS[area].collection);
  const states = query.getAll('valid');
  // Fields that are missing or empty in the query drop out here. The rest are kept in lower case,
  // so that the search doesn't depend on case.
  const texts = SEARCHED.flatMap((field) => {
    const text = query.get(field)?.toLowerCase();
    return text ? [[field, text] as const] : [];
  });
  const top = query.get('id');
  const below = top ? branchOf(records, top) : undefined;
  // A record has to hold all the texts, each in its own field, while several states are
  // alternatives.
  const wanted = records
    .filter((record) => isAmong(states, record.valid) && (!below || below.has(record.id)))
    .filter((record) =>
      texts.every(([field, text]) =>
        String(record[field] ?? '')
          .toLowerCase()
          .includes(text),
      ),
    )
    .map((record) => described(store, area, record));
  // Comes after described, so that it works on the records as they are answered, with the
  // functions of roles included.
  return shownColumns(call, `${area}:query`, wanted) as AccessRecord[];
}

/**
 * Asking for no state accepts every record. If one is asked for, a record without a state matches
 * none, unlike in the dictionaries, where it counts as valid.
 */
const isAmong = (states: readonly string[], state: unknown) => !states.length || states.some((one) => one === state);

/** A role shows the permissions that it is granted. */
const described = (store: Store, area: Area, record: AccessRecord): AccessRecord =>
  area === 'role'
    ? {
        ...omit(record, ['menus', 'hiddenColumns', 'rowScopes']),
        id: record.id,
        functions: grantedTo(store, 'sys_permission', [record as Role]),
      }
    : record;

function saveType(call: Call): unknown {
  const { id, addOrEdit: _, ...formData } = bodyOf(call);
  // An id that finds a type makes this a change, whichever method was used; PUT insists on it,
  // while POST without a match makes a new type.
  const before = typeof id === 'string' && id ? call.store.find('sys_organization_type', id) : undefined;
  if (call.method === 'PUT' && !before) return result('FAILURE');
  const isTaken = call.store
    .all('sys_organization_type')
    .some((type) => type.id !== before?.id && type.content.formData.name === formData.name);
  if (isTaken) return result('ORGANIZATION_TYPE_NAME_EXIST');
  // For a new type this compares with undefined and can match organisations that have no type, so
  // the result counts only together with before.
  const isUsed = recordsOf(call.store, 'sys_organization').some(
    (one) => one.organizationType === before?.id && one.valid === '1',
  );
  if (before && formData.valid === '0' && isUsed) return result('ORGANIZATION_TYPE_HAS_VALID_ORGANIZATIONS');
  // Fields that weren't sent keep their stored values.
  const all = { ...before?.content.formData, ...formData };
  const saved = { ...before, content: { formData: all } };
  const type = call.internals.store.put('sys_organization_type', saved, call.user.id);
  // Only making a type is noted in the log, not changing one.
  if (!before) noteOperation(call, 'orgType:add', type.id);
  return ok({ id: type.id });
}
