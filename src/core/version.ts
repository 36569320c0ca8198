/** The game's version, as the title screen and the desktop shell report it. */
export const version = "0.23.30";
