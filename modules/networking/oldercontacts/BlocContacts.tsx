import './BlocContacts.css';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocDataInit } from '#app/types/pages.ts';
import { usePersonSearch, useSearchText } from '../shared/contacts/personSearch.ts';
import { NetworkingTeaser } from '../shared/NetworkingTeaser.tsx';
import { BlocContactsDesktop, BlocContactsSmartphone } from './contactsLayouts.tsx';
import type { ContactsProperties, ContactsProps, ContactsState } from './contactsTypes.ts';

/** Milliseconds without typing after which a search starts. */
const searchPause = 300;

export const blocContactsData: BlocDataInit<ContactsProperties, ContactsState> = (
  _page,
  blocState,
  content,
  state,
) => {
  blocState.itemtemplate = getBlocTemplate(state.event.data, content);
};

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
