import { networkingTeasersModule, surveysModule } from '#app/pages/loading/moduleLoader.ts';
import type { FeatureExports } from '#app/types/pages.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** What the content needs from other features. They import the content, so it loads them on demand. */

type SurveysExports = typeof import('#modules/surveys/shared/surveysActions.ts');

export interface MeetingRequestAnswer {
  meetingKind?: string | null;
  message?: string | null;
  capacity?: number | null;
  location?: string | null;
  timeslots?: readonly object[] | null;
  exhibitorAccountId?: string | null;
}

interface NetworkingExports {
  networkingActions: {
    /** Resolves with undefined when the user dismisses the form. */
    showMeetingRequest(
      i18nresource: I18nResource,
      discussionThread: null,
      exhibitorId: string,
      meetingData: true,
    ): AppThunk<Promise<MeetingRequestAnswer | undefined>>;
  };
}

const typed = <Exports>(load: () => Promise<FeatureExports>) =>
  load as () => Promise<unknown> as () => Promise<Exports>;

export const loadSurveys = typed<SurveysExports>(surveysModule);
export const loadNetworking = typed<NetworkingExports>(networkingTeasersModule);
