import { useRef } from 'react';
import type { TemplateRecord } from '@/admin/templates/types';
import { businessDate } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import type { OverdueLine } from '../overdue';

/** What the late rents of a contract cost on a day, and what was paid of that. Another screen may name both. */
export default function OverdueCalculationPage({ location }: ScreenProps) {
  const list = useRef<QueryListHandle>(null);
  const { contractId, contractCode, planOverDate = businessDate() } = location.query;
  const calculate = async (): Promise<ListRow[]> => {
    const searched = list.current?.queryFormData ?? {};
    if (!mayAsk(searched)) return [];
    const asked = { contractId: String(searched.contractId), planOverdueDate: String(searched.planOverDate) };
    const lines = await strictRequest<OverdueLine[]>(withQuery('/api/rent/overdue/overdueCalculate', asked));
    // A rent has a line for each receipt that has paid for it.
    return lines.map((line, at) => ({ ...line, id: String(at) }));
  };
  return (
    <QueryList
      key={`${contractId} ${planOverDate}`}
      ref={list}
      queryCode="overdueCalculate"
      initFormData={{ contractId, contractCode, planOverDate }}
      onQuery={calculate}
      // Stopped before it asks, the list doesn't say that nothing is late.
      formProps={{ validate: (form) => mayAsk(form.getFormData()) }}
      wrapSchema={(template) => withFirstQuery(template, Boolean(contractId))}
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
    />
  );
}

function mayAsk({ contractId, planOverDate }: FormValues): boolean {
  if (contractId && planOverDate) return true;
  message.warning(trStr('请选择合同和计算日期', 'Please choose a contract and a day'));
  return false;
}

/** Without a contract there is nothing to ask for yet. */
function withFirstQuery(template: TemplateRecord, isQueryOnInit: boolean): TemplateRecord {
  const { schema } = template.content;
  const listSchema = { ...schema.listSchema, isQueryOnInit };
  return { ...template, content: { ...template.content, schema: { ...schema, listSchema } } };
}
