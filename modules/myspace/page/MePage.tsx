/*
 * Shows the signed-in person's page through the shared page template, within a sticky container
 * whose scroll memory is tied to the current path. The person in the store supplies both the key
 * and the entity.
 */
import './MePage.css';
import type { ReactNode } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { type PageRouteProps, TemplatePage } from '#app/pages/page/getPageClass.tsx';
import { useKeyboardScroll } from '#app/pages/page/useKeyboardScroll.ts';
import { useScrollMemory } from '#app/pages/page/useScrollMemory.ts';
import { StickyContainer } from '../sticky/StickyContainer.tsx';

/**
 * Declared outside MePage so that it stays the same component between renders. One created inside
 * would be a new type each time, and React would remount everything below it.
 */
function MePageWrapper({ children }: { children: ReactNode }) {
  const scroller = useScrollMemory(useRouter().route.location.pathname);
  useKeyboardScroll(scroller);
  return (
    <StickyContainer ref={scroller} className="mepagewrapper">
      {children}
    </StickyContainer>
  );
}

/** The user's own page. Its entity is the user, so it opens again when someone signs in. */
export function MePage(props: PageRouteProps) {
  // A new id changes the key, which is what makes React mount the page afresh. Other changes to
  // the person only render it again.
  const person = useAppSelector(({ user }) => user.currentUser?.detail);
  const entity = { entityKind: 'Person', entityid: person?.id, entity: person };
  return (
    <TemplatePage
      {...props}
      key={person?.id}
      className="mepage"
      wrapper={MePageWrapper}
      open={() => ({
        template: 'me',
        allowedOnly: true,
        options: { application: 'companion', contenttype: 'page', ...entity },
      })}
    />
  );
}
