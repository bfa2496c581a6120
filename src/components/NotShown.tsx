import { Button, Space } from 'antd';
import { trStr } from '@/core/utilsI18n';

/** Stands in the place of a screen, or of a part of one, that can't be loaded or drawn. */
export const NotShown = ({ tryAgain }: { tryAgain: () => void }) => (
  <div role="alert" style={{ padding: '10vh 24px', textAlign: 'center' }}>
    <h3>{trStr('页面无法显示', 'This page cannot be shown')}</h3>
    <p>
      {trStr(
        '请检查网络后重试；如系统刚刚更新，请刷新页面。',
        'Please check your network and try again. If the system has just been updated, reload the page.',
      )}
    </p>
    <Space>
      <Button type="primary" onClick={tryAgain}>
        {trStr('重试', 'Try again')}
      </Button>
      <Button onClick={() => window.location.reload()}>{trStr('刷新页面', 'Reload the page')}</Button>
    </Space>
  </div>
);
