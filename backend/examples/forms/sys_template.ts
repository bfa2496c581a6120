import type { TemplateContent } from '@/admin/templates/types';
import { customerSchema } from './parts/customer';

const template = (uniqueCode: string, content: Omit<TemplateContent, 'serviceName' | 'category'>) => ({
  uniqueCode,
  content: { serviceName: 'archive', category: 'customer', ...content },
});

export const examples = [
  template('exampleCustomer', { title: '客户档案', collectionName: 'example_customer', schema: customerSchema }),
];
