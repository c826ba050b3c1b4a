import './rows.css';
import { Children, isValidElement, type ReactNode } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';

/** A heading above its rows. A group without rows renders nothing. */
export function RowGroup({ i18n, children }: { i18n: string; children: ReactNode[] }) {
  if (children.length === 0) return null;
  return (
    <section className="workspacerows">
      <AppTextLabel component="h3" className="wrk-heading" i18n={i18n} />
      <ul className="wrk-rows bloc-lightbg">
        {Children.map(children, (row) => (
          <PartBoundary name={`row ${i18n}`} record={{ id: isValidElement(row) && row.key }} resetKey={null}>
            {row}
          </PartBoundary>
        ))}
      </ul>
    </section>
  );
}

interface RowProps {
  className: string;
  /** An icon or a portrait. */
  picture: ReactNode;
  title: ReactNode;
  /** The lines under the title. */
  children?: ReactNode;
  /** The row is busy while a returned promise is pending. */
  onClick(): unknown;
}

/** A row that is one button. */
export function Row({ className, picture, title, children, onClick }: RowProps) {
  return (
    <li>
      <AsyncButton className={classNames('wrk-row plainbtn clickable', className)} onClick={onClick}>
        <span className="picture" aria-hidden="true">
          {picture}
        </span>
        <span className="wrk-row-main">
          <span className="wrk-row-title">{title}</span>
          {children}
        </span>
        <i className="velmar-chevron-right bloc-lighttext" aria-hidden="true" />
      </AsyncButton>
    </li>
  );
}
