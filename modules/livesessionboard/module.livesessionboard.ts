import './texts/register.ts';

export { LiveSessionBoardPage } from './LiveSessionBoardPage.tsx';
