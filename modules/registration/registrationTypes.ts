import type { ComponentType } from 'react';
import type { IFileInputManager } from '#app/forms/files/fileInputTypes.ts';
import type { UtmValues } from '#app/helpers/urls/utm.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { PageDataContext, RouteLocation } from '#app/types/pages.ts';
import type { EventDetail, OpenRecord, UserDetail } from '#app/types/records.ts';
import type { BlocAction, ItemTemplateConfig, TemplateLink } from '#app/types/templates.ts';
import type { I18nState, LanguageBag, TextResources } from '#app/types/texts.ts';
import type {
  PurchaseBlocProperties,
  PurchaseData,
  PurchaseStepProperties,
} from './purchase/purchaseSettings.ts';
import type { RegistrationDatasource } from './registrationDatasource.ts';

export interface RegistrationLimitDate {
  /** Wall-clock time in the event's time zone. It replaces the event's end as the closing time. */
  date?: string;
  message?: LanguageBag;
  actions?: BlocAction[];
}

export interface RegistrationBlocProperties extends PurchaseBlocProperties {
  steps?: RegistrationStep[];
  /** A key of `registrationStepsCatalog`. */
  entity?: string;
  limitDate?: RegistrationLimitDate;
  disableDefaultBg?: boolean;
}

export type RegistrationStepType =
  | 'freecontent'
  | 'personcreate'
  | 'personcreatedata'
  | 'personsenddata'
  | 'personupdate'
  | 'personupdatedata'
  | 'personcreateaccount'
  | 'personpurchase'
  | 'personcreatefinal'
  | 'registrationfinal'
  | 'personnetworking'
  | 'personregistersession';

export interface RegisterAction {
  label?: LanguageBag;
  link?: TemplateLink;
}

export interface SessionGroup {
  title?: LanguageBag;
  description?: LanguageBag;
  /** Conditions on the `RegistrationData`. */
  showIf?: FilterExpression[];
  /** Conditions on sessions. Without any, the group offers none. */
  filter?: FilterExpression[];
  minSelected?: number;
  maxSelected?: number;
  /** The name of an item template that replaces the step's. */
  template?: string;
}

/** The settings of all step types; each type reads its own. */
export interface RegistrationStepProperties extends PurchaseStepProperties, OpenRecord {
  /** An item template, by name or inline. */
  template?: string | ItemTemplateConfig;
  html?: LanguageBag;
  css?: string;
  registerActions?: RegisterAction[];
  defaultStatus?: number;
  defaultValues?: RegisteredPerson;
  /** The person kinds that the form is for. */
  applyTo?: string[];
  disableAutoScroll?: boolean;
  sessionGroups?: SessionGroup[];
}

export interface RegistrationStep {
  type: RegistrationStepType;
  title?: LanguageBag;
  description?: LanguageBag;
  /** Override every other text inside the step. */
  labels?: TextResources;
  customCSS?: string;
  customCSSClass?: string;
  /** Form template ids; only the first is used. */
  formTemplates?: string[];
  registerActions?: RegisterAction[];
  properties?: RegistrationStepProperties;
}

export interface RegisteredPerson extends Partial<UserDetail> {
  /** Session ids, in the order they were chosen. */
  sessionsToRegister?: string[];
}

export interface CreatedPerson {
  /** Missing if the server's response, which contains it, was lost. */
  id?: string | undefined;
}

/** The record that the steps fill in turn. It is replaced on every change, never mutated. */
export interface RegistrationData extends PurchaseData {
  registered?: RegisteredPerson;
  /** What `registered` was changed from: the signed-in user's record, or the person as last accepted. */
  saved?: RegisteredPerson;
  /** The index of the step whose form was completed last. */
  completedStep?: number;
  /** The request that a later step must make with `registered`. */
  operation?: 'create' | 'update';
  /**
   * Set once this registration has created its person, who must not be created again. The following steps are about
   * that person, even if another user is signed in.
   */
  created?: CreatedPerson;
  /** The person sent for creation first, if no response has told what became of it. */
  unconfirmed?: RegisteredPerson;
  /**
   * What the signed-in user's record said of networking at their login, or when a step has asked last: null if
   * nothing, undefined as long as nobody is logged in. It changes when they answer the networking offer, which appears
   * at a login.
   */
  ownAnswer?: boolean | null | undefined;
  /** The changes of the updates whose responses were lost: the platform may have taken them or not. */
  unanswered?: RegisteredPerson;
  /** The person's fields that hold a captcha's token, which the platform accepts once. */
  captchaKeys?: string[];
  /** The index of the step whose form has the captcha. */
  captchaStep?: number;
  /** The tokens that were sent. */
  sentTokens?: unknown[];
}

export interface RegistrationStatus {
  hasNext: boolean;
  hasPrevious: boolean;
  currentStep: number;
}

export interface RegistrationStepDefinition {
  component: ComponentType<RegistrationStepProps>;
}

export interface ResolvedRegistrationStep {
  definition: RegistrationStepDefinition;
  step: RegistrationStep;
}

/** The function form receives the newest data, including changes that have not rendered yet. */
export type DataPatch = RegistrationData | ((data: RegistrationData) => RegistrationData);

/** Stable across renders. Each callback runs once its change has rendered, and receives the newest data. */
export interface RegistrationOperations {
  updateData(patch: DataPatch, callback?: (data: RegistrationData) => void): void;
  /** Adds to the data without telling the bloc, which takes any other update for progress. */
  remember(patch: (data: RegistrationData) => RegistrationData): void;
  updateStatus(patch: Partial<RegistrationStatus>, callback?: (data: RegistrationData) => void): void;
  /** Empties the data. The data context keeps its values, which a confirmation may still show. */
  clearData(callback?: (data: RegistrationData) => void): void;
}

/** What the bloc gives the engine, and the engine passes on to every step. */
export interface RegistrationInputs {
  entity: string;
  properties: RegistrationBlocProperties;
  datasource: RegistrationDatasource;
  /** For a step, the page's context with the fields of the data set over it. */
  datacontext: PageDataContext;
  event: EventDetail;
  user: UserDetail | undefined;
  i18n: I18nState;
  displayLanguage: string | undefined;
  isFullSize: boolean;
  fileinputmanager: IFileInputManager;
  location: RouteLocation;
  userUTM: UtmValues | undefined;
  /** Opens the registration afresh, for the next person. */
  openAfresh(): void;
  /** From now on, Back skips the steps until here. */
  skipEntries(): void;
  trackActions?(category: string, action: string, label: unknown): void;
}

export interface RegistrationStepProps extends RegistrationInputs, RegistrationOperations {
  /** The signed-in user, as long as the registration is about them. */
  user: UserDetail | undefined;
  signedInUser: UserDetail | undefined;
  step: ResolvedRegistrationStep;
  data: RegistrationData;
  status: RegistrationStatus;
}
