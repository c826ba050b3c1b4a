/*
 * Renders a row of buttons for a person in a list. The situation between the user and the person
 * goes through `getItemActions`, whose names select entries from a table of texts, icons and thunk
 * creators. A click dispatches the selected thunk with that person, so the rules decide what is
 * offered and this code only how it looks and what it starts.
 */
import './ContactItemActions.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { actions as queueActions } from '#app/data/queue/actionQueueService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { Person } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { getItemActions } from './personActionRules.ts';
import { openDiscussionWith, requestMeetingWith } from './personThunks.ts';
import { useSituation } from './useSituation.ts';

interface ItemButton {
  textKey: string;
  icon: string;
  className: string;
  action(person: Person): AppThunk<unknown>;
}

/**
 * The key type is taken from what `getItemActions` can return, so a new action in the rules does
 * not compile until it has a button here.
 */
const buttons: Record<ReturnType<typeof getItemActions>[number], ItemButton> = {
  message: {
    textKey: 'networking.contactitem.sendmessage',
    icon: 'velmar-chat',
    className: 'sendmessage',
    action: openDiscussionWith,
  },
  meeting: {
    textKey: 'networking.contactitem.meetingrequest',
    icon: 'velmar-calendar',
    className: 'sendmeetingrequest',
    action: requestMeetingWith,
  },
  request: {
    textKey: 'networking.contactitem.contactrequest',
    icon: 'velmar-chat',
    className: 'addcontactrequest',
    action: (person) => contactRequestActions.addRequestModal(null, person),
  },
  ignore: {
    textKey: 'networking.contactitem.removefromreco',
    icon: 'velmar-dialog-cancel',
    className: 'removefromrecos',
    action: ({ id }) => queueActions.removeFromRecommandations(id),
  },
};

/** The networking buttons of a person's item. */
export function ContactItemActions({ data, className }: ItemTemplateProps) {
  // The check for data stays outside `Buttons`, whose hooks need a person and must run in the same
  // order on every render.
  return data ? <Buttons person={data as Person} className={className} /> : null;
}

function Buttons({ person, className }: { person: Person; className: string | undefined }) {
  const dispatch = useAppDispatch();
  const situation = useSituation(person);
  // The order of the names is the order on screen: a recommended stranger gives request, then
  // ignore. A visitor has no situation and gets an empty section.
  const shown = situation ? getItemActions(situation).map((name) => buttons[name]) : [];
  return (
    <section className={classNames('contactitemactions', className)}>
      {shown.map(({ textKey, icon, className, action }) => (
        <AsyncButton
          key={className}
          className={`lightbtn ${className}`}
          onClick={(event) => {
            claimClick(event);
            // Returning the result hands the promise of an asynchronous action to `AsyncButton`,
            // which could not know when it ends otherwise.
            return dispatch(action(person));
          }}
        >
          <i className={icon} />
          <AppTextLabel i18n={textKey} />
        </AsyncButton>
      ))}
    </section>
  );
}
