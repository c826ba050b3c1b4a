/**
 * Scrolls the page, or the modal, that contains the element to its top. Which ancestor scrolls depends on the
 * layout and on the organiser's style sheets, so all of them are reset.
 */
export function scrollPageToTop(element: Element | null | undefined): void {
  for (let ancestor = element; ancestor; ancestor = ancestor.parentElement) ancestor.scrollTop = 0;
}
