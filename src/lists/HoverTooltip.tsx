import { Tooltip, type TooltipProps } from 'antd';
import { type ReactNode, useState } from 'react';

const NEVER: TooltipProps['trigger'] = [];

/**
 * A tooltip that shows while the pointer rests on its element, and goes as soon as that is pressed. The kit's own waits a
 * moment, so that it would come up after a quick press.
 */
export function HoverTooltip({ children, ...props }: Omit<TooltipProps, 'children'> & { children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <Tooltip trigger={NEVER} open={isOpen} {...props}>
      <span onPointerEnter={() => setOpen(true)} onPointerLeave={close} onPointerDownCapture={close}>
        {children}
      </span>
    </Tooltip>
  );
}
