/*
 * Explains networking and records the user's consent when they press the button, then takes them
 * to `nextUrl`. The consent goes through the action queue, and navigation waits for that dispatch
 * to finish.
 */
import './NetworkingOptIn.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { actions as queueActions } from '#app/data/queue/actionQueueService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';

interface NetworkingOptInProps {
  /** Where the user goes once they have consented. */
  nextUrl: string;
  /**
   * Adds a heading above the text. Without it the texts and the button stay the same.
   */
  hasTitle?: boolean;
  className?: string;
}

/** Asks the user to consent to networking. */
export function NetworkingOptIn({ nextUrl, hasTitle, className }: NetworkingOptInProps) {
  const dispatch = useAppDispatch();
  const { history } = useRouter();
  // Returns a promise, so `AsyncButton` can follow the whole run.
  async function allow() {
    // The next page chooses its tab from the consent when it opens.
    await dispatch(queueActions.allowNetworking(true));
    // Not reached if the dispatch rejects, so the user then stays on this page and can press the
    // button again.
    history.push(nextUrl);
  }
  return (
    <div className={classNames('networkingoptin', className)}>
      <i className="medallion velmar-networking" />
      {hasTitle && <AppTextLabel i18n="networking.teaser.title" component="h2" />}
      <AppLabel i18n="networking.teaser" component="p" />
      <AppLabel i18n="networking.teaser.remark" component="p" className="remark bloc-lighttext" />
      <AsyncButton onClick={allow}>
        <AppTextLabel i18n="networking.allow" />
      </AsyncButton>
    </div>
  );
}
