import './LiveSessionDisplay.css';
import { CustomStyle } from '#app/components/theme/CustomStyle.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { type AreaName, contentTypeOf } from '../stepDocuments.ts';
import type { ContentProps, DisplayProps } from './displayTypes.ts';
import { AreaControls, ItemControls } from './EditControls.tsx';
import { HtmlDisplay } from './HtmlDisplay.tsx';
import { Step } from './Step.tsx';

/** The background's items are edited in a list, not in place. */
const isEditable = ({ editMode }: DisplayProps, area: AreaName) => Boolean(editMode) && area !== 'background';

function DisplayItem(props: ContentProps) {
  const { displayBloc: item, contentCatalog, sectionname } = props;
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
        item.customCSSClass,
      )}
      style={item.style ?? undefined}
    >
      <CustomStyle style={item.customCSS} />
      {editable && <ItemControls {...props} />}
      {Content && <Content {...props} />}
    </div>
  );
}

function DisplayArea({ name, ...props }: DisplayProps & { name: AreaName }) {
  const { content, style } = props.display?.[name] ?? {};
  const editable = isEditable(props, name);
  if (!content?.length && !editable) return null;
  return (
    <div className={`step-area step-${name}`} style={style ?? undefined}>
      {content?.map((item, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: items have no id
        <DisplayItem key={position} {...props} displayBloc={item} sectionname={name} />
      ))}
      {editable && <AreaControls {...props} sectionname={name} />}
    </div>
  );
}

/** Renders one display of a step: its three areas, each item with the catalog's component for its type. */
export function LiveSessionDisplay(props: DisplayProps) {
  const { display, displayname, className, defaultThemeId } = props;
  const layout = display?.layout?.type;
  return (
    <Step className={className} theme={display?.themeid || defaultThemeId} display={display}>
      <DisplayArea {...props} name="background" />
      <div key={displayname} className={classNames('step-layout', layout && `split ${layout}`)}>
        <DisplayArea {...props} name="header" />
        <DisplayArea {...props} name="section" />
      </div>
    </Step>
  );
}
