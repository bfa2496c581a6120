import { PlusOutlined } from '@ant-design/icons';
import { Dropdown } from 'antd';
import type { KeyPath } from '../../contract';
import { useEditor } from '../context';
import { editorText } from '../editorText';
import { IconButton } from './IconButton';

interface Props {
  prefix: KeyPath;
  name: string;
}

/** Adds a field behind an object, or inside of it. */
export function AddFieldMenu({ prefix, name }: Props) {
  const { schema } = useEditor().Model;
  const addChild = () => {
    const key = [...prefix, name, 'properties'];
    schema.setOpenValueAction({ key, value: true });
    schema.addChildFieldAction({ key });
  };
  const items = [
    { key: 'sibling', label: editorText('sibling_node'), onClick: () => schema.addFieldAction({ prefix, name }) },
    { key: 'child', label: editorText('child_node'), onClick: addChild },
  ];
  return (
    <Dropdown menu={{ items }} trigger={['click']}>
      <IconButton text={editorText('add_node')} icon={<PlusOutlined />} />
    </Dropdown>
  );
}
