import { type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { CanCloseContext, CanCloseGuards } from './CanCloseContext.ts';

export interface CanCloseHandlerProps {
  /** Whoever wants to close what is inside asks its `canClose`. */
  ref?: Ref<Pick<CanCloseGuards, 'canClose'>>;
  children?: ReactNode;
}

/** Asks what it holds before that is closed. */
export function CanCloseHandler({ ref, children }: CanCloseHandlerProps) {
  const [guards] = useState(() => new CanCloseGuards());
  useImperativeHandle(ref, () => guards, [guards]);
  return <CanCloseContext value={guards}>{children}</CanCloseContext>;
}
