import { useMemo, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { guid } from '#app/helpers/utils.ts';
import type { FieldEditorProps, FieldHandlers, FormSettings } from './formTypes.ts';

export type SharedEditorProps = FormSettings &
  FieldHandlers &
  Pick<FieldEditorProps, 'entityFormId' | 'i18nhelper'>;

/** The props that are the same for every editor of a form. They keep their identity while the user edits. */
export function useSharedEditorProps(
  settings: FormSettings,
  handlers: FieldHandlers,
  datatimestamp: number,
): SharedEditorProps {
  const [entityFormId] = useState(guid);
  const i18nhelper = useI18nResource();
  const { defaultlng, currentLanguageCode } = i18nhelper.i18n;
  const onlyLanguage = defaultlng || currentLanguageCode || 'en';
  const withoutSetting = useMemo(() => [onlyLanguage], [onlyLanguage]);
  const shared: SharedEditorProps = {
    eventid: settings.eventid,
    entityName: settings.entityName,
    fileinputmanager: settings.fileinputmanager,
    displayLanguage: settings.displayLanguage || currentLanguageCode || undefined,
    // An event that names no languages has one all the same, or its localizable fields would have no input.
    languages: settings.languages?.length ? settings.languages : withoutSetting,
    allowScripts: settings.allowScripts,
    forceReadOnly: settings.forceReadOnly,
    showValidations: settings.showValidations,
    applyFor: settings.applyFor,
    disableAppyFor: settings.disableAppyFor,
    modalClassName: settings.modalClassName,
    modalThemeClassName: settings.modalThemeClassName,
    captchaStamp: settings.captchaStamp,
    customFormComponent: settings.customFormComponent,
    customComponentProvider: settings.customComponentProvider,
    datatimestamp,
    entityFormId,
    i18nhelper,
    ...handlers,
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the dependencies are the object's own values
  return useMemo(() => shared, Object.values(shared));
}
