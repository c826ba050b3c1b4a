/*
 * Renders an AsyncButton whose only content is an icon, with one translated text as both its
 * accessible name and its tooltip.
 */
import { AsyncButton, type AsyncButtonProps } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';

interface IconButtonProps extends AsyncButtonProps {
  icon: string;
  /** The text key of the button's accessible name and tooltip. */
  i18n: string;
}

/**
 * The caller's props are spread first, so aria-label and title from here win over any passed in.
 */
export function IconButton({ icon, i18n, className, ...button }: IconButtonProps) {
  const label = useI18nResource().translate(i18n);
  return (
    <AsyncButton {...button} className={classNames('iconbtn', className)} aria-label={label} title={label}>
      <i className={icon} aria-hidden="true" />
    </AsyncButton>
  );
}
