/*
 * Shows a registered attendee their name, shortcuts, unread notifications, upcoming items and
 * suggested contacts. `BlocMyevent` lays these parts out and decides on the optional ones from the
 * template's properties. The shortcuts and the contacts share one test for networking, so turning
 * it off removes them together. The notifications read their count from the user's data and need
 * no props.
 */
import './BlocMyevent.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { useEventData, useUserData } from '#app/data/storage/useLocalData.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { getTemplateByName } from '#app/pages/pageService.ts';
import { networkingUrls } from '../shared/networkingUrls.ts';
import { BlocTeaserContactsContactComponent, takesPartInNetworking } from './BlocTeaserContacts.tsx';
import type { MyEventProps } from './myEventTypes.ts';
import { UpcomingItems } from './UpcomingItems.tsx';

export { itemTemplateData as blocMyEventData } from '#app/pages/itemTemplateData.ts';

/**
 * Two conditions: the imported check on the event and user props must pass, and this bloc's
 * template must not have turned networking off. It guards the contacts section and two of the
 * shortcuts.
 */
const hasNetworking = (props: MyEventProps) =>
  takesPartInNetworking(props) && !props.template.properties?.disableNetworking;

/** An attendee's dashboard. */
export function BlocMyevent(props: MyEventProps) {
  const { event, user, urlservice, template } = props;
  const { disableIncomingSessions, enableContacts, contactTemplate } = template.properties ?? {};
  // The selector uses `contactTemplate`, so it is a dependency: without it, a change of template
  // name could leave the old item in use.
  const contactItem = useEventData((data) => getTemplateByName(data, contactTemplate), [contactTemplate]);
  const person = user.currentUser?.detail;
  // Nothing is rendered for a visitor or an unregistered user, not even the frame. The check comes
  // after the hooks, whose order must not change between renders.
  if (!person?.isRegistered) return null;
  const profileUrl = networkingUrls.myprofile(event, urlservice);
  // Upcoming items are shown unless they are disabled, while contacts must be enabled explicitly.
  // With no properties at all, the first appear and the second do not.
  return (
    <DynamicBloc {...props}>
      <div className="myevent bloc-content">
        <header>
          <RouterLink className="identity" to={profileUrl}>
            <PersonBubble person={person} />
            <h2>{fullName(person)}</h2>
          </RouterLink>
          <RouterLink className="lightbtn" to={profileUrl}>
            <AppTextLabel i18n="myevent.updateprofile" />
          </RouterLink>
        </header>
        <Shortcuts {...props} />
        <UnreadNotifications />
        {!disableIncomingSessions && <UpcomingItems {...props} />}
        {enableContacts && hasNetworking(props) && (
          <section className="contacts">
            <AppTextLabel i18n="myevent.takecontact" component="h3" />
            <BlocTeaserContactsContactComponent {...props} itemtemplate={contactItem} />
          </section>
        )}
      </div>
    </DynamicBloc>
  );
}

function Shortcuts(props: MyEventProps) {
  const { event, urlservice, template } = props;
  const { disableMyAgenda, disableMyExhibitors, disableMessage } = template.properties ?? {};
  // Comes from the event's configuration, not from the template. If any part of that path is
  // missing it is undefined, and the exhibitors shortcut stays hidden.
  const hasFavorites = event.detail?.configuration?.companion?.useExhibitorFavorites;
  // These are functions, not addresses. They are called with the event and `urlservice` below, and
  // only for the shortcuts that are shown.
  const { myagenda, myexhibitors, recommandations, messages } = networkingUrls;
  // biome-ignore format: one shortcut a line
  const shortcuts = [
    { textKey: 'myevent.myagenda', icon: 'velmar-calendar', url: myagenda, isShown: !disableMyAgenda },
    { textKey: 'myevent.myexhibitors', icon: 'velmar-exhibitor', url: myexhibitors, isShown: hasFavorites && !disableMyExhibitors },
    { textKey: 'myevent.networking', icon: 'velmar-networking', url: recommandations, isShown: hasNetworking(props) },
    { textKey: 'myevent.messages', icon: 'velmar-chat', url: messages, isShown: hasNetworking(props) && !disableMessage },
  ];
  // The flags may be undefined as well as false, and the filter drops both. The order on screen is
  // that of the array, and the text keys serve as React keys, so they must be unique.
  return (
    <div className="shortcuts">
      {shortcuts
        .filter(({ isShown }) => isShown)
        .map(({ textKey, icon, url }) => (
          <RouterLink key={textKey} className="shortcut card" to={url(event, urlservice)}>
            <i className={`${icon} bloc-accent`} />
            <AppTextLabel i18n={textKey} />
          </RouterLink>
        ))}
    </div>
  );
}

/**
 * Kept as its own component, so that it subscribes to the count itself. The button opens the
 * notification centre and does not change the count here.
 */
function UnreadNotifications() {
  const dispatch = useAppDispatch();
  const count = useUserData((data) => data.unreadNotifications, []);
  // Zero and a missing count both hide the button, so "0" is never displayed.
  if (!count) return null;
  return (
    <button
      type="button"
      className="notifs plainbtn"
      onClick={() => dispatch(metadataActions.notifCenter(true))}
    >
      <i className="velmar-bell bloc-accent" />
      <span>
        {count}
        <AppTextLabel i18n="myevent.notifs.notifications" />
      </span>
    </button>
  );
}
