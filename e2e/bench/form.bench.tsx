import { Form, Input } from 'antd';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { Fields } from '@/components/Fields';
import { loadWidgets } from '@/engine/registry';
import SysDocument from '@/forms/SysDocument';
import type { Bench } from './bench';

const NAMES = Array.from({ length: 150 }, (_, at) => `field${at}`);

const field = (at: number): FieldSchema => ({
  type: 'string',
  description: `字段 ${at}`,
  uiSchema: {
    uiWidget: {
      widgetName: 'InputWidget',
      // Every tenth field looks at another one, as customer forms do.
      uiConfig: at % 10 === 9 ? { showExpression: `$:context.props.rootFormData.field${at - 9} != 'x'` } : {},
    },
    rules: at % 5 === 0 ? [{ max: 40, type: 'string', message: '太长' }] : [],
  },
});

const schema: DocumentSchema = {
  type: 'object',
  properties: Object.fromEntries(NAMES.map((name, at) => [name, field(at)])),
  required: NAMES.filter((_, at) => at % 4 === 0),
};
const formData = Object.fromEntries(NAMES.map((name, at) => [name, `值 ${at}`]));

const ByHand = () => (
  <Form initialValues={formData} colon={false}>
    <Fields>
      {NAMES.map((name, at) => (
        <div key={name} className="field">
          <Form.Item
            name={name}
            label={`字段 ${at}`}
            rules={[{ required: at % 4 === 0, message: `字段 ${at}不能为空` }, ...(at % 5 === 0 ? [{ max: 40 }] : [])]}
          >
            <Input placeholder="请输入" />
          </Form.Item>
        </div>
      ))}
    </Fields>
  </Form>
);

const getSchema = () => schema;
const initData = (id: string) => ({ id, uniqueId: id, content: { formData } });

/** The form page with 150 text fields against the same fields written by hand. */
export const bench: Bench = {
  name: 'form',
  prepare: () => loadWidgets(schema),
  ours: () => <SysDocument id="1" getSchema={getSchema} initData={initData} />,
  byHand: () => <ByHand />,
  typeInto: 'input',
};
