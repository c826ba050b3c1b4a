/*
 * Draws the Back and Next buttons of the purchase wizard from the navigation state. Which buttons
 * exist depends on the texts of the current sub-step, and a press just hands the neighbouring
 * index to moveTo, so from index 2 Back asks for 1 and Next for 3.
 */
import '#app/components/controls/AsyncButton.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { type PurchaseNavigation, PurchaseStep, stepTexts } from './purchaseSteps.ts';

interface Props {
  isFullSize: boolean;
  currentStep: PurchaseNavigation;
  moveTo(index: number): void;
}

/** Next is never disabled: pressing it too early is how the user learns what is missing. */
export function PersonRegistrationPurchaseFooter({ isFullSize, currentStep, moveTo }: Props) {
  const { currentPurchaseStep: index, disableNav, isWaiting } = currentStep;
  if (disableNav) return null;
  // A sub-step without a text key for a direction has no button for it; an index without texts
  // gets an empty footer.
  const { previousTextKey, nextTextKey } = stepTexts[index] ?? {};
  // While isWaiting is set, Next looks busy and says so to screen readers, yet a press still
  // reaches moveTo.
  return (
    <footer className={classNames('purchasefooter', isFullSize && 'bloc-lightbg')}>
      {previousTextKey && (
        <button type="button" className="lightbtn" onClick={() => moveTo(index - 1)}>
          <i className="velmar-chevron-left" aria-hidden="true" />
          <AppTextLabel i18n={previousTextKey} />
        </button>
      )}
      {nextTextKey && (
        <button
          type="button"
          className={classNames('allownext asyncbutton', isWaiting && 'busy')}
          aria-busy={isWaiting || undefined}
          onClick={() => moveTo(index + 1)}
        >
          {index === PurchaseStep.Summary && <i className="velmar-lock" aria-hidden="true" />}
          <AppTextLabel i18n={nextTextKey} />
        </button>
      )}
    </footer>
  );
}
