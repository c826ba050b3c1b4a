import type { ComponentType, ReactNode } from 'react';
import { isStorageAvailable } from '#app/helpers/storage/keyValueStorage.ts';

/** Detects flexbox support and sets a matching class on the document. */
function probeFlexbox(): boolean {
  const { style } = document.createElement('div');
  const supported = ['flex', '-webkit-flex', '-ms-flexbox', '-moz-box', '-webkit-box'].some((value) => {
    try {
      style.display = value;
      return style.display === value;
    } catch {
      return false;
    }
  });
  document.documentElement.className = supported ? 'has-flexbox' : 'no-flexbox';
  return supported;
}

const hasPage = typeof window !== 'undefined';
const hasFlexbox = !hasPage || probeFlexbox();
// Private windows of some browsers refuse to store anything.
const isStorageLocked = hasPage && !isStorageAvailable();

export interface BrowserCompatibilityProps {
  children?: ReactNode;
  notcompliant?: ComponentType<{ isLockedByInPrivate: boolean }>;
}

/** Renders the app only in a supported browser. */
export function BrowserCompatibility({
  children,
  notcompliant: NotCompliant,
  ...rest
}: BrowserCompatibilityProps) {
  if (hasFlexbox && !isStorageLocked) {
    return children;
  }
  return NotCompliant ? (
    <NotCompliant {...rest} isLockedByInPrivate={isStorageLocked} />
  ) : (
    'Sorry but your browser is not compliant to use this website. Please try with a more recent browser.'
  );
}
