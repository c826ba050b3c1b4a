/*
 * Offers the two answers to a received meeting message and runs the chosen one. The message
 * component supplies accept and decline as functions that build a thunk, so nothing is sent until
 * a click passes that thunk to answer. While it runs, isBusy replaces the buttons with a loader.
 */
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { dataChanged } from '#app/core/user/currentUserSync.ts';
import { useOneAtATime } from '#app/helpers/async/useOneAtATime.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { AppThunk } from '#app/types/state.ts';
import { reportNotSaved } from '../../meetings/failures.ts';
import { ExhibitorAccountSelect, useExhibitorAccounts } from '../../shared/ExhibitorAccountSelect.tsx';
import type { ThreadOptions } from '../thread/threadTypes.ts';

export interface MessageContext {
  threadId: string;
  /** The message's id. */
  id: string;
  isOwn: boolean;
  options: ThreadOptions;
}

type Answer = AppThunk<Promise<unknown>>;

interface AnswerButtonsProps {
  hasExhibitorPicker: boolean;
  /** Undefined disables the button. */
  accept: ((exhibitorAccountId: string | null) => Answer) | undefined;
  decline(): Answer;
}

/** Accepts or declines a meeting request or invitation. */
export function AnswerButtons({ hasExhibitorPicker, accept, decline }: AnswerButtonsProps) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const [firstAccount] = useExhibitorAccounts();
  // Null stands for no exhibitor account. Without the picker it stays null, even if the user has
  // accounts; with it, the first account is preselected.
  const [accountId, setAccountId] = useState((hasExhibitorPicker && firstAccount?.id) || null);
  const { isBusy, run } = useOneAtATime();

  // The order counts: dataChanged follows only when the thunk's promise has resolved. If it
  // rejects, that step is skipped and the failure text is reported instead.
  const answer = (action: Answer, failure: string) =>
    run(async () => {
      try {
        await dispatch(action);
        dispatch(dataChanged());
      } catch (error) {
        reportNotSaved(texts, failure, error);
      }
    });

  // The picker disappears too, but accountId lives in this component and outlasts the loader, so
  // after a failure the same account is still chosen.
  if (isBusy) return <Loader />;
  return (
    <>
      {hasExhibitorPicker && <ExhibitorAccountSelect value={accountId} onChange={setAccountId} />}
      <div className="actions">
        <button
          type="button"
          disabled={!accept}
          onClick={() => accept && answer(accept(accountId), 'accept meeting error')}
        >
          {texts.translate('actions.accept')}
        </button>
        <button type="button" className="lightbtn" onClick={() => answer(decline(), 'decline meeting error')}>
          {texts.translate('actions.deny')}
        </button>
      </div>
    </>
  );
}
