import type { ComponentType } from 'react';
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type {
  ContentType,
  StepBehavior,
  StepContentItem,
} from '#modules/livesession/shared/stepDocuments.ts';

/** The contracts between the editors and their hosts. An editor never mutates a record: it reports a changed copy. */

/** The groups of style properties that a style panel can offer. */
export type StyleGroup =
  | 'color'
  | 'fontFamily'
  | 'fontWeight'
  | 'textTransform'
  | 'fontStyle'
  | 'textDecoration'
  | 'textSize'
  | 'textSizePercent'
  | 'textAlign'
  | 'backgroundColor'
  | 'border'
  | 'dimension'
  | 'margin'
  | 'padding'
  | 'loader';

export type StyleEditFlags = Partial<Record<StyleGroup, boolean>>;

export interface StepFieldEditorProps {
  livesessionstep: LiveSessionStep;
  languages?: readonly string[] | null;
  onUpdateStep(step: LiveSessionStep): void;
}

export interface BehaviorOptionsEditorProps {
  behavior?: StepBehavior | null;
  behaviorChanged(behavior: StepBehavior): void;
}

/** What every editor of a display's content is given. */
export interface ContentEditorContext {
  /** Only the kind is read, so a live's wait step fits too. */
  livesessionstep: Pick<LiveSessionStep, 'stepKind'>;
  languages?: readonly string[] | null;
  isSecondScreen?: boolean;
  /** Without it, a picture's URL is typed. */
  assetsdatasource?: AssetsDatasource | null;
}

export interface ContentItemEditorProps extends ContentEditorContext {
  item: StepContentItem;
  onItemUpdate(item: StepContentItem, changed: StepContentItem): void;
}

export type ContentItemEditor = ComponentType<ContentItemEditorProps> & {
  /** The groups offered for the item's `style`; the margin alone when absent. */
  styles?: StyleEditFlags;
  /** The groups offered for the item's `itemStyle`, which cannot be edited when absent. */
  itemStyles?: StyleEditFlags;
};

export interface ContentItemDef {
  type: ContentType | 'html';
  /** Opened as a modal. */
  editor?: ContentItemEditor;
  /** Rendered in the item's row, and preferred to `editor` in the bloc editor. */
  inline?: ContentItemEditor;
}

export interface StepDisplayDef {
  /** The types allowed in the header and the section, in the order of the pickers. */
  contents: readonly ContentItemDef[];
  /** Absent where the background cannot be edited. */
  background?: readonly ContentItemDef[];
}

export type AssetType = 'image' | 'font' | 'touch';

export interface AssetEntry {
  /** The file's public URL. */
  uri: string;
  fileName: string;
  isDirectory?: boolean;
  /** The entry's path in the store. */
  blobFilePath: string;
}

/** A store of an event's files. The root folder is the empty path. */
export interface AssetsDatasource {
  type: AssetType;
  /** The catalog's default title is the text "eventassets.<name>". */
  name: string;
  list(folderPath: string): Promise<AssetEntry[]>;
  /** Resolves with the stored file's URL. */
  send(path: string, bytes: ArrayBuffer): Promise<string>;
  delete(blobFilePath: string): Promise<unknown>;
  createdirectory(path: string): Promise<unknown>;
  deletedirectory(path: string): Promise<unknown>;
}
