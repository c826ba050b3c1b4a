/**
 * The phone shell's API: its build sets an object of this shape as `window.phoneShell` before the app's scripts
 * run. Any plug-in may be missing. Asynchronous calls return promises.
 */
export interface PhoneShell {
  /** "ios", "android", "windows" … */
  platformId: string;
  plugins: Partial<ShellPlugins>;
}

export interface ShellPlugins {
  device: DevicePlugin;
  keyboard: KeyboardPlugin;
  statusBar: StatusBarPlugin;
  splashScreen: { hide(): void };
  /** The device's own browser, outside the app. */
  systemBrowser: { open(url: string): void };
  inAppBrowser: InAppBrowserPlugin;
  push: PushPlugin;
  codeUpdate: CodeUpdatePlugin;
  files: FilePlugin;
  /** Opens a file with an app of the user's choice. */
  fileOpener: { open(fileUrl: string, mimeType: string): Promise<void> };
  barcodeScanner: BarcodeScannerPlugin;
  cameraPermission: CameraPermissionPlugin;
  windowsScanner: WindowsScannerPlugin;
  androidScanner: AndroidScannerPlugin;
  nfc: NfcPlugin;
  indoorMap: IndoorMapPlugin;
}

export interface DevicePlugin {
  platform: string;
  /** Of the operating system. */
  version: string;
  uuid: string;
  manufacturer?: string;
  model?: string;
  serial?: string;
  shellVersion?: string;
  /** Windows only: the device is a phone. */
  isWindowsPhone?: boolean;
  /** Windows only: major, minor, build and revision, 16 bits each, as one decimal number. */
  familyVersion?: string;
}

/** Also raises "keyboardWillShow", with `keyboardHeight` in pixels, and "keyboardWillHide" on the window. */
export interface KeyboardPlugin {
  showAccessoryBar(shown: boolean): void;
}

export interface StatusBarPlugin {
  setColor(color: string): void;
  setLightContent(): void;
  overlayWebView(overlays: boolean): void;
}

export type InAppBrowserEvent = 'loadstart' | 'loadstop' | 'exit';
type InAppBrowserListener = (event: { url: string }) => void;

export interface InAppBrowserWindow {
  addEventListener(event: InAppBrowserEvent, listener: InAppBrowserListener): void;
  removeEventListener(event: InAppBrowserEvent, listener: InAppBrowserListener): void;
  close(): void;
}

export interface InAppBrowserPlugin {
  /** Options are written "name=value", joined with commas. */
  open(url: string, target: string, options: string): InAppBrowserWindow | null;
}

export interface PushOptions {
  android: { senderID?: string; icon?: string; iconColor?: string };
  ios: { alert: string; badge: string; sound: string };
  windows: Record<string, never>;
}

export interface PushHandle {
  on(event: 'registration', handler: (data: { registrationId: string }) => void): void;
  on(event: 'notification', handler: (notification: unknown, extra?: unknown) => void): void;
  on(event: 'error', handler: (error: unknown) => void): void;
}

export interface PushPlugin {
  init(options: PushOptions): PushHandle;
}

export type CodeUpdateStatus =
  'checking' | 'downloading' | 'installing' | 'installed' | 'upToDate' | 'ignored' | 'error';

export interface CodeUpdatePlugin {
  /** The update on offer, if any; `failedInstall` marks one that didn't install earlier. */
  checkForUpdate(): Promise<{ failedInstall?: boolean } | null>;
  sync(
    options: { installMode: 'immediate' },
    onStatus: (status: CodeUpdateStatus) => void,
    onProgress: (progress: { receivedBytes: number; totalBytes: number }) => void,
  ): void;
  /** Confirms the running code: without this call, the shell rolls back to the previous version. */
  notifyApplicationReady(): void;
  restartApplication(): void;
}

export interface ShellFile {
  readonly name: string;
  readonly url: string;
  readText(): Promise<string>;
  /** Replaces the file's whole content. */
  write(data: Blob): Promise<void>;
  /** Atomically replaces any existing file of that name. */
  rename(name: string): Promise<void>;
  remove(): Promise<void>;
}

export interface ShellDirectory {
  /** Creates the file if it is missing. */
  getFile(name: string): Promise<ShellFile>;
  list(): Promise<{ name: string; url: string; isDirectory: boolean }[]>;
}

export interface FilePlugin {
  /** URLs of the directories that the app may write to. */
  directories: { documents?: string; externalData?: string; data?: string };
  resolveDirectory(url: string): Promise<ShellDirectory>;
}

export interface BarcodeScannerSettings {
  preferFrontCamera: boolean;
  showFlipCameraButton: boolean;
  showTorchButton: boolean;
  torchOn: boolean;
  prompt: string;
  resultDisplayDuration: number;
  formats: string;
  orientation?: string;
  disableAnimations: boolean;
  disableSuccessBeep: boolean;
}

export interface BarcodeScannerPlugin {
  /** Reads one code. */
  scan(settings: BarcodeScannerSettings): Promise<{ cancelled: boolean; text: string }>;
}

export type CameraPermission =
  'granted' | 'grantedWhenInUse' | 'notRequested' | 'denied' | 'deniedAlways' | 'restricted';

export interface CameraPermissionPlugin {
  getStatus(): Promise<CameraPermission>;
  request(): Promise<CameraPermission>;
}

/** The scanner built into a Windows point-of-sale device. */
export interface WindowsScannerPlugin {
  /** The scanner, if the device has one. */
  init(): Promise<object | null>;
  startListening(onRead: (text: string) => void, onError: (error: unknown) => void): void;
  stopListening(): Promise<void>;
}

export interface AndroidScannerSettings {
  enabled: boolean | null;
  beep: boolean | null;
  triggerMode: string | null;
}

/** The scanner built into an Android point-of-sale device. */
export interface AndroidScannerPlugin {
  getSettings(): Promise<AndroidScannerSettings>;
  setSettings(settings: AndroidScannerSettings): Promise<AndroidScannerSettings>;
  startScan(onRead: (text: string) => void, onError: (error: unknown) => void): void;
  clear(): Promise<void>;
}

export interface NfcTag {
  ndefMessage: { payload: ArrayLike<number> }[];
}

export interface NfcPlugin {
  isEnabled(): Promise<boolean>;
  addNdefListener(listener: (tag: NfcTag) => void): Promise<void>;
  removeNdefListener(listener: (tag: NfcTag) => void): Promise<void>;
}

type Done = (result?: unknown) => void;
type Failed = (error: unknown) => void;

export interface IndoorMapViewOptions {
  centerOnVenueId: string;
  restrictContentToVenueId: string;
  centerOnPlaceId?: string;
  showCloseButton: boolean;
  showInformationButtonForPlaces: boolean;
  showInformationButtonForPlaceLists: boolean;
}

export interface IndoorMapCallbacks {
  DidLoad?(): void;
  DidTapOnFollowWithoutLocation?(): void;
  DidTapOnMenu?(): void;
  TapOnPlaceInformationButton?(place: { _id: string }): void;
  TapOnPlaceListInformationButton?(placeList: { _id: string }): void;
  TapOnCloseButton?(): void;
}

export interface IndoorMapView {
  selectPlace(placeId: string, centerOn: boolean, onSuccess: Done, onFailure: Failed): void;
  selectPlaceList(placeListId: string, onSuccess: Done, onFailure: Failed): void;
  setCallback(callbacks: IndoorMapCallbacks): void;
  close(onClosed: Done, onFailure: Failed): void;
}

export interface IndoorMapPlugin {
  createOfflineManager(styleUrl: string): {
    downloadDataForVenue(
      venueId: string,
      universeId: string,
      onSuccess: Done,
      onFailure: Failed,
      onProgress: (percentage: number) => void,
    ): void;
  };
  /** Returns the view immediately; it is usable once `onOpened` has been called. */
  createMapwizeView(options: IndoorMapViewOptions, onOpened: Done, onFailure: Failed): IndoorMapView;
}
