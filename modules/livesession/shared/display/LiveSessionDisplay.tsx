import './LiveSessionDisplay.css';
import type { CSSProperties, RefCallback } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { uniqueKeys } from '#app/helpers/records/uniqueKeys.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import { type AreaName, type ContentType, contentTypeOf } from '../stepDocuments.ts';
import type { ContentProps, DisplayProps } from './displayTypes.ts';
import { AreaControls, ItemControls } from './EditControls.tsx';
import { HtmlDisplay } from './HtmlDisplay.tsx';
import { LiveStyle } from './LiveStyle.tsx';
import { Step } from './Step.tsx';

/** Contents without a height of their own. They share the space that the others leave. */
const fillingTypes = new Set<ContentType | 'html' | undefined>([
  'piechart',
  'barchart',
  'barcharthorizontal',
  'tagcloud',
  'livemessagewall',
  'qrcode',
]);

const resultTypes = new Set<ContentType | 'html' | undefined>([
  'answers',
  'piechart',
  'barchart',
  'barcharthorizontal',
  'tagcloud',
]);

/** The background's items are edited in a list, not in place. */
const isEditable = ({ editMode }: DisplayProps, area: AreaName) => Boolean(editMode) && area !== 'background';

/** The editors store "undefined" for what was taken back. Browsers ignore it, so the former value would stay. */
const chosenStyle = (style: CSSProperties | null | undefined): CSSProperties | undefined =>
  style ? Object.fromEntries(Object.entries(style).filter(([, value]) => value !== 'undefined')) : undefined;

function DisplayItem(props: ContentProps) {
  const { displayBloc, contentCatalog, sectionname } = props;
  const item = {
    ...displayBloc,
    style: chosenStyle(displayBloc.style),
    itemStyle: chosenStyle(displayBloc.itemStyle),
  };
  const type = contentTypeOf(item);
  const Content =
    type === 'html' ? HtmlDisplay : type && Object.hasOwn(contentCatalog, type) && contentCatalog[type];
  const editable = isEditable(props, sectionname);
  if (!Content && !editable) return null;
  return (
    <div
      className={classNames(
        'step-item',
        type && `step-item-${type}`,
        item.stretch && 'stretch',
        fillingTypes.has(type) && 'filling',
        resultTypes.has(type) && 'step-result',
        item.customCSSClass,
      )}
      style={item.style}
    >
      <LiveStyle css={item.customCSS} />
      {editable && <ItemControls {...props} />}
      {Content && (
        <PartBoundary name={`live content ${type}`} record={props.currentStep} resetKey={props}>
          <Content {...props} displayBloc={item} />
        </PartBoundary>
      )}
    </div>
  );
}

/** An inline font size would otherwise win over the one that fits the screen. */
const fittedStyle = (style: CSSProperties | null | undefined): CSSProperties | undefined =>
  typeof style?.fontSize === 'string'
    ? { ...style, fontSize: `calc(${style.fontSize} * var(--fit, 1))` }
    : (style ?? undefined);

interface DisplayAreaProps extends DisplayProps {
  name: AreaName;
  ref?: RefCallback<HTMLElement> | undefined;
}

function DisplayArea({ name, ref, ...props }: DisplayAreaProps) {
  const { content, style } = props.display?.[name] ?? {};
  const editable = isEditable(props, name);
  if (!content?.length && !editable) return null;
  // By type, so that an answer form keeps what was picked when a reload brings another item above it.
  const keys = uniqueKeys((content ?? []).map(contentTypeOf));
  return (
    <div ref={ref} className={`step-area step-${name}`} style={fittedStyle(style)}>
      {content?.map((item, position) => (
        <DisplayItem key={keys[position]} {...props} displayBloc={item} sectionname={name} />
      ))}
      {editable && <AreaControls {...props} sectionname={name} />}
    </div>
  );
}

/** Renders one display of a step: its three areas, each item with the catalog's component for its type. */
export function LiveSessionDisplay(props: DisplayProps) {
  const { display, displayname, className, defaultThemeId, columnRef } = props;
  const layout = display?.layout?.type;
  const areaRef = layout ? columnRef : undefined;
  return (
    <Step className={className} theme={display?.themeid || defaultThemeId} display={display}>
      <DisplayArea {...props} name="background" />
      <div
        key={displayname}
        ref={layout ? undefined : columnRef}
        className={classNames('step-layout', layout && `split ${layout}`)}
      >
        <DisplayArea {...props} ref={areaRef} name="header" />
        <DisplayArea {...props} ref={areaRef} name="section" />
      </div>
    </Step>
  );
}
