/*
 * Shows what follows a finished survey. Without a template this is a fixed message; with one, the
 * template is rendered with the answers as its entity. Event and user come from the store, so the
 * template can refer to them beside the answers.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';

interface SurveyEndProps {
  template: ItemTemplateNode | null | undefined;
  answers: OpenRecord;
}

/** The survey's own end page, or else a thank-you message. */
export function SurveyEnd({ template, answers }: SurveyEndProps) {
  const eventstate = useAppSelector((state) => state.event);
  const userstate = useAppSelector((state) => state.user);
  const urlservice = useInjected('urlservice');
  const { i18n } = useI18nResource();
  // The hooks stay above this return, because React needs the same hooks in the same order on each
  // render, whether or not there is a template.
  if (!template) {
    return (
      <div className="message" role="status">
        <i className="medallion velmar-circle-check" aria-hidden />
        <AppTextLabel i18n="survey.endmessage" />
      </div>
    );
  }
  const { currentUser } = userstate;
  // One object serves as both `data` and `datacontext`. Its `user` is the detail record, undefined
  // when nobody is signed in, whereas the `user` prop below is the whole current user.
  const context = {
    entity: answers,
    eventstate,
    event: eventstate.detail,
    userstate,
    user: currentUser?.detail,
  };
  return (
    <ItemTemplate
      template={template}
      data={context}
      datacontext={context}
      user={currentUser}
      i18n={i18n}
      urlservice={urlservice}
    />
  );
}
