import type { ItemTemplateProps } from '../itemTypes.ts';
import { RegisteredPart } from '../RegisteredPart.tsx';

/** The parts with the actions of each kind of entity; features register them. */
const actionsOfKinds: Record<string, string | undefined> = {
  Session: 'entityactions.session',
  Exhibitor: 'entityactions.exhibitor',
  Speaker: 'entityactions.speaker',
  Person: 'entityactions.person',
  EventMessage: 'entityactions.eventmessage',
};

export function EntityActions(props: ItemTemplateProps) {
  const part = actionsOfKinds[props.datacontext?.entityKind ?? ''];
  return part ? <RegisteredPart name={part} inputs={props} /> : <div className="entity-actions" />;
}
