// The panels are redrawn inside the game's frame, so nothing that goes wrong in them may end it.

/** Runs a pass. A failure ends it with a warning, and the next pass tries again. */
export function guardedPass(name: "render" | "charts", pass: () => void): void {
  try {
    pass();
  } catch (error) {
    console.warn(`godpanels ${name}`, error);
  }
}

/** For what the panels can do without: undefined when it fails. */
export function attempt<Answer>(ask: () => Answer): Answer | undefined {
  try {
    return ask();
  } catch {
    return undefined;
  }
}
