import type { ComponentProps } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

/** An input element with the app's look; its reference is the element itself. */
export function VelMarInput({ className, ...attributes }: ComponentProps<'input'>) {
  return <input {...attributes} className={classNames('velmar-input', className)} />;
}
