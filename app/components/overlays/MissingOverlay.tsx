/*
 * Renders a static modal dialog with a close button and an error state that offers a retry, with
 * the popover class names written straight into its markup. It keeps no state and hands both
 * actions to its caller: `onDemand` passes its reload as `onRetry` and its `onGiveUp` as
 * `onClose`.
 */
import { useI18nResource } from '../labels/I18NStateContext.tsx';
import { ErrorState } from '../states/ErrorState.tsx';

interface MissingOverlayProps {
  onRetry(): void;
  /**
   * Nothing here hides the dialog, so the caller has to stop rendering it.
   */
  onClose(): void;
}

/** Takes the place of a modal whose code cannot be fetched. It needs none of the overlays' own code. */
export function MissingOverlay({ onRetry, onClose }: MissingOverlayProps) {
  const { translate } = useI18nResource();
  return (
    <div className="popover-shell with-overlay popover-as-modal">
      <div className="popover-overlay" />
      <div className="popover-container">
        <div className="popover-content">
          <div
            className="popover-modal"
            role="dialog"
            aria-modal="true"
            aria-label={translate('error.dataload')}
          >
            <div className="modalheader">
              <span className="modaltitle" />
              <button
                type="button"
                className="iconbtn"
                aria-label={translate('actions.close')}
                onClick={onClose}
              >
                <i className="velmar-dialog-cancel" />
              </button>
            </div>
            <ErrorState onRetry={onRetry} />
          </div>
        </div>
      </div>
    </div>
  );
}
