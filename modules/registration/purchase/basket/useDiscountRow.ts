import { useRef, useState } from 'react';

/**
 * Whether a discount code is being typed or checked. Next is refused meanwhile, or the order would be billed without a
 * code that the buyer believes to have given.
 */
export type CodeStatus = 'settled' | 'typed' | 'checking';

/** Connects a sub-step with its `DiscountCodes`. */
export function useDiscountRow() {
  const ref = useRef<HTMLFormElement>(null);
  const [status, setStatus] = useState<CodeStatus>('settled');
  return {
    codeStatus: status,
    rowProps: { ref, onStatus: setStatus },
    /** For a refused press on Next. */
    checkTypedCode() {
      if (status !== 'typed') return;
      ref.current?.requestSubmit();
      // The verdict appears there.
      ref.current?.scrollIntoView({ block: 'center' });
    },
  };
}
