// @vitest-environment jsdom
import { expectTypeOf, test } from 'vitest';
import { actions } from '#app/core/messages/userMessages.ts';
import type { AppDispatch, DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { PersonDetailModal } from '../person/PersonDetailModal.tsx';

// The compiler checks these calls; none is run.

const Rating = (_props: DismissProps<number> & { max?: number }) => null;

test('a popover takes the props of its component and resolves with its result', () => {
  expectTypeOf(async (manager: PopoverManagerHandle) => {
    manager.modalPortal(PersonDetailModal, { personid: '42' }, 'wide');
    // @ts-expect-error: a misspelled prop
    manager.modalPortal(PersonDetailModal, { personId: 42 });
    // @ts-expect-error: a required prop is missing
    manager.popoverPortal(null, PersonDetailModal);
    // @ts-expect-error: a prop of the wrong type
    manager.modalPortal(Rating).setProps({ max: '5' });
    return manager.popoverPortal(null, Rating);
  }).returns.resolves.toEqualTypeOf<number | undefined>();
});

test('so do messages and modals', () => {
  expectTypeOf((dispatch: AppDispatch) => {
    actions.showModal(PersonDetailModal, 'title', { personid: '42', modaltheme: 'dark' });
    // @ts-expect-error: an unknown prop
    actions.showMessage(PersonDetailModal, { wrong: true });
    // @ts-expect-error: a required prop is missing
    actions.showModal(PersonDetailModal, 'title');
    return dispatch(actions.showModal(Rating));
  }).returns.resolves.toEqualTypeOf<number | undefined>();
});
