import { WarningOutlined } from '@ant-design/icons';
import { Button, Empty } from 'antd';
import { trStr } from '@/core/utilsI18n';

interface Props {
  retry: () => void;
  /** What the server or the network said. */
  reason?: string;
}

/** Stands in the place of what could not be read, which must not pass for "there is nothing". */
export const ReadFailure = ({ retry, reason }: Props) => (
  <Empty
    image={<WarningOutlined style={{ fontSize: 32, opacity: 0.35 }} />}
    styles={{ image: { height: 40 } }}
    description={trStr('读取失败', 'Could not be read') + (reason ? trStr('：', ': ') + reason : '')}
  >
    <Button onClick={retry}>{trStr('重试', 'Try again')}</Button>
  </Empty>
);
