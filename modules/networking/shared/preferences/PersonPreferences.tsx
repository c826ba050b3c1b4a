/*
 * Shows the selected interests of a person, grouped by section and by whether they are looked for
 * or offered. The sections are built by the helper that the editor uses, once for the user and,
 * unless the user's own interests are asked for, once for the person of the page. The user's
 * sections then serve to highlight what both have in common.
 */
import './PersonPreferences.css';
import './texts/register.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { UserDetail } from '#app/types/records.ts';
import { interestKinds } from './NetworkingValuesTable.tsx';
import { getPreferencesSections, type NetworkingPreferenceSection } from './networkingPreferenceHelpers.ts';

interface PersonPreferencesProps extends ItemTemplateProps {
  /** Shows the user's own interests instead of those of the page's person. */
  isOwn?: boolean | undefined;
}

/** What a person looks for and offers. Interests shared with the user are highlighted. */
export function PersonPreferences({ template, datacontext, user, isOwn, className }: PersonPreferencesProps) {
  const { detail, data } = useAppSelector(({ event }) => event);
  const { i18n } = useI18nResource();
  // Takes in all themes of the event, while the editor leaves out those without showInNetworking.
  // Sections that are not selected are dropped, so the rest of the component deals only with
  // actual choices.
  const sectionsOf = (person: Partial<UserDetail> | null | undefined) =>
    getPreferencesSections(
      i18n.currentLanguageCode,
      detail?.configuration,
      person?.preferences,
      findFieldTemplate(data, 'EventTheme')?.template,
      data?.eventthemes.data,
    ).filter(({ selected }) => selected);
  // Needed even when another person is shown, as each of that person's sections is compared with
  // the user's section of the same key.
  const own = sectionsOf(user?.detail);
  const shown = isOwn ? own : sectionsOf(datacontext?.entity);
  // Leaves out the title too, so no empty block remains.
  if (shown.length === 0) return null;
  return (
    <div className={classNames('personpreferences', className)}>
      {template?.title && <DynLabel i18n={template.title} component="h2" className="title" />}
      <div className="sections">
        {shown.map((section) => (
          <Section
            key={section.key}
            section={section}
            ownSection={isOwn ? undefined : own.find(({ key }) => key === section.key)}
          />
        ))}
      </div>
    </div>
  );
}

/**
 * The user's section is undefined when the user has not selected it, and also when the user's own
 * interests are shown, where a comparison would mark every value.
 */
interface SectionProps {
  section: NetworkingPreferenceSection;
  ownSection: NetworkingPreferenceSection | undefined;
}

function Section({ section, ownSection }: SectionProps) {
  const { translateBag } = useI18nResource();
  // The kind does not matter: if the person offers "AI", it is highlighted whether the user looks
  // for it or offers it too. Without a section of the user nothing is highlighted.
  const isShared = (key: string) =>
    ownSection?.values?.some((value) => value.key === key && (value.search || value.propose));
  return (
    <section className="preferencesection bloc-lightborder">
      <h3>{translateBag(section.label)}</h3>
      {interestKinds.map(({ flag, textKey }) => {
        // A value with both flags is listed under both kinds.
        const values = section.values?.filter((value) => value[flag]);
        // A kind without values gets no heading. A section that is selected without any value
        // shows just its title.
        if (!values?.length) return null;
        return (
          <div key={flag} className={flag}>
            <AppTextLabel i18n={textKey} component="p" className="bloc-lighttext" />
            <ul className="values">
              {values.map(({ key, label }) => (
                <li key={key} className={isShared(key) ? 'bloc-darkaccentbg' : 'bloc-lightbg'}>
                  {translateBag(label) || '?'}
                </li>
              ))}
            </ul>
          </div>
        );
      })}
    </section>
  );
}
