/** Several assets get the same class. What a colleague has said of them since they were listed is asked about first. */

import { pick } from 'lodash-es';
import { demandTemplate } from '@/admin/templates';
import { formFields, strict, where } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { mayOverwrite } from '@/engine/mayOverwrite';
import { type Classified, RECOGNITIONS, type Recognition } from './records';

export const RESULT_FORM = 'assetsRecognitionResult';

const SAID = ['riskResult', 'reason'] as const;
type Said = Pick<Recognition, (typeof SAID)[number]>;

export async function classifyAll(rows: readonly Classified[], typed: Said): Promise<void> {
  const ids = rows.map(({ uniqueIdCur }) => uniqueIdCur);
  const stored = await strict.getDocumentsByIds({ ...RECOGNITIONS, ids });
  const others = stored.filter(({ uniqueId, revision, content }) => {
    const row = rows.find(({ uniqueIdCur }) => uniqueIdCur === uniqueId);
    // Not every server tells the revision with its rows.
    return row?.revision ? row.revision !== revision : row?.riskResultCur !== content.formData.riskResult;
  });
  const assets = (saidOf: (document: (typeof stored)[number]) => object) => ({
    assets: others.map((one) => ({ id: one.uniqueId, name: one.content.formData.loanNum, ...saidOf(one) })),
  });
  const sides = {
    before: assets(() => ANOTHER),
    mine: assets(() => pick(typed, SAID)),
    theirs: assets(({ content }) => pick(content.formData, SAID)),
  };
  if (!(await mayOverwrite(sides, await schemaOfAssets()))) throw changed();

  // Somebody may be faster even now.
  const revision = stored.flatMap((one) => one.revision ?? []);
  const reply = await strict.updateFields({
    ...RECOGNITIONS,
    searchFactors: where({ uniqueId: ids, ...(revision.length && { revision }) }, 'in'),
    fieldFactors: formFields({ riskResult: typed.riskResult, reason: typed.reason }),
  });
  const { count = ids.length } = (reply ?? {}) as { count?: number };
  if (count < ids.length) throw changed();
}

/** What is typed is meant, also where it says the same as the list. */
const ANOTHER = { riskResult: false, reason: false };

const changed = () => new RequestFailure('refused', { said: trStr('已被他人修改', 'Somebody else has changed it') });

/** Its disputes are told in the words of the form. */
async function schemaOfAssets() {
  const { properties } = (await demandTemplate(RESULT_FORM)).content.schema;
  const items = { properties: { name: {}, ...properties } };
  return { properties: { assets: { description: '资产', enName: 'Asset', type: 'array' as const, items } } };
}
