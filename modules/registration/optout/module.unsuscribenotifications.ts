export { UnsuscribeNotificationsPage } from './UnsuscribeNotificationsPage.tsx';
