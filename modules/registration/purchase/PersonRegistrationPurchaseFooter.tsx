import '#app/components/controls/AsyncButton.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { type PurchaseNavigation, PurchaseStep, stepTextPrefix } from './purchaseSteps.ts';

interface Props {
  isFullSize: boolean;
  currentStep: PurchaseNavigation;
  moveTo(index: number): void;
}

/** Next is never disabled: pressing it too early is how the user learns what is missing. */
export function PersonRegistrationPurchaseFooter({ isFullSize, currentStep, moveTo }: Props) {
  const { currentPurchaseStep: index, nbSteps, disableNav, isWaiting } = currentStep;
  if (disableNav) return null;
  const prefix = stepTextPrefix(index);
  return (
    <footer className={classNames('purchasefooter', isFullSize && 'bloc-lightbg')}>
      {index > PurchaseStep.Basket && (
        <button type="button" className="lightbtn" onClick={() => moveTo(index - 1)}>
          <i className="velmar-chevron-left" aria-hidden="true" />
          <AppTextLabel i18n={`${prefix}.previous`} />
        </button>
      )}
      {index < nbSteps - 1 && (
        <button
          type="button"
          className={classNames('allownext asyncbutton', isWaiting && 'busy')}
          aria-busy={isWaiting || undefined}
          onClick={() => moveTo(index + 1)}
        >
          {index === PurchaseStep.Summary && <i className="velmar-lock" aria-hidden="true" />}
          <AppTextLabel i18n={`${prefix}.next`} />
        </button>
      )}
    </footer>
  );
}
