/** The open popovers in the order of their opening: Esc and the phone's back button reach the last one only. */

const open: number[] = [];
let lastId = 0;

/** Pushes a popover onto the stack; returns its id and a function that removes it. */
export function enterPopoverStack(): { id: number; leave(): void } {
  lastId += 1;
  const id = lastId;
  open.push(id);
  return {
    id,
    leave() {
      const index = open.indexOf(id);
      if (index >= 0) open.splice(index, 1);
    },
  };
}

export const isTopPopover = (id: number) => open.at(-1) === id;

export const hasOpenPopover = () => open.length > 0;
