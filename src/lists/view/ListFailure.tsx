import { Button, Result } from 'antd';
import { trStr } from '@/core/utilsI18n';

/** Stands where rows would: a list that could not be read must not pass for an empty one. */
export const ListFailure = ({ failure, retry }: { failure: Error; retry: () => void }) => (
  <Result
    className="list-failure"
    status="warning"
    title={trStr('数据加载失败', 'The data could not be loaded')}
    subTitle={failure.message}
    extra={<Button onClick={retry}>{trStr('重试', 'Try again')}</Button>}
  />
);
