import { type SessionMessage, sessionMessageApi } from '#app/data/endpoints/sessionMessageApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { escapeHtml } from '#app/helpers/texts/html.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { EntityTeaser } from '../teasers/EntityTeaser.tsx';
import { teaserKinds } from '../teasers/teaserKinds.ts';
import type { TeaserProps } from '../teasers/teaserTypes.ts';

interface MessagesState {
  sessionmessages?: SessionMessage[];
}

async function fetchMessages(requestManagers: RequestManagers, sessionId: string): Promise<SessionMessage[]> {
  const expression = { and: [{ name: 'sessionId', op: 'eq', val: sessionId }] };
  const messages = await sessionMessageApi
    .sessionMessagesDataSource(requestManagers)
    .query({ expression }, ['Person']);
  // Item templates render fields as markup, but a question must read as it was typed.
  return messages.map((message) => ({ ...message, text: escapeHtml(message.text ?? '') }));
}

const onError = (error: unknown) => getLogger('UI').error('error getting session messages', error);

/** The questions asked about the page's session. */
export function BlocTeaserSessionMessages(props: TeaserProps<unknown, MessagesState>) {
  const { update, blocState } = props;
  const { requestManagers } = props.event;
  const sessionId = props.page.context.entityid;
  useAsync(
    async () => {
      if (!requestManagers || !sessionId) return;
      // `update` belongs to this opening of the page, so a late response cannot reach another session.
      update({ sessionmessages: await fetchMessages(requestManagers, sessionId) });
    },
    [requestManagers, sessionId, update],
    { onError },
  );
  return <EntityTeaser {...props} kind={teaserKinds.sessionMessage} items={blocState?.sessionmessages} />;
}
