/*
 * Looks up a session's exhibitor stubs in the event's data and renders each record with the
 * enclosing list's template. There is no default renderer as for themes, so without a template
 * nothing is shown.
 */
import type { Session } from '#app/types/records.ts';
import { getExhibitorsByIds } from '../shared/exhibitorsData.ts';
import { type RelationPartProps, useRelatedRenderer } from '../shared/relatedItems.tsx';

/** The exhibitors of a session. It needs the enclosing list's "exhibitortemplate". */
export function SessionItemExhibitors(props: RelationPartProps) {
  const stubs = (props.data as Session | null | undefined)?.exhibitors;
  const eventData = props.datacontext?.eventstate?.data;
  const render = useRelatedRenderer(props, 'exhibitors');
  if (!stubs?.length || !eventData || !render) return null;
  return (
    <div className="sessionexhibitors">
      {getExhibitorsByIds(stubs, eventData).map((exhibitor) => render(exhibitor, 'sessionexhibitoritem'))}
    </div>
  );
}
