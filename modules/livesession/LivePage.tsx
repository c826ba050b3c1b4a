import './LivePage.css';
import './texts/register.ts';
import { type ComponentType, useMemo } from 'react';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { Page } from '#app/pages/page/Page.tsx';
import { useSlices } from '#app/pages/useSlices.ts';
import { createLiveDatasource, type LiveSource } from './data/liveDatasource.ts';

interface LivePageProps extends Pick<PageRouteProps, 'match'> {
  className: string;
  content: ComponentType<LiveSource>;
}

/** The page around the player or the second screen. Another live in the URL starts its content afresh. */
export function LivePage({ match, className, content: Content }: LivePageProps) {
  const slices = useSlices();
  const { eventid, requestManagers } = slices.event;
  // Record ids are lower case, but links may use any case.
  const livesessionid = (match.params.livesessionid ?? '').toLowerCase();
  const datasource = useMemo(
    () => requestManagers && createLiveDatasource(requestManagers),
    [requestManagers],
  );
  return (
    <Page {...slices} className={className}>
      {datasource && eventid && (
        <Content
          key={livesessionid}
          datasource={datasource}
          eventid={eventid}
          livesessionid={livesessionid}
        />
      )}
    </Page>
  );
}
