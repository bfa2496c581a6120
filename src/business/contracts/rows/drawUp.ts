import { stepOf, type TemplateRequest } from '@/files/office/request';
import { makeDocument } from '@/files/office/road';
import type { ContractRow } from './records';
import { type Asked, standingsOf } from './standing';

/** Writes the texts that are missing, or say what counts no more. Answers the first contract that can't be written. */
export async function drawUp(rows: readonly ContractRow[], asked: Asked): Promise<ContractRow | undefined> {
  const standings = await standingsOf(rows, asked);
  for (const row of rows) {
    const { text, written } = standings.get(row.id) ?? {};
    if (text === 'current') continue;
    if (!written?.templateSign) return row;
    if (!(await makeDocument({ ...stepOf(asked.place), ...(written as TemplateRequest) }))) return row;
  }
  return undefined;
}
