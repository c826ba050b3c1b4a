/*
 * Renders a ring in an element with the status role, next to either a visible label or a visually
 * hidden "loading" text. The label comes from `message` first and from the translated `i18n` key
 * otherwise.
 */
import type { CSSProperties, ElementType, ReactNode } from 'react';
import './Loader.css';
import { classNames } from '#app/helpers/classNames.ts';
import { AppTextLabel } from '../labels/AppTextLabel.tsx';

export interface LoaderProps {
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** Fills its container. */
  fullsize?: boolean | undefined;
  /** Shown untranslated. */
  message?: ReactNode;
  /** A text key; a blank one shows nothing. */
  i18n?: string | undefined;
  display?: 'ring' | undefined;
  component?: ElementType | undefined;
}

export function Loader({
  className,
  style,
  fullsize,
  message,
  i18n,
  component: Element = 'div',
}: LoaderProps) {
  // An empty `message` is not nullish, so it beats `i18n` and, being falsy, leaves just the hidden
  // text, as in CheckBox. A blank key must not become an element: that would be truthy and push
  // the hidden text out.
  const label = message ?? (i18n?.trim() ? <AppTextLabel i18n={i18n} /> : undefined);
  return (
    <Element className={classNames('loader', fullsize && 'fullsize', className)} style={style} role="status">
      <span className="loader-ring" aria-hidden="true" />
      {label ? (
        <span className="loader-message">{label}</span>
      ) : (
        <AppTextLabel i18n="loading" className="visually-hidden" />
      )}
    </Element>
  );
}
