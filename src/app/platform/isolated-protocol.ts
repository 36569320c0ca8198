// What passes between the window (`app-window.ts`) and its script in the isolated world (`isolated-script.ts`).
import type { KeyInput, KeyInterception } from "./services";

export const isolatedWorldName = "shell";

export interface IsolatedSettings {
  title: string;
  /** A data address. */
  icon: string;
  /** Signatures of the keys that the page must not get. */
  takenKeys: string[];
}

/** The globals of the isolated world. The page cannot see them. */
export interface IsolatedGlobals {
  shellSettings: IsolatedSettings;
  /** The browser's line to the shell. It takes one text: the kind of report, a space, and the content. */
  reportToShell(text: string): void;
  deliverToPage(json: string): void;
}

export const bindingName: keyof IsolatedGlobals = "reportToShell";

/** "message": the port's text. "key": a `KeyInput` as JSON. "focus": true or false. "frame": no content. */
export type ReportKind = "message" | "key" | "focus" | "frame";

/** A key is known by its code and by its value, each with the modifiers. */
export function keySignatures({ code, key, alt, control, meta }: KeyInput): [byCode: string, byValue: string] {
  const modifiers = [alt, control, meta].map(Number).join("");
  return [`code ${code} ${modifiers}`, `value ${key} ${modifiers}`];
}

/** Asks `takes` about every named key under every combination of modifiers. */
export function takenKeySignatures({ names, takes }: KeyInterception): string[] {
  const signatures: string[] = [];
  for (const name of names) {
    for (let held = 0; held < 8; held++) {
      const press = { type: "keydown", repeat: false, alt: !!(held & 1), control: !!(held & 2), meta: !!(held & 4) };
      const byCode = { ...press, code: name, key: "" };
      const byValue = { ...press, code: "", key: name };
      if (takes(byCode)) signatures.push(keySignatures(byCode)[0]);
      if (takes(byValue)) signatures.push(keySignatures(byValue)[1]);
    }
  }
  return signatures;
}
