export { BlocQRCode } from './BlocQRCode.tsx';
