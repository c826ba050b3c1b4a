/*
 * Builds the two schemas that the generic filter component needs for a select list, with options
 * taken from the kinds in the exhibitor's badge quotas. The chosen value goes back through
 * onFiltersChanged, so the parent holds the filter state and applies it to its own list.
 */
import { useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { EntityFilters, type EntityFiltersProps } from '#app/lists/widgets/EntityFilters.tsx';
import { type BadgeQuotas, quotasByKind } from './badgeQuotas.ts';

type BadgeKindFilterProps = BadgeQuotas & Pick<EntityFiltersProps, 'filters' | 'onFiltersChanged'>;

/** Sets the filter "badgekind". */
export function BadgeKindFilter({ badgeQuotaInfos, personKinds, ...filtering }: BadgeKindFilterProps) {
  const event = useAppSelector((state) => state.event);
  const { translate, i18n } = useI18nResource();
  const language = i18n.currentLanguageCode ?? 'en';
  const label = translate('partnerwrk.account.role.withbadge');
  const schemas = useMemo(() => {
    // quotasByKind merges products of the same kind into one option. A kind without a titled
    // person kind is dropped: with quotas for "staff" and "guest" but a title for "guest" alone,
    // only "guest" can be chosen.
    const valuesList = quotasByKind(badgeQuotaInfos).flatMap(({ kind }) => {
      const labels = personKinds.find(({ code }) => code === kind)?.title;
      return labels ? { key: kind, labels } : [];
    });
    return {
      entitySchema: {
        entityName: 'ExhibitorAccount',
        template: { fields: [{ key: 'badgekind', type: 'SelectList', valuesList }] },
      },
      filtersSchema: {
        searchablefields: [{ name: 'badgekind', type: 'SelectList', label: { [language]: label } }],
      },
    };
  }, [badgeQuotaInfos, personKinds, language, label]);
  return (
    <div className="entitylistfilters-detail wrk-filters">
      <EntityFilters {...schemas} {...filtering} event={event} />
    </div>
  );
}
