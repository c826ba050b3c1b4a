import { useRef, useState } from 'react';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { spellingsOf } from '#app/data/filters/searchConditions.ts';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { personSearch } from '#app/helpers/texts/searchText.ts';
import type { Person } from '#app/types/records.ts';

/** Shorter texts are not searched, neither on the server nor among the user's contacts. */
const isSearchable = (text: string): boolean => text.length > 2;

/** Keeps the people whom the text finds by their names or by those other fields. Too short a text keeps all. */
export function filterPeople(
  people: Person[],
  text: string,
  others: readonly ('company' | 'jobTitle')[],
): Person[] {
  if (!isSearchable(text)) return people;
  const isWanted = personSearch(text);
  return people.filter((person) => isWanted(person, ...others.map((field) => person[field])));
}

export interface SearchText {
  /** What the box shows. */
  typed: string;
  /** What is searched: the typed text, after a pause. */
  text: string;
  onChange(typed: string): void;
  /** Searches without waiting for the pause. */
  onSubmit(): void;
}

export function useSearchText(pause: number): SearchText {
  const [typed, setTyped] = useState('');
  const [text, setText] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  return {
    typed,
    text,
    onChange(value) {
      setTyped(value);
      clearTimeout(timer.current);
      timer.current = setTimeout(setText, pause, value);
    },
    onSubmit: () => setText(typed),
  };
}

export interface PersonSearch extends SearchText {
  /** Idle while the text is too short. Only the latest text's response is kept. */
  result: AsyncState<Person[]>;
}

/** Searches all attendees on the server. Submitting a text whose search has failed tries again. */
export function usePersonSearch(pause: number): PersonSearch {
  const managers = useAppSelector(({ event }) => event.requestManagers);
  const box = useSearchText(pause);
  const { text, typed } = box;
  const result = useAsync(
    async () => {
      const found = spellingsOf(text).map((spelling) => managers && personApi.search(managers, spelling));
      const people = (await Promise.all(found)).flatMap((each) => each ?? []);
      return [...new Map(people.map((person) => [person.id, person])).values()];
    },
    [managers, text],
    { enabled: isSearchable(text) },
  );
  const onSubmit = typed === text && result.status === 'error' ? result.retry : box.onSubmit;
  return { ...box, onSubmit, result };
}
