import './EmptyState.css';
import type { ReactNode } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { AppTextLabel } from '../labels/AppTextLabel.tsx';

export interface EmptyStateProps {
  /** An icon class, such as "velmar-calendar". */
  icon?: string | undefined;
  /** The text key of the message. */
  i18n?: string | undefined;
  /** Shown instead of the text of `i18n`. */
  message?: ReactNode;
  /** A button or a link that offers a next step. */
  action?: ReactNode;
  className?: string | undefined;
  role?: 'status' | 'alert' | undefined;
}

/** Takes the place of a list or a panel that has nothing to show. */
export function EmptyState({
  icon = 'velmar-search',
  i18n = 'content.none',
  message,
  action,
  className,
  role = 'status',
}: EmptyStateProps) {
  return (
    <div className={classNames('emptystate', className)} role={role}>
      <i className={classNames('emptystate-icon medallion', icon)} aria-hidden="true" />
      <div className="emptystate-message">{message ?? <AppTextLabel i18n={i18n} />}</div>
      {action && <div className="emptystate-action">{action}</div>}
    </div>
  );
}
