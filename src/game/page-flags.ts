// The flags of the page's address ("?seed=7&autostart"). They tune start-up and drawing for tests and measurements.

const query = new URLSearchParams(globalThis.location?.search);

export const pageFlags = {
  /** The seed of a new world when no save is loaded. */
  seed: numberFlag("seed"),
  /** Skip the title screen. */
  autostart: query.has("autostart"),
  /** Stop after this many frames, and keep the last as a picture in `__shot`. */
  frames: numberFlag("frames"),
  /** Log the time of each phase of every frame. */
  prof: query.has("prof"),
  /** A fixed draw distance in metres. */
  view: numberFlag("view"),
  nohud: query.has("nohud"),
  /** No filters, blend modes, transitions or animations on any element. */
  nofx: query.has("nofx"),
  noshadow: query.has("noshadow"),
  nofar: query.has("nofar"),
  nopart: query.has("nopart"),
  noents: query.has("noents"),
  /** No first-run graphics tuning. */
  nopick: query.has("nopick"),
} as const;

function numberFlag(name: string): number | null {
  const value = Number.parseFloat(query.get(name) ?? "");
  return Number.isFinite(value) ? value : null;
}
