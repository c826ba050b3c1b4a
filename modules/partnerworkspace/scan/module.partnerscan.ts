/*
 * Creates the `partnerscan` page class and, as a side effect of being imported, registers the
 * bloc's component.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { BlocPartnerScan } from './BlocPartnerScan.tsx';

export const PartnerScanPage = getPageClass('partnerscan', 'partnerscanspage');

registerBloc('partnerscan', { component: BlocPartnerScan });
