import { Form, Input } from 'antd';
import { Field } from '@/components/Fields';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { Editor } from './Editor';
import './models/rent-schema';

const EMPTY = { type: 'object', title: '', properties: {} };

/**
 * Title and schema of the rent schema that is chosen in the model `rent-schema`. Whoever shows it puts the kit's `Form`
 * around it and reads `title` and `schema`, which is JSON text.
 */
export function RentSchemaTemplateForm() {
  const chosen = useStore((state) => state['rent-schema'].templateList?.[0]);
  // The editor keeps what it begins with: it comes when there is something to edit.
  if (!chosen) return null;
  const { title = '', schema = EMPTY } = chosen.content ?? {};
  return (
    // Another record is another form.
    <div key={chosen.id}>
      <Field name="title" label={trStr('模板名称', 'Title')} initialValue={title}>
        <Input />
      </Field>
      <Form.Item name="schema" valuePropName="data" initialValue={JSON.stringify(schema)}>
        <Editor />
      </Form.Item>
    </div>
  );
}
