import { Tooltip, type TooltipProps } from 'antd';
import { type ReactNode, useState } from 'react';

/** A tooltip that shows while the pointer rests on its element, and goes as soon as that is pressed. */
export function HoverTooltip({ children, ...props }: Omit<TooltipProps, 'children'> & { children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Tooltip trigger="hover" open={isOpen} onOpenChange={setOpen} {...props}>
      <span onPointerDownCapture={() => setOpen(false)}>{children}</span>
    </Tooltip>
  );
}
