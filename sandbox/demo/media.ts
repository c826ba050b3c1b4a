import type { MediaFile } from '../model.ts';

export interface Picture {
  url: string;
  thumbUrl: string;
}

/** Collects the generated pictures and other files, and returns their URLs. */
export class Media {
  readonly files = new Map<string, MediaFile>();
  private readonly baseUrl: string;

  constructor(baseUrl: string) {
    this.baseUrl = baseUrl;
  }

  /** The first picture added under a path wins, so large events share portraits. */
  add(path: string, render: () => string): Picture {
    const url = this.addFile(path, 'image/svg+xml', render);
    return { url, thumbUrl: url };
  }

  /** Adds a file of any content type and returns its URL. */
  addFile(path: string, type: string, create: () => MediaFile['body']): string {
    if (!this.files.has(path)) this.files.set(path, { type, body: create() });
    return `${this.baseUrl}/media/${path}`;
  }
}
