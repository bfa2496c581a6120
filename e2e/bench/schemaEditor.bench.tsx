/*
 * Times the schema editor with a document of 150 fields against simple antd inputs and selects for
 * the same names, descriptions and types. The editor gets the schema as a JSON string, while the
 * plain side reads the field list directly.
 */
import { Input, Select } from 'antd';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { SchemaEditor } from '@/designer/editor/SchemaEditor';
import type { Bench } from './bench';

const fields = Array.from({ length: 150 }, (_, at): [string, FieldSchema] => [
  `field${at}`,
  {
    type: at % 4 === 3 ? 'number' : 'string',
    description: `字段 ${at}`,
    orderNum: at,
    uiSchema: { uiWidget: { widgetName: 'InputWidget', uiConfig: { colspan: 6, showExpression: 'true' } }, rules: [] },
  },
]);
const schema: DocumentSchema = { type: 'object', properties: Object.fromEntries(fields) };

/**
 * Made once, outside any render: a component created anew while drawing would be another type to
 * React, which would then throw away its state and mount it again.
 */
const Editor = SchemaEditor();
const data = JSON.stringify(schema);

const ByHand = () =>
  fields.map(([name, { description, type }]) => (
    <div key={name}>
      <Input defaultValue={name} />
      <Input defaultValue={description} />
      <Select defaultValue={type} options={[{ value: 'string' }, { value: 'number' }]} />
    </div>
  ));

/** The schema editor with 150 fields against plain boxes of the kit. */
export const bench: Bench = {
  name: 'schemaEditor',
  ours: () => <Editor data={data} />,
  byHand: () => <ByHand />,
  typeInto: 'input[data-cell=description], input.ant-input',
};
