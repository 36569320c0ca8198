// The time of year, and the foliage detail that the settings ask for.

uniform vec4 uLeafSeason;   // year position, 1 when bare twigs are drawn, foliage detail 0 to 1
uniform ivec4 uSeasonTiles; // y: the atlas layer of the birch leaf card

bool isBirchCard(uint tile) {
  return int(tile) == uSeasonTiles.y;
}

bool richFoliage() {
  return uLeafSeason.z >= 0.5;
}
