import type { MediaFile } from '../model.ts';

export interface Picture {
  url: string;
  thumbUrl: string;
}

/** Collects the drawn pictures and hands out their addresses. */
export class Media {
  readonly files = new Map<string, MediaFile>();
  private readonly baseUrl: string;

  constructor(baseUrl: string) {
    this.baseUrl = baseUrl;
  }

  /** A path that is taken keeps its first picture: large events share portraits. */
  add(path: string, draw: () => string): Picture {
    if (!this.files.has(path)) this.files.set(path, { type: 'image/svg+xml', body: draw() });
    const url = `${this.baseUrl}/media/${path}`;
    return { url, thumbUrl: url };
  }
}
