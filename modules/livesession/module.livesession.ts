export { LiveSessionPageCtrl as LiveSessionPage } from './player/LiveSessionPageCtrl.tsx';
