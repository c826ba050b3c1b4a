/*
 * Wraps the body of a content in the frame that all blocs share. Three nested text providers
 * surround an animated element, which holds the body, the bottom actions, the content's style
 * sheet and an optional extra component. The classes combine the caller's, the content's and those
 * derived from its layout. Edits from the actions or the extra component are merged into the
 * content and handed to patchContent.
 */
import './DynamicBloc.css';
import { type ComponentType, type CSSProperties, type ReactNode, useMemo, useState } from 'react';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { labelsToResources } from '#app/components/labels/texts.ts';
import { BlocAnimation } from '#app/components/motion/BlocAnimation.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { getTrads } from '#app/data/storage/templateGetters.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { BlocContent } from '#app/types/templates.ts';
import type { TextResources } from '#app/types/texts.ts';
import { replaceable } from '../replaceable.tsx';
import { BlocActions, type BlocActionsOptions } from './BlocActions.tsx';
import { getLayoutClasses } from './blocLayout.ts';

/**
 * Takes just the changed top-level keys of the content.
 */
type OnEdit = (change: Partial<BlocContent>) => void;

export interface DynamicBlocProps
  extends Omit<BlocContentProps, 'customContentCSSClass'>,
    BlocActionsOptions {
  className?: string | undefined;
  /**
   * Redeclared as optional, since blocs may render this wrapper without it. It is added after the
   * classes from the content and its layout.
   */
  customContentCSSClass?: string | undefined;
  /** Class of the element that wraps the body. */
  contentCSSClass?: string | undefined;
  /** Rendered after the body. */
  customContent?: ComponentType<DynamicBlocProps & { onEdit: OnEdit }> | undefined;
  /** The feature's default texts. The event's and the content's texts override them. */
  defaultTrads?: TextResources | undefined;
  rootStyles?: CSSProperties | undefined;
  children?: ReactNode;
}

const logger = getLogger('UI');

/** The wrapper of every content: provides its layout, styles, entrance animation, texts and actions. */
function BuiltInBloc(props: DynamicBlocProps) {
  const { id, template, bloctemplate, event, defaultTrads, editable, customContent: CustomContent } = props;
  logger.verbose(`render bloc ${id}`);
  // The initialiser runs once, at mount, so event texts that change later are not picked up while
  // the bloc stays mounted. Without default texts there is no lookup.
  const [eventTexts] = useState(() => (defaultTrads ? getTrads(event.data)?.labels : undefined));
  // Depends on the identity of the template, so an edit must produce a new object, as patch does,
  // for changed labels to appear.
  const contentTexts = useMemo(() => labelsToResources(template.labels), [template]);
  // A shallow merge: a changed key replaces the old value completely. Without patchContent, an
  // edit has no effect.
  const patch: OnEdit = (change) => props.patchContent?.({ ...template, ...change });
  // The nesting order sets the precedence of texts, with the content's innermost, so the providers
  // cannot be swapped. The element id is derived from the content's id, c giving ct-c, and style
  // sheets and tests select by it.
  return (
    <I18NResourcesContext resources={defaultTrads}>
      <I18NResourcesContext resources={eventTexts}>
        <I18NResourcesContext resources={contentTexts}>
          <BlocAnimation
            id={`ct-${template.id}`}
            animation={bloctemplate.animation?.name}
            settings={bloctemplate.animation?.settings}
            style={props.rootStyles}
            className={classNames(
              props.className,
              `dynamicbloc-contentwrapper bloc-${template.type}`,
              template.fullsize && 'fullsize',
              template.customCSSClass,
              ...getLayoutClasses(template.layout),
              props.customContentCSSClass,
            )}
          >
            <div className={classNames('dynamiccontentbloc', props.contentCSSClass)}>{props.children}</div>
            <div className="velmar-clearfix" />
            {!template.properties?.hideActions && (
              <BlocActions
                {...props}
                className="bottom-actions"
                onEdit={editable ? (actions) => patch({ actions }) : undefined}
              />
            )}
            <ContentStyle
              blocid={bloctemplate.id}
              contentid={template.id}
              css={template.customCSS}
              theme={props.theme}
            />
            {CustomContent && <CustomContent {...props} onEdit={patch} />}
          </BlocAnimation>
        </I18NResourcesContext>
      </I18NResourcesContext>
    </I18NResourcesContext>
  );
}

/** @public Another build replaces the component through it. */
export const [DynamicBloc, hookDynamicBlocContent] = replaceable(BuiltInBloc);
