import { type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { CanCloseContext, CanCloseGuards } from './CanCloseContext.ts';

export interface CanCloseHandlerProps {
  /** Call its `canClose` before closing the children. */
  ref?: Ref<Pick<CanCloseGuards, 'canClose'>>;
  children?: ReactNode;
}

/** Collects the can-close handlers of its descendants. */
export function CanCloseHandler({ ref, children }: CanCloseHandlerProps) {
  const [guards] = useState(() => new CanCloseGuards());
  useImperativeHandle(ref, () => guards, [guards]);
  return <CanCloseContext value={guards}>{children}</CanCloseContext>;
}
