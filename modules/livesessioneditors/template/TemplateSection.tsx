/*
 * Wraps an editor in a section with a heading and hands the heading's id to its content, which can
 * then use it as the accessible name of a control.
 */
import './TemplateSection.css';
import { type ReactNode, useId } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';

interface TemplateSectionProps {
  /** The text key of the heading. */
  i18n: string;
  className?: string;
  children(headingId: string): ReactNode;
}

export function TemplateSection({ i18n, className, children }: TemplateSectionProps) {
  // Generated per instance, so several sections on one page do not share an id.
  const headingId = useId();
  return (
    <section className={classNames('templatesection', className)}>
      <AppTextLabel id={headingId} component="h3" i18n={i18n} />
      {children(headingId)}
    </section>
  );
}
