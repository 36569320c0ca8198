// What the gallery's page hands back to the command.

export interface Sheet {
  /** The file's name without its ending. */
  name: string;
  /** The picture, in base 64. */
  png: string;
}
