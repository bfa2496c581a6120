import { DownOutlined, UpOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';

interface Props {
  page: FormPageHandle;
  /** What it says while the form is folded. */
  more?: string;
}

/** Shows or hides the fields that a form can do without at first. */
export function FoldSwitch({ page, more = trStr('展开', 'More') }: Props) {
  const { isCollapse } = page.state;
  return (
    <Button
      type="text"
      icon={isCollapse ? <DownOutlined /> : <UpOutlined />}
      iconPlacement="end"
      onClick={() => page.setState({ isCollapse: !isCollapse })}
    >
      {isCollapse ? more : trStr('收起', 'Less')}
    </Button>
  );
}
