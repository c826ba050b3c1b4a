import { plainSpelling } from '#app/helpers/texts/searchText.ts';
import { type Operator, operators, standardOperatorsPresets } from './operators.ts';

/** Splits a text at white space and keeps the words of two characters or more. Punctuation stays in the words. */
export function tokenize(text: unknown): string[];
export function tokenize<T>(text: unknown, mapper: (word: string) => T): T[];
export function tokenize(text: unknown, mapper?: (word: string) => unknown): unknown[] {
  const words =
    typeof text === 'string'
      ? plainSpelling(text)
          .split(/\s+/)
          .filter((word) => word.length > 1)
      : [];
  return mapper ? words.map((word) => mapper(word)) : words;
}

export interface PipelineOptions {
  stopWords?: readonly string[] | undefined;
  /** Operator names, the standard preset by default. Unknown names are skipped. */
  operators?: readonly string[] | undefined;
}

/** Reduces words to the keys by which the search compares them. */
export class Pipeline {
  #stopWords = new Set<string>();
  #operators: Operator[] = [];

  constructor(options: PipelineOptions) {
    this.reload(options);
  }

  reload(options: PipelineOptions): void {
    this.#stopWords = new Set(options.stopWords);
    this.#operators = (options.operators ?? standardOperatorsPresets).flatMap(
      (name) => operators.get(name) ?? [],
    );
  }

  /** Undefined for a stop word. That test is case-sensitive: "the" is one, "The" is not. */
  run(token: string | null | undefined): string | undefined {
    if (!token || this.#stopWords.has(token)) return undefined;
    return this.#operators.reduce((text, operator) => operator(text), token) || undefined;
  }

  runAll(tokens: readonly string[]): string[] {
    return tokens.flatMap((token) => this.run(token) ?? []);
  }
}
