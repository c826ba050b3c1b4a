import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { RouterLink } from './RouterLink.tsx';

/** The way out of a page that has nothing to show. Renders nothing where there is no home page to go to. */
export function HomeLink() {
  const urlservice = useInjected('urlservice', null);
  const { pathname } = useRouter().route.location;
  const home = urlservice?.pageUrl('');
  if (!home || home === pathname) return null;
  return (
    <RouterLink role="button" to={home}>
      <AppTextLabel i18n="page.gohome" />
    </RouterLink>
  );
}
