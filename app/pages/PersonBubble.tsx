/*
 * Draws a person as up to three initials, with the photo added when there is one. With `onClick`
 * the bubble is a real button, otherwise a plain div.
 */
import './PersonBubble.css';
import type { MouseEvent } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { cssUrl } from '#app/helpers/utils.ts';
import type { Person } from '#app/types/records.ts';
import { getInitials, getPictureUrl } from './items/parts/ItemTemplatePicture.tsx';

export interface PersonBubbleProps {
  person: Pick<Person, 'photo' | 'firstname' | 'lastname' | 'mail'>;
  className?: string | undefined;
  onClick?: ((event: MouseEvent) => void) | undefined;
}

/** Avatar: the person's photo, or their initials. */
export function PersonBubble({ person, className, onClick }: PersonBubbleProps) {
  const photo = getPictureUrl(person.photo);
  const name = nameOrMail(person);
  // In a button the initials are hidden from screen readers, because the visually hidden full name
  // below already names it. Without `onClick` there is no such name, so the initials stay
  // readable.
  const content = (
    <>
      <div className="initials bloc-accentbg" aria-hidden={onClick && true}>
        {getInitials(name).slice(0, 3)}
      </div>
      {photo && <div className="photo" style={{ backgroundImage: cssUrl(photo) }} />}
    </>
  );
  const classes = classNames('person-bubble', className, onClick && 'clickable');
  if (!onClick) return <div className={classes}>{content}</div>;
  return (
    <button type="button" className={classes} onClick={onClick}>
      {content}
      <span className="visually-hidden">{name}</span>
    </button>
  );
}
