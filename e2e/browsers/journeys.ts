import type { Screen } from './screen.ts';

async function signIn(screen: Screen, name: string): Promise<void> {
  await screen.click('button', 'Open the menu');
  await screen.inPopup(
    () => screen.click('button', 'Log in'),
    () => screen.click('text', name),
  );
}

export const journeys: Record<string, (screen: Screen) => Promise<void>> = {
  async 'starts, and the keyboard reaches the menu first'(screen) {
    await screen.open('/');
    await screen.see('heading', 'Rive Neuve');
    await screen.driver.type('\uE004\uE007');
    await screen.click('link', 'Speakers');
    await screen.see('text', 'Sunniva Aldestrand');
  },
  async 'keeps a user signed in'(screen) {
    await screen.open('/');
    await signIn(screen, 'Camille Rouvelange');
    await screen.see('button', 'Notifications 3');
    await screen.open('/en/me');
    await screen.see('text', 'Rouvelange');
  },
  async 'pages through the programme'(screen) {
    await screen.open('/en/eventagenda');
    await screen.click('button', 'Next day');
    await screen.click('button', 'Next day');
    await screen.click('heading', 'In defence of brambles');
    await screen.see('button', 'Add to my agenda');
  },
};
