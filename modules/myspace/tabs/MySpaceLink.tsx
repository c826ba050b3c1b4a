import './MySpaceLink.css';
import type { MouseEvent, ReactNode } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { isModifiedClick, RouterLink } from '#app/pages/links/RouterLink.tsx';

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
  const { history } = useRouter();
  // Following the link to the open view would drop its query, such as the discussion, and add a history entry.
  const stayIfOpen = (event: MouseEvent) => {
    if (history.location.pathname === to && !isModifiedClick(event)) event.preventDefault();
  };
  return (
    <RouterLink
      to={to}
      className={classNames('myspace-link', isActive && activeClassName)}
      aria-current={isActive ? 'page' : undefined}
      onClick={stayIfOpen}
    >
      {children}
      {Boolean(badge) && <span className="badge">{badge}</span>}
    </RouterLink>
  );
}
