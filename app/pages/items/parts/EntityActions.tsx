import type { ItemTemplateProps } from '../itemTypes.ts';
import { RegisteredPart } from '../RegisteredPart.tsx';

/** Name of the actions part for each entity kind. Feature modules register these parts. */
const actionPartsByKind: Record<string, string | undefined> = {
  Session: 'entityactions.session',
  Exhibitor: 'entityactions.exhibitor',
  Speaker: 'entityactions.speaker',
  Person: 'entityactions.person',
  EventMessage: 'entityactions.eventmessage',
};

export function EntityActions(props: ItemTemplateProps) {
  const part = actionPartsByKind[props.datacontext?.entityKind ?? ''];
  return part ? <RegisteredPart name={part} inputs={props} /> : <div className="entity-actions" />;
}
