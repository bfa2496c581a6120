import { createCacher } from './cacher';
import { strict } from './documents';

const cacher = createCacher();

interface BusinessRule {
  ruleName: string;
  config: unknown;
}

/** The configurations of the business rules by rule name. */
export const getAllBusinessRuleConfig = cacher(async (): Promise<Record<string, unknown>> => {
  const rules = await allForms<BusinessRule>('business_rule_config');
  return Object.fromEntries(rules.map(({ ruleName, config }) => [ruleName, config]));
});

interface ImageIcon {
  code: string;
  url: string;
}

/** The addresses of icons by code. The template code only tells one list of icons from another. */
export const getAllImageIcon = cacher(
  async (collectionName: string, _templateCode?: string): Promise<Record<string, string>> => {
    // A screen without its pictures serves better than an exception page in its place.
    const icons = await allForms<ImageIcon>(collectionName);
    return Object.fromEntries(icons.map(({ code, url }) => [code, url]));
  },
);

async function allForms<F extends object>(collectionName: string): Promise<F[]> {
  const asked = { condition: {}, collectionName, serviceName: 'archive' };
  const documents = await strict.getDocuments<{ content?: { formData?: F } }>(asked);
  return documents.flatMap((document) => document.content?.formData ?? []);
}
