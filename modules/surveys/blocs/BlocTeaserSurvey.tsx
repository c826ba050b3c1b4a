/*
 * Presents a survey as a teaser that opens it on a click. The data initialiser puts the item
 * template into the bloc's state, and the component later renders it from there. The survey comes
 * from the local data or, if named by id, from the server. The click goes through
 * `surveyActions.evaluate`, which decides whether the survey opens or the user is prompted first.
 */
import type { MouseEvent } from 'react';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocContentProps, BlocDataInit } from '#app/types/pages.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import { type SurveySettings, teaserTarget } from './findSurvey.ts';
import { surveyActions } from './surveyActions.ts';
import { useSurvey } from './useSurvey.ts';

interface TeaserProperties extends SurveySettings {
  template?: string | ItemTemplateConfig;
}

interface TeaserState {
  itemtemplate?: ItemTemplateConfig | undefined;
}

/**
 * Writes to the given `blocState` instead of returning a value; `BlocTeaserSurvey` reads the same
 * field when it renders.
 */
export const blocTeaserSurveyData: BlocDataInit<TeaserProperties, TeaserState> = (
  _page,
  blocState,
  content,
  { event: { data } },
) => {
  blocState.itemtemplate = getBlocTemplate(data, content);
};

/** Presents a survey. Each of the bloc's actions opens it. */
export function BlocTeaserSurvey(props: BlocContentProps<TeaserProperties, TeaserState>) {
  const { blocState = {}, template, bloctemplate, theme } = props;
  const dispatch = useAppDispatch();
  const { properties } = template;
  const { context } = props.page;
  const target = useEventData((data) => teaserTarget(data, properties ?? {}, context), [properties, context]);
  const { survey } = useSurvey(target?.survey, properties?.surveyId);
  // Loading, failure and an unknown survey all end here, so the teaser shows neither a loader nor
  // a retry button.
  if (!survey) return <div className="empty" />;

  // Without a node only the item is left out; the title and the bloc's actions still open the
  // survey.
  const { node, customCSS } = getItemNode(blocState.itemtemplate);
  // The clicked element becomes the anchor of a possible prompt. A survey found by its id comes
  // without a scope here, and the action then falls back to the survey's own.
  const open = ({ currentTarget }: MouseEvent) =>
    dispatch(surveyActions.evaluate(currentTarget, survey, target?.scope, target?.scopeid));
  return (
    <DynamicBloc {...props} onActionClick={open}>
      <BlocTitle {...props} onActionClick={open} />
      <div className="bloc-content">
        <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
        {node && (
          <ItemTemplate
            template={node}
            user={props.user.currentUser}
            i18n={props.i18n}
            datacontext={props.datacontext}
            page={props.page}
            theme={theme}
            urlservice={props.urlservice}
          />
        )}
      </div>
    </DynamicBloc>
  );
}
