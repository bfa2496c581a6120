/**
 * One widget by itself, to look at while building it: #/forms/widget?name=InputWidget&config={"maxLength":5}, with the
 * rest of the field's schema in `schema` and a first value in `value`, both as JSON.
 */
import { Card, Form, Switch } from 'antd';
import { useEffect, useState } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import type { UiConfig, WidgetProps } from '@/engine/contract';
import { findWidget, loadWidgets, UnknownWidget } from '@/engine/registry';

/**
 * A parameter that is absent or empty gives undefined, since `JSON.parse` would throw on it, as it
 * does on malformed JSON.
 */
const parse = (text: string | undefined): unknown => (text ? JSON.parse(text) : undefined);

export default function WidgetHarness({ location: { query } }: ScreenProps) {
  const { name = 'InputWidget' } = query;
  const [form] = Form.useForm();
  // The query's value counts for the first drawing only; later changes of the address don't reach
  // the data.
  const [data, setData] = useState<FormValues>({ field: parse(query.value) });
  const [isReadonly, setReadonly] = useState(false);
  const [isLoaded, setLoaded] = useState(false);
  // `uiSchema` comes last, so that one within the `schema` parameter can't displace the widget and
  // settings named in the address.
  const schema: FieldSchema = {
    type: 'string',
    description: name,
    ...(parse(query.schema) as FieldSchema),
    uiSchema: { uiWidget: { widgetName: name, uiConfig: parse(query.config) as UiConfig }, rules: [] },
  };
  // Without a list of dependencies this runs after every drawing, as `schema` is a new object each
  // time. It comes to rest because setting true again changes nothing.
  useEffect(() => void loadWidgets({ properties: { field: schema } }).then(() => setLoaded(true)));
  if (!isLoaded) return null;
  // Looked up only once loading is done; a name that isn't found leads to `UnknownWidget` below.
  const Widget = findWidget(name) as React.ComponentType<WidgetProps> | undefined;
  // Values live twice, in the form and in `data`, and both have to be updated together. Through
  // `rootOnChange` a widget can set fields besides its own, which then show up in the JSON.
  const change = (values: FormValues) => {
    form.setFieldsValue(values);
    setData((before) => ({ ...before, ...values }));
  };
  return (
    <Card
      style={{ maxWidth: 720, margin: 24 }}
      title={name}
      extra={<Switch checked={isReadonly} onChange={setReadonly} checkedChildren="只读" unCheckedChildren="编辑" />}
    >
      <Form form={form} labelCol={{ flex: '140px' }} initialValues={data}>
        {Widget ? (
          <Widget
            schema={schema}
            id="root_field"
            label="field"
            value={data.field}
            required
            readonlyPage={isReadonly}
            onChange={(value) => change({ field: value })}
            rootOnChange={change}
            refData={{}}
            formData={data}
            rootFormData={data}
          />
        ) : (
          <UnknownWidget name={name} label="field" />
        )}
      </Form>
      <pre>{JSON.stringify(data, null, 2)}</pre>
    </Card>
  );
}
