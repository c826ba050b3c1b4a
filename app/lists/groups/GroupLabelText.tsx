import './GroupLabelText.css';
import { createElement } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { GroupLabel } from './groupTypes.ts';

/** Renders a group's label as plain text: its key may be something that an attendee typed. */
export function GroupLabelText({ label }: { label: GroupLabel }) {
  if (!Array.isArray(label)) return <AppTextLabel i18n={label} className="grouplabel" />;
  return (
    <span className="grouplabel">
      {label.map(({ type, className, content }, index) =>
        createElement(type || 'span', { key: `token#${index}`, className }, content),
      )}
    </span>
  );
}
