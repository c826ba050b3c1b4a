import { getPageClass } from '#app/pages/page/getPageClass.tsx';

export { OnBoarding } from '#modules/networking/shared/onboarding/OnBoarding.tsx';

export const MePage = getPageClass('me', 'mepage', { allowedOnly: true, entitykind: 'Person' });
