/*
 * Loads one exhibitor with its event themes, shows it in an OnlineForm and writes changes back.
 * The workspace context supplies the request managers, the exhibitor's id and whether the user may
 * edit. Loading and saving share one read function, so a save is applied to the record as the
 * server has it at that moment, not to the copy the form was opened with. After a successful save
 * the store and the workspace are told to take over the new data.
 */
import './BlocPartnerProfile.css';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { syncSavedRecord } from '#app/core/event/currentEventSync.ts';
import type { FormSettings } from '#app/forms/formTypes.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { OnlineForm, type OnlineFormProps } from '../shared/OnlineForm.tsx';
import { type PartnerExhibitor, partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { EventThemesEditor } from './EventThemesEditor.tsx';

interface ProfileProperties {
  formTemplateId?: string;
}

const editorOf: FormSettings['customComponentProvider'] = (field) =>
  field.key === 'eventThemes' ? EventThemesEditor : undefined;

/** The server takes the themes as ids, and none of the other relations. */
function toRequest({ eventThemes, exhibitorAccounts, sessions, ...fields }: Partial<PartnerExhibitor>) {
  // Without eventThemes the result is undefined, which JSON.stringify leaves out, so the request
  // does not empty the list by accident. [{ id: 't2' }] becomes ['t2'].
  return { ...fields, eventThemes: eventThemes?.map(({ id }) => id) };
}

function Profile({ formTemplateId }: ProfileProperties) {
  const { context, rm, exhibitorId, isAdmin } = useWorkspace();
  const { translate } = useI18nResource();
  const dispatch = useAppDispatch();
  // The query returns a list, of which the first record counts. An empty list gives undefined, and
  // the bloc then renders nothing.
  const load = async () =>
    (await partnerApi.partnerDataSource(rm, exhibitorId).query({}, ['eventThemes']))[0];
  const { status, value: exhibitor, retry } = useAsync(load, [rm, exhibitorId]);

  const save: OnlineFormProps['onValidate'] = async (value, _patch, changeLatest) => {
    try {
      // If the form was opened with the name Before, a colleague has since saved After and the
      // user adds theme t2 to t1, the request carries After with t1 and t2. The form's own value
      // stands in only when the fresh read finds no record.
      await saveOver(
        async () => (await load()) ?? (value as PartnerExhibitor),
        changeLatest,
        (changed) => partnerApi.saveDetails(rm, exhibitorId, JSON.stringify(toRequest(changed))),
        toRequest,
      );
    } catch (error) {
      renderToast(translate('actions.datanotsaved'), 'error');
      // Thrown on so that the form learns of the failure; the refresh and the success toast below
      // are then skipped.
      throw error;
    }
    dispatch(syncSavedRecord());
    context.refreshExhibitorData();
    renderToast(translate('actions.datasaved'), 'success');
  };

  if (status === 'loading')
    return (
      <div className="bloc-content loading">
        <Loader />
      </div>
    );
  if (status === 'error') return <ErrorState onRetry={retry} />;
  if (!exhibitor) return null;
  return (
    <div className="bloc-content partnerprofile">
      <OnlineForm
        requestManagers={rm}
        entityName="Exhibitor"
        formTemplateId={formTemplateId}
        entityValue={exhibitor}
        readOnly={!isAdmin}
        customComponentProvider={editorOf}
        sectionClassName="wrk-panel bloc-lightbg"
        footerClassName="bloc-defaultbg"
        onValidate={save}
      />
    </div>
  );
}

/** The exhibitor's own record as a form, which only an administrator may change. */
export function BlocPartnerProfile(props: BlocContentProps<ProfileProperties>) {
  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerprofile">
      <BlocTitle {...props} />
      <Profile formTemplateId={props.template.properties?.formTemplateId} />
    </DynamicBloc>
  );
}
