import type { ComponentProps } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

/** An input with the app's styling; `ref` points to the DOM element. */
export function VelMarInput({ className, ...attributes }: ComponentProps<'input'>) {
  return <input {...attributes} className={classNames('velmar-input', className)} />;
}
