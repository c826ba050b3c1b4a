import type { MouseEvent } from 'react';
import { retryAllFailed } from '#app/helpers/async/useAsync.ts';
import { claimClick } from '../controls/claimClick.ts';
import { useI18nResource } from '../labels/I18NStateContext.tsx';

/** Takes the place of a control whose code cannot be fetched, where an `ErrorState` has no room. */
export function RetryButton({ onRetry }: { onRetry(): void }) {
  const { translate } = useI18nResource();
  const retry = (click: MouseEvent) => {
    // Items are often links.
    claimClick(click);
    retryAllFailed();
    onRetry();
  };
  return (
    <button type="button" className="iconbtn" aria-label={translate('actions.retry')} onClick={retry}>
      <i className="velmar-sync" />
    </button>
  );
}
