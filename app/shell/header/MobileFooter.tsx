/*
 * Renders the footer bar with the template's links, followed by an optional custom component. The
 * bar takes its colours from the footer's configuration, and its content is a component of its own
 * that can be used without the bar.
 */
import './MobileFooter.css';
import type { ComponentType } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { replaceable } from '#app/pages/replaceable.tsx';
import type { PageInputs } from '#app/types/pages.ts';
import { BarLinks, type MenuTemplate } from './BarLinks.tsx';
import { getBarStyle } from './barStyle.ts';

export interface MobileFooterProps extends PageInputs {
  footerTemplate?: MenuTemplate | null | undefined;
  className?: string | undefined;
  /** Rendered after the links. */
  customContent?: ComponentType<MobileFooterProps> | undefined;
}

/** The bottom navigation bar on narrow screens. */
export function MobileFooterControl(props: MobileFooterProps) {
  // The custom component later receives the full props, not just the rest of them, so it sees the
  // same template and configuration.
  const { visualConfiguration, className, customContent: CustomContent } = props;
  return (
    <footer
      className={classNames('mobile-footer bloctheme', className)}
      style={getBarStyle(visualConfiguration, 'appFooter')}
    >
      <MobileFooterContentComponent {...props} />
      {CustomContent && <CustomContent {...props} />}
    </footer>
  );
}

/** @public Another build replaces the component through it. */
export const [MobileFooter, hookMobileFooter] = replaceable(MobileFooterControl);

/**
 * Declared after the component that uses it, which works because the name is only read on
 * rendering, once the module has been evaluated.
 */
export const MobileFooterContentComponent = ({ footerTemplate, ...props }: MobileFooterProps) => (
  <div className="menu">
    <BarLinks template={footerTemplate} event={props.event} theme={props.visualConfiguration?.appFooter} />
  </div>
);
