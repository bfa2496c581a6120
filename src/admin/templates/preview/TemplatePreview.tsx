import { Spin } from 'antd';
import { pickBy } from 'lodash-es';
import { Component } from 'react';
import { later } from '@/components/later';
import { getTemplateByCode } from '../service';
import type { DocumentSchema, TemplateRecord } from '../types';
import { conditionNames } from './conditionNames';

// The form page reads its templates from here.
const SysDocument = later(
  () => import('@/forms/SysDocument'),
  () => <Spin />,
);

/** Such a form fills in nothing, takes no numbers, and holds nothing that could be lost. */
const PREVIEW = { __preview: true };

interface Props {
  schema?: TemplateRecord;
}

interface State {
  /** The preview form, reduced to what the template's conditions ask for. */
  schema?: DocumentSchema;
  loading: boolean;
}

/** Shows a template as the form that it makes, or as the preview form that it names. */
export class TemplatePreview extends Component<Props, State> {
  override state: State = { loading: true };

  override async componentDidMount() {
    const template = this.props.schema;
    const previewCode = template?.content.schema?.previewSchemaCode;
    try {
      if (previewCode) this.setState({ schema: await reducedPreview(previewCode, template.uniqueCode) });
    } catch (error) {
      // The user was told; the template's own form is better than none.
      console.error(error);
    }
    this.setState({ loading: false });
  }

  override render() {
    const { schema: template } = this.props;
    const { schema, loading } = this.state;
    if (!template || loading) return <Spin />;
    const shown = schema ? { getSchema: () => schema } : { code: template.uniqueCode };
    return <SysDocument {...shown} refData={PREVIEW} hideButtons />;
  }
}

const ALWAYS_SHOWN = ['custIndustry', 'customerSize'];

async function reducedPreview(previewCode: string, code: string): Promise<DocumentSchema | undefined> {
  const preview = await getTemplateByCode(previewCode);
  const template = await getTemplateByCode(code);
  for (const { uniqueCode, content } of [preview, template]) {
    if (!content?.schema) console.error(`模板加载失败, code: ${uniqueCode}`);
  }
  const schema = preview.content?.schema;
  if (!schema) return undefined;
  const names = new Set([...ALWAYS_SHOWN, ...conditionNames(template)]);
  return { ...schema, properties: pickBy(schema.properties, (_, name) => names.has(name)) };
}
