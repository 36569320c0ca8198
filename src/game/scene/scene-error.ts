// How the scene tools refuse.

export function sceneError(reason: string): TypeError {
  return new TypeError(`Scene tools: ${reason}`);
}
