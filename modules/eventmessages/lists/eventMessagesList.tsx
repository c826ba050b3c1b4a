import { useEffect } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { Loader } from '#app/components/controls/Loader.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { syncActions } from '#app/core/event/eventService.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ListControls, ListFeature, ListFeatureProps } from '#app/lists/blocs/listFeature.ts';
import type { ListOptions } from '#app/lists/listTypes.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { type AskQuestionModalOptions, askModal } from '../send/askModal.ts';
import { filterEventMessages, type MessageSelection } from './filterEventMessages.ts';

interface MessageListProperties extends MessageSelection {
  emptyMessage?: LanguageBag;
  askQuestionLabel?: LanguageBag;
  askQuestionModal?: AskQuestionModalOptions;
}

const onError = (error: unknown) =>
  getLogger('Data').warn('showing the stored messages without a sync', error);

/**
 * The stored messages show at once, and again after each sync: on opening, once a posted message is sent, and after a
 * rebuild of the event's database.
 */
function useMessageListProps(
  { template, event }: ListFeatureProps<MessageListProperties, unknown>,
  { reload }: ListControls,
): ListOptions {
  const { emptyMessage, askQuestionLabel, askQuestionModal } = template.properties ?? {};
  const dispatch = useAppDispatch();
  const i18n = useI18nResource();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a rebuilt database still has the old messages
  const sync = useAsync(
    async () => {
      await dispatch(syncActions.syncEventMessages());
      // Before the sync counts as done: a list without items would say for a moment that there are none.
      reload();
    },
    [dispatch, reload, event.data],
    { onError },
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: the stamp tells that the database has changed
  useEffect(reload, [event.stamp, sync.status]);
  return {
    globalActionTitle: i18n.translateCustom('sendeventmessage.button.title', askQuestionLabel),
    globalActionClick(click) {
      dispatch(askModal(claimClick(click), i18n, askQuestionModal));
    },
    onGetNoItem() {
      if (sync.status === 'loading') return <Loader />;
      if (sync.status === 'error') return <ErrorState onRetry={sync.retry} />;
      const message = (
        <DynLabel
          component="div"
          className="message-text bloc-lighttext"
          i18n={emptyMessage}
          textKey="alleventmessages.empty"
        />
      );
      return <EmptyState className="message" icon="velmar-message-circle" message={message} />;
    },
  };
}

/** The list of messages, for both generations of list blocs. */
export const eventMessagesList: ListFeature<MessageListProperties> = {
  entityname: 'EventMessage',
  source: { select: filterEventMessages },
  defaultPageSize: 80,
  defaultAlign: 'left',
  itemClassName: 'eventmessage-item',
  listPath: 'eventmessages',
  useListProps: useMessageListProps,
};
