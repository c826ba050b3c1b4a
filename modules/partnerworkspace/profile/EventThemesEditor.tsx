/*
 * Shows the chosen themes as chips inside a button that opens a popover with a toggle for each
 * available theme. The choice itself is not kept here: it is derived from the field value on each
 * render, and each toggle hands a complete new list to the form through onChange. Only the open
 * state of the popover and the list of available themes are local. A locked field keeps its chips
 * but disables the button, so the popover can't be opened from it.
 */
import '../pickers/pickers.css';
import './EventThemesEditor.css';
import { useRef, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { eventthemesDataSource } from '#app/data/endpoints/eventDataSources.ts';
import { DynamicFieldWrapper } from '#app/forms/editors/DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked } from '#app/forms/editors/editorProps.ts';
import type { FieldEditorProps } from '#app/forms/formTypes.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventTheme } from '#app/types/records.ts';
import { useWorkspace } from '../shell/partnerContext.ts';

/** Edits a list of event themes, as whole records. */
export function EventThemesEditor(props: FieldEditorProps) {
  const { rm } = useWorkspace();
  const { translateBag } = useI18nResource();
  // Fetched when the editor mounts, not when the popover opens, and again if the request managers
  // change. The popover shows the loading state until the list is there.
  const all = useAsync(() => eventthemesDataSource(rm).query({}), [rm]);
  // The popover takes this button as its parent. It is null during the first render, which does no
  // harm because the popover is closed then.
  const box = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const id = fieldElementId(props);
  // A record without themes may hold undefined or null here, and both count as an empty choice.
  const chosen: EventTheme[] = Array.isArray(props.entityFieldValue) ? props.entityFieldValue : [];
  // Compared by id, because the record and the list of all themes come from separate requests and
  // hold different objects for the same theme.
  const isChosen = (theme: EventTheme) => chosen.some((other) => sameId(other.id, theme.id));
  // Builds a new array and leaves the form's value untouched. With t1 chosen, a click on t2 gives
  // [t1, t2], and a further click on t1 gives [t2]; a newly chosen theme goes to the end.
  const toggle = (theme: EventTheme) =>
    props.onChange(
      props.entityFieldFormTemplate.key,
      isChosen(theme) ? chosen.filter((other) => !sameId(other.id, theme.id)) : [...chosen, theme],
    );

  return (
    <DynamicFieldWrapper {...props} className="partnereventthemeseditor" labelHtmlFor={id}>
      {(_control, aria) => (
        <>
          <button
            ref={box}
            type="button"
            id={id}
            className={classNames('pseudoinput pickerbox plainbtn', isLocked(props) && 'readonly')}
            disabled={isLocked(props)}
            aria-labelledby={classNames(aria['aria-labelledby'], id)}
            aria-describedby={aria['aria-describedby']}
            aria-haspopup="dialog"
            aria-expanded={isOpen}
            onClick={() => setOpen(true)}
          >
            {chosen.map((theme) => (
              <span key={theme.id} className="theme pickerchip bloc-lightbg">
                {translateBag(theme.title)}
              </span>
            ))}
            {chosen.length === 0 && !isLocked(props) && (
              <AppTextLabel className="theme bloc-lighttext" i18n="partnerwrk.eventthemes.select" />
            )}
          </button>
          <Popover
            show={isOpen}
            parent={box.current}
            className="partnereventthemespicker"
            onhide={() => setOpen(false)}
          >
            <div className="themes">
              {all.value?.map((theme) => (
                <button
                  key={theme.id}
                  type="button"
                  className={classNames('theme bloc-lightbg clickable', isChosen(theme) && 'selected')}
                  aria-pressed={isChosen(theme)}
                  onClick={() => toggle(theme)}
                >
                  <i className="velmar-checked" />
                  {translateBag(theme.title)}
                </button>
              ))}
              <LoadingState {...all} />
              {all.value?.length === 0 && (
                <AppTextLabel component="p" i18n="partnerwrk.eventthemes.nothemesavailable" />
              )}
            </div>
          </Popover>
        </>
      )}
    </DynamicFieldWrapper>
  );
}
