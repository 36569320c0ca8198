// Real seconds until each of the frame's recurring jobs.

export class JobTimers {
  textures = 0;
  growth = 0;
  residents = 0;
  /** In placement ticks, not seconds. */
  signs = 0;
  smoke = 0;
  card = 0;
  compass = 0;
}
