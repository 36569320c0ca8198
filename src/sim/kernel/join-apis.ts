// Several modules' faces as one.

type Joined<Parts> = Parts extends readonly [infer First, ...infer Rest] ? First & Joined<Rest> : unknown;

/** Copies the members as they are declared: a spread would freeze each getter at its first value. */
export function joinApis<const Parts extends readonly object[]>(...parts: Parts): Joined<Parts> {
  const joined = {};
  for (const part of parts) Object.defineProperties(joined, Object.getOwnPropertyDescriptors(part));
  return joined as Joined<Parts>;
}
