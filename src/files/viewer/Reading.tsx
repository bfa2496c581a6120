import { Flex, Spin } from 'antd';

/** Stands in the place of a file until it is there. */
export const Reading = () => (
  <Flex justify="center" style={{ padding: '80px 0' }}>
    <Spin />
  </Flex>
);
