import type { ReactNode } from 'react';
import { AppLink } from './AppLink.tsx';

interface PoweredByLinkProps {
  className?: string;
  children: ReactNode;
}

/** Renders plain text if the configuration script has no `poweredByUrl`, as older ones don't. */
export function PoweredByLink(props: PoweredByLinkProps) {
  const url = window.velmar?.config?.poweredByUrl;
  return url ? <AppLink {...props} link={{ url }} /> : <div {...props} />;
}
