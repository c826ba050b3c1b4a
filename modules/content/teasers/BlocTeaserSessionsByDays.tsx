/*
 * Renders a bloc with a link for each day that `eventDays` derives from the event's details and
 * sessions. Each day is turned into a localised date, given its configured text and style, and
 * drawn with the bloc's item template inside the link.
 */
import './BlocTeaserSessionsByDays.css';
import type { Dayjs } from 'dayjs';
import type { CSSProperties } from 'react';
import { getMoment } from '#app/components/labels/dates.ts';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { textIn } from '#app/helpers/texts/textIn.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Label } from '#app/types/texts.ts';
import { eventDays } from '../shared/eventDays.ts';
import type { TeaserProps } from './teaserTypes.ts';

interface DaysProperties {
  /** By "YYYY-MM-DD". */
  days?: Record<string, { text?: Label; style?: CSSProperties } | undefined>;
}

/** One link per day of the event, to that day's sessions. */
export function BlocTeaserSessionsByDays(props: TeaserProps<DaysProperties>) {
  const { template, bloctemplate, blocState, event, i18n, theme, urlservice } = props;
  // Tolerates a missing `blocState`, since the frame and title render before it is there; only the
  // day links wait for it.
  const { node, customCSS } = getItemNode(blocState?.itemtemplate);
  const renderDay = (date: Dayjs) => {
    // One key serves three uses: the lookup in `days`, the React key and the `timeslotday`
    // parameter of the link. Its format must therefore stay in step with the configured keys.
    const key = date.format('YYYY-MM-DD');
    // A day without configuration is normal and yields neither text nor style.
    const { text, style } = template.properties?.days?.[key] ?? {};
    // An empty translation also falls back to the long date, such as "June 12, 2026" in English.
    const label = textIn(text, i18n.currentLanguageCode) || date.format('LL');
    return (
      <RouterLink
        key={key}
        className="clickable sessionday"
        style={style}
        to={urlservice.pageUrl(`sessions?timeslotday=${key}`)}
      >
        <ItemTemplate
          template={node}
          data={{ date, label, style }}
          datacontext={props.datacontext}
          user={props.user.currentUser}
          page={props.page}
          theme={theme}
          i18n={i18n}
          urlservice={urlservice}
        />
      </RouterLink>
    );
  };
  return (
    <DynamicBloc {...props}>
      <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
      <BlocTitle {...props} className="bloc-header" />
      <div className="bloc-content teasersessionsbydays">
        {blocState &&
          eventDays(event.detail, event.data?.sessions.data).map((day) => renderDay(getMoment(i18n, day)))}
      </div>
    </DynamicBloc>
  );
}
