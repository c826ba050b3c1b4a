import './BlocContacts.css';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { usePersonSearch, useSearchText } from '../shared/contacts/personSearch.ts';
import { NetworkingTeaser } from '../shared/NetworkingTeaser.tsx';
import { BlocContactsDesktop, BlocContactsSmartphone } from './contactsLayouts.tsx';
import type { ContactsProps } from './contactsTypes.ts';

export { itemTemplateData as blocContactsData } from '#app/pages/itemTemplateData.ts';

/** Milliseconds without typing after which a search starts. */
const searchPause = 300;

/** The older contacts page: search, recommendations, the user's network and invitations. */
export function BlocContacts(props: ContactsProps) {
  const hasConsented = props.user.currentUser?.detail.allowNetworking === true;
  return (
    <DynamicBloc {...props}>
      {hasConsented ? <AdaptativeBlocContacts {...props} /> : <NetworkingTeaser />}
    </DynamicBloc>
  );
}

/** Holds both searches, so that they survive a change of layout. */
function AdaptativeBlocContacts(bloc: ContactsProps) {
  const globalSearch = usePersonSearch(searchPause);
  const contactsSearch = useSearchText(searchPause);
  if (!bloc.visualstate) return null;
  const Layout = bloc.visualstate.includes('M') ? BlocContactsDesktop : BlocContactsSmartphone;
  return <Layout bloc={bloc} globalSearch={globalSearch} contactsSearch={contactsSearch} />;
}
