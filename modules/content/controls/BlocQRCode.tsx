/*
 * Offers the shared badge QR code as a bloc without settings.
 */
import { BadgeQRCode } from '../shared/BadgeQRCode.tsx';

export const BlocQRCode = () => <BadgeQRCode />;
