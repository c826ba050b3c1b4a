import type { OrderError } from './orderTypes.ts';

export const mailAlreadyUsed = 701;
export const mailDuplicated = 703;

export const isMailError = ({ code }: OrderError) => code === mailAlreadyUsed || code === mailDuplicated;
export const isDiscountError = ({ code }: OrderError) => code >= 201 && code <= 203;

/** The distinct e-mail addresses that the errors of one code name. */
export const addressesOf = (errors: readonly OrderError[], code: number): string[] => [
  ...new Set(errors.filter((error) => error.code === code).map(({ message }) => message ?? '')),
];
