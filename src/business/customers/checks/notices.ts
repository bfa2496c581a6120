/** The notices that tell what a customer lacks, in both languages. */
import { groupBy } from 'lodash-es';
import type { BusinessDocument } from '@/core/documents';
import { langs } from '@/core/utilsI18n';
import type { Company } from '../records';
import type { CheckResult, EmptyField, TooFew } from './missing';

interface Told {
  checkResult: Readonly<Record<string, readonly CheckResult[]>>;
  notifyUserId: string;
  customer: Pick<BusinessDocument<Company>, 'content'>;
}

const quoted = (text = '') => `"${text}"`;
/**
 * Null becomes undefined here because the default of `quoted` applies to undefined only; otherwise
 * a text without a translation would read "null".
 */
const english = (text?: string) => langs(text) ?? undefined;

interface Parts {
  fields: string;
  counts: string;
}

/**
 * Sorts and groups the results for one receiver, while each language brings its own two phrases.
 * An unknown receiver gives two empty texts.
 */
function partsOf(
  { checkResult, notifyUserId }: Told,
  fieldPart: (schemaName: string, fieldNames: string[]) => string,
  countPart: (title: string | undefined, minSize: number) => string,
): Parts {
  const results = checkResult[notifyUserId] ?? [];
  const empty = results.filter((one): one is EmptyField => one.type === 'fieldEmptyCheck');
  const few = results.filter((one): one is TooFew => one.type === 'dataSizeCheck');
  // Fields of the same form share one phrase, so two gaps in one form name that form once.
  const groups = Object.entries(groupBy(empty, 'schemaName'));
  return {
    fields: groups
      .map(([name, group]) =>
        fieldPart(
          name,
          group.map(({ fieldName }) => fieldName),
        ),
      )
      .join(', '),
    counts: few.map(({ schema, minSize }) => countPart(schema.content.title, minSize)).join(', '),
  };
}

export function generateCheckResultMessage(told: Told) {
  const { custName } = told.customer.content.formData;
  const { fields, counts } = partsOf(
    told,
    (schema, names) => `${quoted(schema)}中${quoted(names.join(','))}信息`,
    (title, minSize) => `${quoted(title)}至少${minSize}条信息`,
  );
  // The empty half is dropped before joining, so the linking words appear only when both fields
  // and counts are missing.
  const wanted = [fields, counts].filter(Boolean).join(', 并填写');
  // With nothing wanted the content stays an empty text and doesn't become a request without an
  // object.
  return { title: `客户${quoted(custName)}信息待补充`, content: wanted && `请填写客户${quoted(custName)}下${wanted}` };
}

export function generateEnCheckResultMessage(told: Told) {
  const { custEnglishName } = told.customer.content.formData;
  const { fields, counts } = partsOf(
    told,
    (schema, names) => `${quoted(names.map(english).join(','))} in ${quoted(english(schema))}`,
    (title, minSize) => `at least ${minSize} data of ${quoted(english(title))}`,
  );
  // One field and one count give: "First" in "Customer" and complete at least 2 data of
  // "Contacts". The verb for the first half is put in front below.
  const wanted = [fields, counts].filter(Boolean).join(' and complete ');
  return { enTitle: `Complete customer ${quoted(custEnglishName)}`, enContent: wanted && `Please complete ${wanted}` };
}
