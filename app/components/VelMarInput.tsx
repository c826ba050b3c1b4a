import type { ComponentProps } from 'react';

/** An input element with the app's look; its reference is the element itself. */
export function VelMarInput({ className = '', ...attributes }: ComponentProps<'input'>) {
  return <input {...attributes} className={`velmar-input ${className}`.trim()} />;
}
