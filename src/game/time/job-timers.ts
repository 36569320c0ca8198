// Real seconds until each of the frame's recurring jobs.

export class JobTimers {
  textures = 0;
  growth = 0;
  residents = 0;
  /** Which job for the residents comes next, and their rounds since the signs. */
  residentJob = 0;
  signs = 0;
  smoke = 0;
  card = 0;
  compass = 0;
}
