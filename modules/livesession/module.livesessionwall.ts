export { LiveSessionWallPage as LiveSessionWall } from './wall/LiveSessionWallPage.tsx';
