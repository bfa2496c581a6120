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
  const addChild = useAddChild([...prefix, name]);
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

/** Adds a field where there is no "behind": to the whole template, or to the rows of a list. */
export function AddChildButton({ path }: { path: KeyPath }) {
  return <IconButton text={editorText('add_child_node')} icon={<PlusOutlined />} onClick={useAddChild(path)} />;
}

function useAddChild(path: KeyPath): () => void {
  const { schema } = useEditor().Model;
  return () => {
    const key = [...path, 'properties'];
    schema.setOpenValueAction({ key, value: true });
    schema.addChildFieldAction({ key });
  };
}
