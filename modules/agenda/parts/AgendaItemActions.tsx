/*
 * Renders the buttons of an agenda row, chosen by the type of the item behind it. A session is
 * evaluated or removed by dispatching a session action directly, whereas both buttons of a meeting
 * open a modal. Both variants build their buttons from one shared component, which turns the click
 * into the element that the handler receives. Data of another type, or none, renders nothing.
 */
import './AgendaItemActions.css';
import { type MouseEvent, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch, useAppStore } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { Meeting, Session } from '#app/types/records.ts';
import { sessionActions } from '#modules/content/shared/sessionActions.ts';
import { getSessionSurvey } from '#modules/content/shared/sessionHelpers.ts';
import { type AgendaItem, isAlwaysInAgenda } from '../shared/agendaItems.ts';
import { openMeetingModal } from '../shared/meetingModals.ts';

type ActionsProps = ItemTemplateProps<{ properties: { lightButton?: boolean; accentColor?: boolean } }>;

/** The buttons of an agenda row. */
export function AgendaItemActions(props: ActionsProps) {
  // The cast only informs the compiler; the optional chaining below is what lets a row without
  // data fall through to `null`.
  const item = props.data as AgendaItem | null | undefined;
  if (item?.type === 'session') return <AgendaSessionItemActions {...props} session={item.session} />;
  if (item?.type === 'meeting') return <AgendaMeetingItemActions {...props} meeting={item.meeting} />;
  return null;
}

function AgendaSessionItemActions({ session, template, user }: ActionsProps & { session: Session }) {
  const { dispatch, getState } = useAppStore();
  // Read from the store once, when the row mounts. The initialiser isn't run again on later
  // renders, so event data that changes afterwards doesn't add or remove the button.
  const [canEvaluate] = useState(() => {
    const { data } = getState().event;
    return Boolean(data && getSessionSurvey(data, session));
  });
  // Both buttons are conditional, so the container may stay empty, as for a session without a
  // survey that is in the agenda regardless of registration.
  return (
    <div className="agendaitem-actions">
      {canEvaluate && (
        <RowButton
          kind="evaluate"
          template={template}
          textKey="session.evaluate"
          onPress={(button) => dispatch(sessionActions.evaluate(button, session))}
        />
      )}
      {!isAlwaysInAgenda(session, user?.detail.id) && (
        <RowButton
          kind="remove"
          template={template}
          textKey="myagenda.removesession.button"
          onPress={(button) => dispatch(sessionActions.unregister(button, session))}
        />
      )}
    </div>
  );
}

/**
 * Neither handler uses the clicked element: the modals need only the texts, the meeting and the
 * row's `datacontext`.
 */
function AgendaMeetingItemActions({ meeting, template, datacontext }: ActionsProps & { meeting: Meeting }) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  return (
    <div className="agendaitem-actions">
      <RowButton
        kind="evaluate"
        template={template}
        textKey="meeting.evaluate"
        onPress={() => dispatch(openMeetingModal('showMeetingFeedback', texts, meeting, datacontext))}
      />
      {/* Leaving a meeting concerns other people, so it is done from the meeting's detail. */}
      <RowButton
        kind="remove"
        template={template}
        textKey="myagenda.removemeeting.button"
        onPress={() => dispatch(openMeetingModal('showMeetingDetail', texts, meeting, datacontext))}
      />
    </div>
  );
}

/**
 * The keys also type `kind` and end the class name of the button, so `evaluate` gives
 * `btnevaluate`. Renaming one affects the stylesheet too.
 */
const icons = { evaluate: 'velmar velmar-star', remove: 'velmar velmar-cancel' };

interface RowButtonProps extends Pick<ActionsProps, 'template'> {
  kind: keyof typeof icons;
  textKey: string;
  /**
   * What the handler returns, here the result of `dispatch`, is passed on to AsyncButton and must
   * not be dropped.
   */
  onPress(button: Element): unknown;
}

function RowButton({ kind, template, textKey, onPress }: RowButtonProps) {
  const { lightButton, accentColor } = template?.properties ?? {};
  return (
    <AsyncButton
      className={classNames(`btn${kind}`, lightButton && 'lightbtn', accentColor && 'bloc-accent')}
      onClick={(event: MouseEvent) => onPress(claimClick(event))}
    >
      <AppTextLabel i18n={textKey} />
      <i className={icons[kind]} />
    </AsyncButton>
  );
}
