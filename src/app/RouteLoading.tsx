import { Spin } from 'antd';

/** Shown while the code of a screen is on its way. */
export const RouteLoading = () => (
  <div style={{ paddingTop: 100, textAlign: 'center' }}>
    <Spin size="large" />
  </div>
);
