/** Runs the functions that a schema names around the storing of a document, each after the one before. */
import type { DocumentSchema, PluginCall } from '@/admin/templates/types';
import type { DocumentContent, FormValues } from '@/core/documents';
import type { Step } from '@/core/steps';
import type { FormPageHandle } from '@/engine/contract';
import type { GeneratorCall } from '@/engine/rules/pluginContract';
import { findRule, loadRules } from '@/engine/rules/plugins';

/** A comparison as the hooks' answers are read: false, 0, "0" and the empty text stop. */
export const stops = (answer: unknown): boolean =>
  answer === false || answer === 0 || (typeof answer === 'string' && Number(answer) === 0);

interface SavingPage extends Pick<FormPageHandle, 'props' | 'state'> {
  /** What a save would store now. */
  readonly dataToStore: FormValues;
  fill: (values: FormValues) => void;
  readonly followUps: FollowUps;
}

/** What the rules of the last check, and of the creation, write into other documents when this one is stored. */
export interface FollowUps {
  beforeSave: Step[];
  beforeCreate: Step[];
  /** What follows from changes that are in the document since the last save. */
  changes: Step[];
}

/** Whether the save may go on. Each hook sees what those before it have filled in. */
export async function beforeSave(schema: DocumentSchema, page: SavingPage): Promise<boolean> {
  if (schema.beforeSave) await loadRules();
  const writes: Step[] = [];
  page.followUps.beforeSave = writes;
  const afterSave = (write: Step) => void writes.push(write);
  for (const { function: name, params } of listOf(schema.beforeSave)) {
    const hook = findRule('beforeSave', name);
    const { dataToStore, props, state, fill } = page;
    const call = { data: { ...dataToStore }, fill, afterSave, schema, params, props, state };
    if (hook && stops(await hook(call))) return false;
  }
  return true;
}

type Chain = 'beforeCreate' | 'initFormData';

const runChain =
  (family: Chain) =>
  async (
    schema: DocumentSchema,
    content: DocumentContent,
    context: GeneratorCall['context'],
    state: GeneratorCall['state'],
    jsonSchemaForm?: object,
    rest?: Pick<GeneratorCall, 'drawn' | 'afterSave'>,
  ): Promise<DocumentContent> => {
    if (schema[family]) await loadRules();
    let current = content;
    for (const { function: name, params } of listOf(schema[family])) {
      const generator = findRule(family, name);
      const call = { data: { ...current }, params, context, state, jsonSchemaForm, ...rest };
      if (generator) current = await generator(call);
    }
    return current;
  };

/** The content of a document that is stored for the first time, with its numbers. */
export const beforeCreate = runChain('beforeCreate');
/** What a new document starts with. */
export const initFormData = runChain('initFormData');

const listOf = (calls: PluginCall[] | undefined): readonly PluginCall[] => (Array.isArray(calls) ? calls : []);
