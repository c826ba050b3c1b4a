import { Splashscreen } from '../splash/Splashscreen.tsx';

/** The page of a browser that can't run the app. */
export function BrowserNotCompatible({ isLockedByInPrivate }: { isLockedByInPrivate: boolean }) {
  return (
    <Splashscreen
      show
      disableLoading
      message={isLockedByInPrivate ? 'browser.notcompliantInPrivate' : 'browser.notcompliant'}
    />
  );
}
