import { retryAllFailed } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { AsyncButton } from '../controls/AsyncButton.tsx';
import { AppTextLabel } from '../labels/AppTextLabel.tsx';
import { EmptyState, type EmptyStateProps } from './EmptyState.tsx';

export interface ErrorStateProps extends Omit<EmptyStateProps, 'action' | 'role'> {
  /** Adds a retry button, which is busy while a returned promise is pending. */
  onRetry?: (() => unknown) | undefined;
}

/** Takes the place of content that failed to load. */
export function ErrorState({
  icon = 'velmar-warning',
  i18n = 'error.dataload',
  message,
  className,
  onRetry,
}: ErrorStateProps) {
  const retry = () => {
    retryAllFailed();
    return onRetry?.();
  };
  return (
    <EmptyState
      role="alert"
      className={classNames('errorstate', className)}
      icon={icon}
      i18n={i18n}
      message={message}
      action={
        onRetry && (
          <AsyncButton onClick={retry}>
            <AppTextLabel i18n="actions.retry" />
          </AsyncButton>
        )
      }
    />
  );
}
