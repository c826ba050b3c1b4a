/*
 * Offers the content types of an area as a list of choices, each with an icon and the name used
 * for this kind of step. Picking one completes with its whole definition, from which the caller
 * can build the new item; nothing is added here.
 */
import '../texts/register.ts';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { Choice, ChoiceList } from '../shared/ChoiceList.tsx';
import type { ContentEditorContext, ContentItemDef } from '../shared/editorProps.ts';
import { ContentLabel } from './ContentLabel.tsx';

export interface SectionItemPickerProps extends Pick<ContentEditorContext, 'livesessionstep'> {
  /** The types on offer. */
  sectiondef?: readonly ContentItemDef[] | null;
}

/**
 * The Record type demands an entry for every content type, so a new type without an icon fails the
 * type check.
 */
const icons: Record<ContentItemDef['type'], string> = {
  text: 'velmar-type',
  picture: 'velmar-image',
  html: 'velmar-code',
  question: 'velmar-help',
  answer: 'velmar-mouse-pointer-click',
  useranswer: 'velmar-user-check',
  answers: 'velmar-list-checks',
  piechart: 'velmar-chart-pie',
  barchart: 'velmar-chart-no-axes-column',
  barcharthorizontal: 'velmar-chart-bar',
  bubbles: 'velmar-bubbles',
  tagcloud: 'velmar-cloud',
  livemessagewall: 'velmar-chat',
  qrcode: 'velmar-qr-code',
  poke: 'velmar-pointer',
};

/**
 * Without a sectiondef the list is empty. The type serves as the React key, so each type should
 * occur once in the list.
 */
export function SectionItemPicker({
  sectiondef,
  livesessionstep,
  onCompleted,
}: SectionItemPickerProps & DismissProps<ContentItemDef>) {
  return (
    <ChoiceList>
      {sectiondef?.map((def) => (
        <Choice key={def.type} icon={icons[def.type]} onChoose={() => onCompleted(def)}>
          <ContentLabel stepKind={livesessionstep.stepKind} type={def.type} />
        </Choice>
      ))}
    </ChoiceList>
  );
}

/** Asks which type of content to add to an area of the preview. */
export const addBlocPicker = (
  popovermgr: PopoverManagerHandle,
  anchor: Element | null | undefined,
  props: SectionItemPickerProps,
) => popovermgr.popoverPortal(anchor, SectionItemPicker, props, 'stepdisplayaddbloc');
