import type { RouteProps } from '#app/components/router.tsx';
import { isAdmitted, isProtected } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import type { PageInputs } from '#app/types/pages.ts';
import { AppShellEventRoutes } from './AppShellEventRoutes.tsx';
import { AppShellRestrictedEvent } from './AppShellRestrictedEvent.tsx';
import { AppUserMessage } from './AppUserMessage.tsx';
import { layoutClasses } from './layoutClasses.ts';
import type { ShellTemplates } from './useShellTemplates.ts';

export type AppShellEventProps = PageInputs & RouteProps & ShellTemplates;

/** The layout of an event that is ready, or what a stranger sees of one that is for its own people. */
export function AppShellEvent(props: AppShellEventProps) {
  const { event, user, location } = props;
  const { detail } = event;
  if (!detail || (isProtected(detail) && !isAdmitted(user.currentUser?.detail))) {
    return <AppShellRestrictedEvent {...props} />;
  }
  const isChromeless = Boolean(new URLSearchParams(location.search).get('_chromeless'));
  return (
    <div className={classNames(layoutClasses(), isChromeless && 'chromeless', `event-${detail.id}`)}>
      <div className="app-content">
        <AppShellEventRoutes {...props} />
      </div>
      <AppUserMessage event={event} />
    </div>
  );
}
