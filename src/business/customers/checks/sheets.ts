/**
 * What the firm has laid down for the fields of customers, in three sheets of the business rules: who may see and change
 * them, what must be there at which business event, and whom to tell when it isn't.
 */
import { getAllBusinessRuleConfig } from '@/core/lookups';

type Row = Readonly<Record<string, unknown>>;

export interface FieldRule {
  checkTime?: string;
  isCheckMandatory?: unknown;
  notifyRole?: string;
  /** The flag of the field for each role. */
  role: Readonly<Record<string, string>>;
  formDataCondition: Row;
}

interface CountRule {
  /** Values that the counted documents must have, as JSON text. */
  appendCondition?: string;
  minSize?: number | string;
  checkTime?: string;
  isCheck?: string;
  notifyRole?: string;
}

const FIELDS = '客户字段权限配置';
const COUNTS = '客户数据条数检查配置';
const BUTTONS = '客户按钮权限配置';

const TEMPLATE = '模板code';
const FIELD = '字段英文名';
/** The columns of the sheets that mean the same for all roles. */
const NAMED: Record<string, string> = {
  检查时点: 'checkTime',
  检查是否有值: 'isCheckMandatory',
  通知角色: 'notifyRole',
  附加查询条件: 'appendCondition',
  最低条数: 'minSize',
  是否检查: 'isCheck',
};

let sheets: Readonly<Record<string, unknown>> = {};
let fieldRules: Record<string, Record<string, FieldRule>> = {};

/** Until it was called, there are no rules. Reading them again takes no request. */
export async function loadBusinessRuleConfig(): Promise<true> {
  const read = await getAllBusinessRuleConfig();
  if (read !== sheets) {
    sheets = read;
    fieldRules = parseFieldRules();
  }
  return true;
}

export const getBusinessRuleConfig = (ruleName: string): unknown => sheets[ruleName];

/** The rules by template and field. */
export const getCustomerFieldConfig = () => fieldRules;

function parseFieldRules(): typeof fieldRules {
  const rules: typeof fieldRules = {};
  for (const { [TEMPLATE]: code, [FIELD]: field, ...cells } of rowsIn(FIELDS)) {
    const template = rules[String(code)] ?? {};
    rules[String(code)] = template;
    const rule: FieldRule = { role: {}, formDataCondition: {}, ...template[String(field)] };
    for (const [header, value] of Object.entries(cells)) {
      if (NAMED[header]) Object.assign(rule, { [NAMED[header]]: value });
      else if (header.includes('=')) rule.formDataCondition = { ...rule.formDataCondition, [header]: value };
      else rule.role = { ...rule.role, [header]: String(value) };
    }
    template[String(field)] = rule;
  }
  return rules;
}

/** How many documents of each template there must be. */
export const getCustomerDataSizeConfig = (): Record<string, CountRule> =>
  Object.fromEntries(
    rowsIn(COUNTS).map(({ [TEMPLATE]: code, ...cells }) => [
      code,
      Object.fromEntries(Object.entries(cells).map(([header, value]) => [NAMED[header] ?? header, value])),
    ]),
  );

/** By template and button. */
export const getCustomerButtonConfig = (): Record<string, Row> =>
  Object.fromEntries(rowsIn(BUTTONS).map(({ [TEMPLATE]: code, ...buttons }) => [code, buttons]));

/** The rows of a sheet by its headers. The first cell of each is a label; empty cells say nothing. */
function rowsIn(ruleName: string): Row[] {
  const sheet = getBusinessRuleConfig(ruleName);
  const [headers = [], ...rows] = (Array.isArray(sheet) ? sheet : []) as unknown[][];
  return rows.map((row) =>
    Object.fromEntries(
      headers
        .map((header, at) => [String(contentOf(header) ?? ''), contentOf(row[at])] as const)
        .slice(1)
        .filter(([header, value]) => header && value !== undefined && value !== null && value !== ''),
    ),
  );
}

/** Cells with a formula hold its result beside it. */
const contentOf = (cell: unknown): unknown =>
  typeof cell === 'object' && cell !== null && 'result' in cell ? cell.result : cell;
