// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import { AppTextLabel } from './AppTextLabel.tsx';
import { registerTexts } from './featureTexts.ts';
import { useI18nResource } from './I18NStateContext.tsx';

// Runs at module level, before the first render: lookups read the registered texts directly, and
// adding some later re-renders nothing.
registerTexts({
  en: { 'quiz.start': 'Start', 'quiz.rules': 'Rules' },
  fr: { 'quiz.start': 'Commencer', 'quiz.rules': 'Règles' },
});

/**
 * Gets its text through a label component, while Quiz calls translate itself, so both ways are
 * covered.
 */
const Rules = () => <AppTextLabel i18n="quiz.rules" className="rules" />;

function Quiz() {
  const { translate } = useI18nResource();
  const { showModal } = useBoundActions(messageActions);
  return (
    <button type="button" onClick={() => showModal(Rules, {})}>
      {translate('quiz.start')}
    </button>
  );
}

registerBloc('quiz', { component: Quiz });

// No layer here has German, so "de" ends at the English texts. In French the event overrides
// "quiz.rules" only, so "quiz.start" still comes from the registered texts.
it.each([
  ['en', 'Start', 'Rules'],
  ['fr', 'Commencer', 'Règlement du salon'],
  ['de', 'Start', 'Rules'],
])("serves blocs, modals and thunks in %s, below the event's texts", async (language, start, rules) => {
  const { store } = await renderBloc('quiz', {
    language,
    trads: { fr: { 'quiz.rules': 'Règlement du salon' } },
  });
  await click(screen.getByRole('button', { name: start }));
  await vi.waitFor(() => expect(textsOf('.rules')).toEqual([rules]));
  // Reads the key from the store's state without React, as a thunk does, and must agree with the
  // rendered label.
  expect(getI18nResource(store.getState()).translate('quiz.rules')).toBe(rules);
});
