/*
 * Lays out one person as a picture beside a name, a job title and whatever children the caller
 * adds. Other div attributes go to the outer element, and the caller's class name is joined to
 * personline, not put in its place.
 */
import './PersonLine.css';
import type { ComponentProps } from 'react';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { Person } from '#app/types/records.ts';
import { JobTitle } from '#modules/networking/shared/contacts/JobTitle.tsx';
import { jobTitles } from '#modules/networking/shared/networkingHelpers.ts';

/** A person's picture, name and job title, with the children below them. */
export function PersonLine({
  person,
  className,
  children,
  ...attributes
}: { person: Person } & ComponentProps<'div'>) {
  // The selector uses nothing from the props, so its dependency list is empty.
  const titles = useEventData(jobTitles, []);
  return (
    <div {...attributes} className={classNames('personline', className)}>
      <PersonBubble person={person} />
      <div className="detail">
        <div className="name">{fullName(person)}</div>
        <JobTitle person={person} jobTitles={titles} />
        {children}
      </div>
    </div>
  );
}
