import './MySpaceLink.css';
import type { ReactNode } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';

interface MySpaceLinkProps {
  to: string;
  isActive: boolean;
  activeClassName: string;
  /** 0 shows no badge. */
  badge: number | undefined;
  children: ReactNode;
}

/** An entry of the menu or of a tab header. */
export function MySpaceLink({ to, isActive, activeClassName, badge, children }: MySpaceLinkProps) {
  return (
    <RouterLink
      to={to}
      className={classNames('myspace-link', isActive && activeClassName)}
      aria-current={isActive ? 'page' : undefined}
    >
      {children}
      {Boolean(badge) && <span className="badge">{badge}</span>}
    </RouterLink>
  );
}
