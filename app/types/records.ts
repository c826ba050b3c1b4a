import type { StyleRecord } from './config.ts';
import type { Label, LanguageBag } from './texts.ts';

/**
 * The records of the platform's servers. Organisers add fields of their own to most of them, so each record
 * is open: what is declared here is what the app itself reads.
 */
export interface OpenRecord {
  [field: string]: unknown;
}

/** A relation to a record of another collection. */
export interface RecordStub {
  id: string;
}

/** Local wall-clock text without offset ("2026-12-26T09:30:00") or an ISO text. */
export type DateText = string;

export interface FileReference extends OpenRecord {
  url?: string;
  thumbUrl?: string;
  name?: string;
}

/** A link in a template; the first property that applies decides. */
export interface TemplateLink {
  action?: string;
  /** A page's name or alias, a raw path, or "<kind>:<id>". */
  target?: string;
  content?: string;
  registration?: string;
  application?: string;
  /** The first entry is an entity's id. */
  detail?: string[];
  url?: Label;
  mailto?: Label;
  tel?: string;
  doc?: { file?: FileReference | null } & OpenRecord;
  /** A social network. */
  share?: string;
  args?: string;
}

/** The bar that asks for consent. */
export interface CookieWarningConfiguration extends OpenRecord {
  enabled?: boolean;
  /** Events only: a page view counts as consent where nobody has answered. */
  implicitConsentEnabled?: boolean;
  /** "top", "bottom" or "center" */
  position?: string;
  style?: StyleRecord;
  /** The bar overlays the page. */
  overlay?: boolean;
  overlayStyle?: StyleRecord;
  theme?: string;
  titles?: Label;
  labels?: Label;
  actions?: { action?: string; link?: TemplateLink; label?: Label }[];
}

/** The trackers that an event or a root website asks for, each by its vendor id or script URL. */
export interface TrackingConfiguration extends OpenRecord {
  googleAnalytics?: string;
  googleAnalyticsIsEssential?: boolean;
  adobeDTM?: string;
  adobeDTMIsEssential?: boolean;
  facebookPixel?: string;
  facebookPixelIsEssential?: boolean;
  twitterPixel?: string;
  twitterPixelIsEssential?: boolean;
  hubspotAnalytics?: string;
  hubspotAnalyticsIsEssential?: boolean;
  googleTagManager?: string;
  googleTagManagerIsEssential?: boolean;
  linkedIn?: string;
  linkedInIsEssential?: boolean;
  ensightenBootstraper?: string;
  ensightenBootstraperTag?: string;
  ensightenIsEssential?: boolean;
  applicationInsightsIsNonEssential?: boolean;
}

export interface NetworkingConfiguration extends OpenRecord {
  hasNetworking?: boolean;
  /** The event has meeting rooms to book. */
  hasMeetings?: boolean;
  allowedPersonKinds?: string[];
  dontRequireContactRequest?: boolean;
  useOnboarding?: boolean;
}

/** The interests that attendees choose from. A category lists the keys of its domains. */
export interface NetworkingDomains {
  categories?: { key: string; labels?: Label; domains?: string[] }[];
  domains?: { key: string; labels?: Label }[];
}

export interface BusinessMeetingConfiguration extends OpenRecord {
  enabled?: boolean;
  /** 1 when exhibitors book their own slots. */
  timeslotAssignMode?: number;
  /** Without it, a request cannot be sent again. */
  sendRequestAgainMailTemplateId?: string | null;
  sendRequestAgainMinutesDelay?: number | null;
}

export interface EventConfiguration extends OpenRecord {
  global?: { defaultLanguage?: string; supportedLanguages?: string[] } & OpenRecord;
  content?: { hasEventThemes?: boolean; hasSpeakers?: boolean; hasSessions?: boolean } & OpenRecord;
  companion?: {
    requireAuthenticationForContent?: boolean;
    useFavorites?: boolean;
    useExhibitorFavorites?: boolean;
    appStores?: { appleStore?: string; playStore?: string };
    sessionMessages?: { allowAnonymous?: boolean } & OpenRecord;
    eventMessages?: { enabled?: boolean } & OpenRecord;
    tracking?: TrackingConfiguration;
    cookiesWarning?: CookieWarningConfiguration;
  } & OpenRecord;
  networking?: NetworkingConfiguration;
  networkingDomains?: NetworkingDomains;
  exhibitors?: {
    hasExhibitors?: boolean;
    useExhibitorCockpit?: boolean;
    allowExhibitorScan?: boolean;
    attendeeToPartnerNetworking?: { enabled?: boolean } & OpenRecord;
    businessMeetingConfig?: BusinessMeetingConfiguration;
  } & OpenRecord;
  speakers?: { useSpeakersCockpit?: boolean } & OpenRecord;
  registered?: { allowRegisteredScan?: boolean } & OpenRecord;
  registration?: { defaultRegistrationPage?: string; paymentModes?: PaymentModesConfiguration } & OpenRecord;
  userPresence?: OpenRecord;
  thirdParties?: OpenRecord;
}

export interface PaymentModesConfiguration {
  onBilling?: boolean;
  online?: boolean;
}

export interface EventDetail extends OpenRecord {
  id: string;
  tinyUrl: string;
  tenantId?: string;
  customerId?: string;
  title?: string | LanguageBag;
  description?: string | LanguageBag;
  startDate?: DateText;
  endDate?: DateText;
  timeZone?: string;
  city?: string;
  computedUrl?: string;
  thirdParties?: { mapwize?: OpenRecord } & OpenRecord;
  configuration?: EventConfiguration;
  /** Preview: blocs that are switched off show too, marked. */
  showhiddenbloc?: boolean;
}

/** The ids that a tiny URL resolves to. */
export interface EventKeyInfo {
  eventId: string;
  authTenantId?: string | null;
  customerId?: string | null;
}

export interface WebsiteConfiguration extends OpenRecord {
  global?: { defaultLanguage?: string; supportedLanguages?: string[] } & OpenRecord;
  tracking?: TrackingConfiguration;
  cookiesWarning?: CookieWarningConfiguration;
}

export interface WebsiteDetail extends OpenRecord {
  id: string;
  customerId: string;
  authTenantId?: string;
  configuration?: WebsiteConfiguration;
}

export interface Room extends OpenRecord {
  name?: string;
  mapwizeid?: string;
}

export interface Timeslot extends OpenRecord {
  startDate?: DateText;
  endDate?: DateText;
  roomName?: string | null;
  room?: Room | null;
}

export interface Session extends OpenRecord {
  id: string;
  title?: string | LanguageBag;
  description?: string | LanguageBag;
  timeslots?: Timeslot[];
  speakers?: RecordStub[] | null;
  exhibitors?: RecordStub[] | null;
  eventThemes?: RecordStub[] | null;
  surveyId?: string | null;
  liveSessionId?: string | null;
  quota?: number | null;
  registered?: number;
  placesAvailable?: number | null;
  forKinds?: string[] | null;
  isForAllAttendees?: boolean;
}

export type Speaker = Person;

export interface Exhibitor extends OpenRecord {
  id: string;
  name?: string;
  eventThemes?: RecordStub[] | null;
  sessions?: RecordStub[] | null;
  affiliatedToId?: string | null;
  mapwizeid?: string;
}

export type ExhibitorAccountRole = 'ADMIN' | 'READER' | 'ISPUBLICCONTACT' | 'ALLOWSCAN' | 'WITHBADGE';

/** One badge product of an exhibitor. Several products may be of the same person kind. */
export interface BadgeQuotaInfo {
  id: string;
  kind: string;
  quota: number;
  used: number;
}

export interface ExhibitorAccount extends OpenRecord {
  id: string;
  exhibitorId: string;
  roles?: ExhibitorAccountRole[];
  person?: Person;
  /** The id of the `BadgeQuotaInfo` whose badge the account holds. */
  badgeProductId?: string | null;
  exhibitor?: Exhibitor & { badgeQuotaInfos?: BadgeQuotaInfo[] };
}

export interface EventTheme extends OpenRecord {
  id: string;
  title?: string | LanguageBag;
  sessions?: RecordStub[] | null;
  exhibitors?: RecordStub[] | null;
  showInNetworking?: boolean;
  /** Keys of the values of the theme field "networkingdomains". */
  networkingdomains?: string[] | null;
  mapwizeid?: string;
}

export interface EventMessage extends OpenRecord {
  id: string;
  text?: string;
  picture?: FileReference | null;
  person?: Person;
  /** Only "Published" messages are shown. */
  status?: string;
  likes?: number;
  /** "Twitter" for a tweet, whose JSON text is in `sourceMetadata`. */
  source?: string | null;
  sourceMetadata?: string | null;
}

/** An attendee as returned by the servers. */
export interface Person extends OpenRecord {
  id: string;
  firstname?: string;
  lastname?: string;
  mail?: string;
  company?: string;
  jobTitle?: string;
  photo?: string | FileReference | null;
  kinds?: string[];
  isRegistered?: boolean;
  allowNetworking?: boolean | null;
  sessions?: RecordStub[] | null;
  exhibitorAccounts?: ExhibitorAccount[];
}

/** The keys of what a person looks for and of what they offer. */
export interface NetworkingChoices {
  search?: string[] | null;
  propose?: string[] | null;
}

export interface NetworkingPreferences extends OpenRecord {
  domains?: ({ categoryId: string } & NetworkingChoices)[] | null;
  themes?: ({ eventThemeId: string } & NetworkingChoices)[] | null;
}

/** The signed-in user's own record. */
export interface UserDetail extends Person {
  preferences?: NetworkingPreferences | null;
  notificationPreferences?: OpenRecord | null;
  badgeId?: string;
}

export interface FieldTemplateRecord {
  /** "Person", "Session", "ExhibitorScan-<exhibitorId>" … */
  entityName: string;
  /** The same name, in older records. */
  entity?: string;
  template: EntityTemplate;
}

export interface EntityTemplate extends OpenRecord {
  fields: EntityFieldTemplate[];
}

/** The definition of one field of an entity kind. */
export interface EntityFieldTemplate extends OpenRecord {
  key: string;
  type?: string;
  labels?: Label;
  valuesList?: ValuesListEntry[];
  /** "az" or "za": the values by their labels; the list's own order otherwise. */
  valuesListSort?: string;
  placeholders?: Label;
  descriptions?: Label;
  remarks?: Label;
  /** By type: the pattern of a "regex" field, the media types of a "file" field, the site key of a "recaptcha". */
  value?: string;
  mimeTypes?: string | string[];
  /** Bounds of a text's length, of a number, or of the count of chosen values. 0 sets no bound. */
  min?: number;
  max?: number;
  /** The kinds (of person, for instance) that have this field; every kind when empty. */
  applyTo?: string[];
  /** The value is a `LanguageBag`. */
  isLocalizable?: boolean;
  isMandatory?: boolean;
  isMandatoryFor?: string[];
  /** Once set, the value cannot be changed. */
  isReadOnlyOnUpdate?: boolean;
  /** A built-in field of the platform, not one that the organiser added. */
  isStatic?: boolean;
  isPublicFile?: boolean;
  /** The form type that replaces the one implied by `type` when there is no form template. */
  defaultDisplay?: string;
}

/** A value that can be chosen, or a group of such values. */
export interface ValuesListEntry extends OpenRecord {
  key: string;
  labels?: Label;
  valuesList?: ValuesListEntry[];
}

export interface RegisteredSession extends OpenRecord {
  id?: string;
  sessionId: string;
  personId?: string;
  status: 'Active' | 'Deleted';
  participationDate?: DateText;
}

export interface FavoriteExhibitor extends OpenRecord {
  exhibitorId: string;
  status: 'Active' | 'Deleted';
  lastUpdateDate?: DateText;
}

/** A liked event message or session message. */
export interface FavoriteEntity extends OpenRecord {
  entityId?: string;
  entityKind?: string;
  personId?: string;
}

export type ContactRequestStatus = 'Requested' | 'Accepted' | 'Declined' | 'Exclude';

/** Markers on a record that was written on the device and has not reached the server yet. */
export interface TransientMarks {
  /** When it was written. */
  $transient?: DateText;
  $tempId?: string;
}

export interface ContactRequest extends OpenRecord, TransientMarks {
  id?: string;
  personId?: string;
  person?: Person;
  targetPersonId?: string;
  targetPerson?: Person;
  status: ContactRequestStatus;
  text?: string | null;
  creationDate?: DateText;
  statusDate?: DateText;
}

export interface ContactRecommandation extends OpenRecord {
  id: string;
  person?: Person;
  score?: number;
}

export interface DiscussionThread extends OpenRecord {
  id: string;
  thread?: ({ id: string; participants?: Person[]; creationDate?: DateText } & OpenRecord) | null;
  hasUnread?: boolean;
  /** Its database may hold transient messages. Spares a sync from opening every thread to find them. */
  hasTransient?: boolean;
  lastMessage?: DiscussionMessage | null;
  lastMessageDate?: DateText | null;
}

export interface DiscussionMessage extends OpenRecord, TransientMarks {
  id: string;
  discussionThreadId?: string;
  person?: Person;
  text?: string;
  messageDate?: DateText;
  userMessageDate?: DateText;
  /** JSON text. */
  extendedFields?: string | null;
}

export type MeetingStatus = 'Requested' | 'Accepted' | 'Declined' | 'Canceled';

export interface MeetingPerson extends OpenRecord {
  id: string;
  personId: string;
  person?: Person;
  status?: MeetingStatus;
  isOwner?: boolean;
  isOptional?: boolean;
  /** The reason given for declining. */
  notes?: string | null;
  exhibitorAccountId?: string | null;
  exhibitorAccount?: { exhibitorId: string } | null;
}

export interface Meeting extends OpenRecord {
  id: string;
  title?: string;
  location?: string;
  status?: MeetingStatus;
  startDate?: DateText;
  endDate?: DateText;
  timeslots?: Timeslot[];
  meetingPersons?: MeetingPerson[];
  description?: string | null;
  /** "Free", "Timeslot" or "BusinessMeeting". */
  meetingKind?: string | null;
  meetingCreationDate?: DateText | null;
  /** When the request was last sent again. */
  lastContactDate?: DateText | null;
  exhibitorId?: string | null;
  /** The request as it was sent, in the form of a discussion message's `extendedFields`. */
  request?: string | OpenRecord | null;
  discussionThreadId?: string | null;
  fromMessageId?: string | null;
}

export interface MeetingFeedbackRecord extends OpenRecord {
  id: string;
  meetingId?: string;
  meetingPersonId?: string;
  personId?: string;
  exhibitorId?: string;
  lastUpdate?: DateText;
}

/** A lead: a badge that an exhibitor or a registered person has scanned. */
export interface ExhibitorScan extends OpenRecord {
  id: string;
  exhibitorId?: string;
  person?: Person | null;
  scanDate?: DateText;
  lastUpdate?: DateText;
}

export interface Notification extends OpenRecord {
  id: string;
  message?: string;
  messageDate?: DateText;
  dismissed?: boolean;
  relatedToKind?: string;
  relatedToId?: string;
  notificationType?: string;
}

export interface StoredSurveyAnswer extends OpenRecord {
  surveyid: string;
  survey: OpenRecord;
  scope?: string;
  scopeid?: string;
  date: DateText;
}

/** When a collection, or a whole database, was last brought up to date. A stored date comes back as text. */
export interface LastSyncEntry {
  key: string;
  date: string;
  /** See `dataFormat`. */
  format?: number;
}
