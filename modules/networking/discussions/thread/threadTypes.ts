/** What differs between the two generations of the thread view. */
export interface ThreadOptions {
  /** The header names the participants' companies. */
  withCompany: boolean;
  /** How many of the newest messages are shown. */
  pageSize: number;
  /** Offers to show another page of earlier messages. */
  hasEarlierPages: boolean;
  /** A new message is scrolled to by its start; otherwise the list goes to its end. */
  hasAnchors: boolean;
  hasInvitations: boolean;
  /** A meeting can be accepted on behalf of an exhibitor. */
  hasExhibitorPicker: boolean;
}
