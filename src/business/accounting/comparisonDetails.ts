/** What one side of a comparison consists of. */
import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';

const SIDES = {
  business: { code: 'businessFinanceCompareDetail', title: ['业务明细', 'Business side'] },
  finance: { code: 'businessFinanceCompareFinDetail', title: ['财务明细', 'Finance side'] },
} as const;

/** The form gets all that the result says, as its data and to refer to. */
export async function openSide(side: keyof typeof SIDES, { content, ...row }: ListRow): Promise<void> {
  const result = { ...row, ...content?.formData };
  await openForm({ ...SIDES[side], readonly: true, size: 'full', props: { appendData: result, refData: result } });
}
