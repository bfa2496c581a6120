import { Button, Empty } from 'antd';
import { trStr } from '@/core/utilsI18n';

/** Stands in the place of what could not be read, which must not pass for "there is nothing". */
export const ReadFailure = ({ retry }: { retry: () => void }) => (
  <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description={trStr('读取失败', 'Could not be read')}>
    <Button onClick={retry}>{trStr('重试', 'Try again')}</Button>
  </Empty>
);
