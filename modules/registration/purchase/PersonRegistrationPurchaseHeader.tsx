/*
 * Shows the progress of the purchase as an ordered list with one entry per item of stepTexts. It
 * is display only: entries have no click handler, and enabled or disabled is just a class name.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { isEnabled, nbSteps, type PurchaseNavigation, stepTexts } from './purchaseSteps.ts';

/**
 * Matched to stepTexts by position, so a sub-step added there needs an icon at the same index
 * here.
 */
const icons = [
  'velmar-purchasestep-1',
  'velmar-purchasestep-2',
  'velmar-purchasestep-3',
  'velmar-purchasestep-4',
  'velmar-purchasestep-5',
];

interface Props {
  isFullSize: boolean;
  currentStep: PurchaseNavigation;
}

export function PersonRegistrationPurchaseHeader({ isFullSize, currentStep }: Props) {
  return (
    <ol className={classNames('purchaseheader', isFullSize && 'bloc-lightbg')}>
      {stepTexts.map(({ stickerTextKey }, index) => {
        // Indexes start at 0 while the number shown starts at 1: index 2 is announced as step 3.
        const isCurrent = index === currentStep.currentPurchaseStep;
        return (
          <li
            key={stickerTextKey}
            aria-current={isCurrent ? 'step' : undefined}
            className={classNames(
              'step',
              isCurrent ? 'bloc-accentbg' : 'bloc-darkaccentbg',
              isEnabled(index, currentStep.stepsEnabled) ? 'enabled' : 'disabled',
            )}
          >
            <i className={icons[index]} aria-hidden="true" />
            <AppTextLabel
              className="stepnumber"
              i18n="registration.personpurchase.stepnumber"
              inject={{ step: index + 1 }}
              data-total={nbSteps}
            />
            <AppTextLabel className="sticker" i18n={stickerTextKey} />
          </li>
        );
      })}
    </ol>
  );
}
