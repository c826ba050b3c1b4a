/**
 * Icons that the app names differently from lucide: class name (without "velmar-") to lucide icon; "+" fills it.
 * Keep one sorted line per icon: git merges this file by keeping the lines of both sides (see .gitattributes).
 */
export const featureIcons: Record<string, string> = {
  doc: 'file-text',
  export: 'download',
  file: 'file',
  import: 'upload',
  jpg: 'image',
  mailattachment: 'paperclip',
  'pause-button': '+pause',
  pdf: 'file-text',
  pencil: 'pencil',
  'player-play': '+play',
  'player-stop': '+square',
  png: 'image',
  ppt: 'presentation',
  'purchasestep-1': 'ticket',
  'purchasestep-2': 'contact',
  'purchasestep-3': 'users',
  'purchasestep-4': 'clipboard-list',
  'purchasestep-5': 'credit-card',
  reply: 'reply',
  send: 'send',
  trash: 'trash-2',
  xls: 'file-spreadsheet',
};
