import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';

/** Tells why a wizard cannot go on, and leads back to its first step. */
export function DeadEnd({ i18n, onBack }: { i18n: string; onBack(): void }) {
  return (
    <EmptyState
      role="alert"
      icon="velmar-warning"
      i18n={i18n}
      action={
        <button type="button" className="lightbtn" onClick={onBack}>
          <AppTextLabel i18n="actions.previous" />
        </button>
      }
    />
  );
}
