import { type Bloc, bloc, type Config, content } from './parts.ts';

/**
 * The bloc types of feature modules that the app can draw today. Pages ask here for their natural bloc
 * and show the same content with built-in blocs until its module is there: add a type when it is.
 */
const served = new Set<string>([]);

export const isServed = (type: string): boolean => served.has(type);

export const natural = (
  type: string,
  properties: Config,
  standIn: () => Bloc[],
  more: Config = {},
): Bloc[] =>
  isServed(type) ? [bloc(type, [content(`${type}-content`, type, properties, more)])] : standIn();
