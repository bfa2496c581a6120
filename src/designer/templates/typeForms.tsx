/**
 * Small forms that name and type templates and settings. Whoever shows one puts the kit's `Form` around it and reads the
 * values by the names of the fields.
 */
import { Input, Select } from 'antd';
import { Field } from '@/components/Fields';
import { trStr } from '@/core/utilsI18n';

type Text = readonly [chinese: string, english: string];

interface TypeField {
  name: string;
  label: Text;
  /** Said when the field is empty; without it that is allowed. */
  needed?: Text;
  /** What there is to choose from; the Chinese text is the value. */
  options?: readonly Text[];
  placeholder?: Text;
  maxLength?: number;
}

const TYPE: Text = ['模板类型', 'Kind of template'];
const NAME_IT: Text = ['请输入模板名称', 'Please enter the name of the template'];

/** Templates of lease items and collateral. */
export const LeaseItemSchemaTypeForm = formOf([
  {
    name: 'schemaType',
    label: TYPE,
    needed: TYPE,
    options: [
      ['租赁物基本信息', 'Lease item: basic information'],
      ['租赁物保险信息', 'Lease item: insurance'],
      ['租赁物清单', 'Lease item: list'],
      ['担保品基本信息', 'Collateral: basic information'],
      ['担保品权证信息', 'Collateral: title documents'],
      ['担保品评估信息', 'Collateral: valuation'],
    ],
  },
  {
    name: 'schemaName',
    label: ['模板名称', 'Name'],
    needed: NAME_IT,
    placeholder: ['--请输入英文名称--', '--English name--'],
    maxLength: 50,
  },
]);

export const QuotationTemplateTypeForm = formOf([
  {
    name: 'type',
    label: TYPE,
    needed: ['请选择模板类型', 'Please select the kind of template'],
    options: [['报价基本信息模板', 'Quotation: basic information']],
  },
  { name: 'code', label: ['Code', 'Code'], needed: NAME_IT },
]);

/** A class of data processors with one attribute. */
export const ProcessorClassForm = formOf([
  { name: 'id', label: ['标识', 'Id'] },
  { name: 'name', label: ['名称', 'Name'] },
  { name: 'processorClassName', label: ['方法处理类', 'Class'] },
  { name: 'description', label: ['描述说明', 'Description'] },
  { name: 'attributeName', label: ['属性名', 'Attribute'] },
  { name: 'attributeValue', label: ['属性值', 'Value of the attribute'] },
]);

/** An item with the way in which it is shown. */
export const DisplayItemForm = formOf([
  { name: 'id', label: ['标识', 'Id'], needed: ['标识不能为空!', 'The id cannot be empty!'] },
  { name: 'name', label: ['名称', 'Name'] },
  { name: 'display', label: ['展示名称', 'Shown as'] },
  { name: 'showStyle', label: ['展现方式', 'Way of showing'] },
]);

function formOf(fields: readonly TypeField[]) {
  return () =>
    fields.map(({ name, label, needed, options, placeholder, maxLength }) => (
      <Field
        key={name}
        name={name}
        label={trStr(...label)}
        rules={needed && [{ required: true, whitespace: true, message: trStr(...needed) }]}
      >
        {options ? (
          <Select options={options.map((text) => ({ value: text[0], label: trStr(...text) }))} />
        ) : (
          <Input maxLength={maxLength} placeholder={placeholder && trStr(...placeholder)} />
        )}
      </Field>
    ));
}
