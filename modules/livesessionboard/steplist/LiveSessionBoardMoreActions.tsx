/*
 * Offers the ways to open the live's screens and the command that resets it. A screen choice opens
 * its screen and reports completion at once. The reset asks for confirmation first, then sends its
 * request through settle and attempt, and leaves the reload and the completion to the callback
 * given to attempt.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import type { DismissProps } from '#app/types/state.ts';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { Choice, ChoiceList } from '#modules/livesessioneditors/shared/ChoiceList.tsx';
import type { OpenScreen, PanelProps } from '../boardTypes.ts';
import { resultOf, stepsOf } from '../liveChanges.ts';

export interface MoreActionsProps extends PanelProps {
  openPreview: OpenScreen;
  /**
   * Without it, the second group of screen choices is left out.
   */
  openProd?: OpenScreen | undefined;
  /** Loads the live again without its answers. */
  onReset(): Promise<void>;
}

const screens = [
  { name: 'attendee', icon: 'velmar-user', isSecondScreen: false },
  { name: 'secondscreen', icon: 'velmar-monitor', isSecondScreen: true },
];

export function LiveSessionBoardMoreActions(props: MoreActionsProps & DismissProps) {
  const { popovermgr, datasource, attempt, settle } = props;
  const { openPreview, openProd, onReset, onCompleted } = props;

  // Builds one group of choices for one opener. The suffix ends the text key: the attendee screen
  // with the suffix prod reads livesessionboard.actions.openattendeeprod.
  const screenButtons = (open: OpenScreen, suffix = '') => (
    <>
      <ChoiceList>
        {screens.map(({ name, icon, isSecondScreen }) => (
          <Choice
            key={name}
            icon={icon}
            onChoose={() => {
              open(isSecondScreen);
              onCompleted();
            }}
          >
            <AppTextLabel i18n={`livesessionboard.actions.open${name}${suffix}`} />
          </Choice>
        ))}
      </ChoiceList>
      <hr />
    </>
  );

  async function reset() {
    const texts = { title: 'livesessionboard.reset', message: 'livesessionboard.reset.message' };
    if (!(await confirmModal(popovermgr, texts))) return;
    // Done means that no step has a result with a total above zero. A step without a result and
    // one with a total of 0 both pass.
    const isDone = (live: LiveSession) => !stepsOf(live).some((step) => resultOf(step)?.total);
    await attempt(settle(datasource.resetSession(), isDone), 'cannot reset live', () => {
      onReset();
      onCompleted();
    });
  }

  return (
    <>
      {screenButtons(openPreview)}
      {openProd && screenButtons(openProd, 'prod')}
      <ChoiceList>
        <Choice icon="velmar-rotate-ccw" onChoose={reset}>
          <AppTextLabel i18n="livesessionboard.actions.resetlive" />
        </Choice>
      </ChoiceList>
    </>
  );
}
