import { PlayCircleOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import type { ReactNode } from 'react';
import { isPhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';

/** A list has the button that starts a process among those of its search, which a phone folds away: there it gets another. */
export const withStartOnPhone =
  (start: () => unknown) =>
  (buttons: ReactNode[]): ReactNode[] =>
    isPhone()
      ? [
          ...buttons,
          <Button key="start" type="primary" icon={<PlayCircleOutlined />} onClick={() => void start()}>
            {trStr('发起流程', 'Start the process')}
          </Button>,
        ]
      : buttons;
