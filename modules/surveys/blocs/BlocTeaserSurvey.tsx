import type { MouseEvent } from 'react';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocContentProps, BlocDataInit } from '#app/types/pages.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import { type SurveySettings, type SurveyTarget, teaserTarget } from './findSurvey.ts';
import { surveyActions } from './surveyActions.ts';
import { useSurvey } from './useSurvey.ts';

interface TeaserProperties extends SurveySettings {
  template?: string | ItemTemplateConfig;
}

interface TeaserState extends SurveyTarget {
  itemtemplate?: ItemTemplateConfig | undefined;
}

export const blocTeaserSurveyData: BlocDataInit<TeaserProperties, TeaserState> = (
  page,
  blocState,
  content,
  { event: { data } },
) => {
  if (data) Object.assign(blocState, teaserTarget(data, content.properties ?? {}, page.context));
  blocState.itemtemplate = getBlocTemplate(data, content);
};

/** Presents a survey. Each of the bloc's actions opens it. */
export function BlocTeaserSurvey(props: BlocContentProps<TeaserProperties, TeaserState>) {
  const { blocState = {}, template, bloctemplate, theme } = props;
  const dispatch = useAppDispatch();
  const { survey } = useSurvey(blocState.survey, template.properties?.surveyId);
  if (!survey) return <div className="empty" />;

  const { node, customCSS } = getItemNode(blocState.itemtemplate);
  const open = ({ currentTarget }: MouseEvent) =>
    dispatch(surveyActions.evaluate(currentTarget, survey, blocState.scope, blocState.scopeid));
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
