import { configOf, fieldsInOrder, nameFieldOf, numberFieldOf, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import type { Deleted } from '@/components/askToDelete';
import { formatAmount } from '@/core/money';
import type { ListRow } from './contract';

/**
 * What people call a row by: its name and its number. Where a neighbour has the same ones, or there is no number, its date
 * and its amount tell it apart.
 */
export function recordNameOf(row: ListRow, schema: DocumentSchema, neighbours: readonly ListRow[] = []): Deleted {
  const fields = fieldsInOrder(schema);
  const [name = '', number = ''] = [nameFieldOf(schema), numberFieldOf(schema)];
  const [date = ''] = fields.find(([, field]) => /Date|Month|Time/.test(widgetNameOf(field) ?? '')) ?? [];
  const [amount = ''] = fields.find(([, field]) => field.type === 'number' && configOf(field).precision) ?? [];
  const textsOf = ({ content, ...flat }: ListRow) => {
    const data = content?.formData ?? flat;
    const textOf = (field: string) => (typeof data[field] === 'string' ? data[field] : '');
    return [
      textOf(name),
      textOf(number),
      textOf(date),
      typeof data[amount] === 'number' ? formatAmount(data[amount]) : '',
    ];
  };
  const texts = textsOf(row);
  const others = neighbours.filter((one) => one !== row).map(textsOf);
  const isToldApart = (upTo: number) =>
    Boolean(texts[1]) && !others.some((other) => texts.slice(0, upTo).every((text, at) => text === other[at]));
  const end = [2, 3].find(isToldApart) ?? texts.length;
  // Some are called by their number.
  const further = texts.slice(1, end).filter((text) => text && text !== texts[0]);
  return { name: texts[0] ?? '', number: further.join('　') };
}
