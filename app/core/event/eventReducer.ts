import { sameId } from '#app/helpers/records/ids.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import type { EventState } from '#app/types/state.ts';
import type { ContentTemplate } from '#app/types/templates.ts';

/** The event that the app shows, if any. */
export const eventReducer = createReducer<EventState>(
  { detail: null, tinyUrl: null, eventid: null },
  {
    EVENT_SETID: (state, { eventid, tenantid, customerid }) => ({ ...state, eventid, tenantid, customerid }),
    EVENT_SETTEMPLATES: (state, { application, templates }) => ({
      ...state,
      apptemplates: { [application]: templates },
    }),
    EVENT_REFRESH: (state) => ({ ...state }),
    EVENT_SET: (state, { event, data, requestManagers, eventReady }) => ({
      ...state,
      detail: event,
      data,
      requestManagers,
      eventReady: eventReady === true,
      eventid: event?.id ?? null,
      tinyUrl: event?.tinyUrl ?? null,
      apptemplates: null,
    }),
    EVENT_ISREADY: (state) => ({ ...state, eventReady: true }),
    EVENT_SETDATA: (state, data) => ({ ...state, data, stamp: new Date() }),
    EVENT_DATACHANGED: (state, { eventData }) => {
      // A sync may finish after another event was opened.
      if (eventData && state.eventid && !sameId(eventData.eventId, state.eventid)) return state;
      // Syncs update the event record in the database; keep the slice pointing at that record.
      const detail = eventData?.eventDetail.findOne({ id: eventData.eventId }) ?? state.detail;
      return { ...state, detail, data: eventData ?? state.data, stamp: new Date() };
    },
    EVENT_SETDETAIL: (state, detail) => ({ ...state, detail }),
    EVENT_ADDORUPDATETEMPLATE: (state, template) => {
      storeTemplate(state, template);
      return state;
    },
  },
);

/** Stores a template sent by an editor in the database that pages read. */
function storeTemplate({ data }: EventState, template: ContentTemplate): void {
  if (!data) return;
  const { application, contentType, tinyUrl } = template;
  const stored = data.templates.findOne({ application, contentType, tinyUrl });
  if (stored) data.templates.update(Object.assign(stored, template));
  else data.templates.insert(template);
  // `save` logs its own failures, and the next save includes this template.
  data.save().catch(() => {});
}
