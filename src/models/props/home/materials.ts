// Colours that lamps and furniture share.

export const brass = "#b8924e";
export const darkBrass = "#8a6a34";
export const iron = "#2f2b28";
export const ironGrey = "#4a4540";

export const crateWoods = ["#b48a58", "#a87f4e", "#bd9462"];
export const crateFrame = "#9a7246";
