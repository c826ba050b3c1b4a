import { useInjected } from '#app/helpers/injectedContext.ts';
import { NetworkingOptIn } from './NetworkingOptIn.tsx';

/** What the older networking pages show instead of their content until the user has consented. */
export function NetworkingTeaser() {
  const nextUrl = useInjected('urlservice').pageUrl('myprofile?current=networking');
  return <NetworkingOptIn className="networkingteaser tutorial" hasTitle nextUrl={nextUrl} />;
}
