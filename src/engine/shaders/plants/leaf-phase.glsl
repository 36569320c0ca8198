// Where a tree stands in its year. These are the twins of `leafSpecies`, `leafPhaseOf` and `autumnColourOf` in
// engine/seasons, which explains the species table.

#include <math>
#include <season-uniforms>
#include <species-table>

const float AUTUMN_START = 2.0;

struct LeafPhase {
  float stage;     // of the colour change: 0 green, 1 brown, not clamped
  float gone;      // the share of leaves that has fallen
  float leafOut;   // the share that has come out in spring
  float freshness; // 1 while the leaves are young and pale
};

int seasonSpecies(float key, bool birch) {
  int whole = int(key + 0.5);
  if (whole == LOOSE_LEAF_KEY) return LOOSE_LEAF_SPECIES;
  if (whole == FERN_LEAF_KEY) return FERN_SPECIES;
  int leafClass = whole / LEAF_SCHEDULES;
  if (birch) return leafClass == 3 ? 1 : 0;
  return 2 + leafClass;
}

// How late a tree is within its species, 0 to 1.
float leafSchedule(float key) {
  return float(int(key + 0.5) % LEAF_SCHEDULES) / float(LEAF_SCHEDULES - 1);
}

// Seasons since the tree's buds opened; negative before.
float sinceBudBurst(Species species, float schedule) {
  return uLeafSeason.x - (species.budsAt + species.budSpread * schedule);
}

LeafPhase leafPhase(Species species, float schedule) {
  float year = uLeafSeason.x;
  if (year < AUTUMN_START) {
    return LeafPhase(0.0, 0.0, saturate(sinceBudBurst(species, schedule) / 0.35), fadeOut(0.3, 1.0, year));
  }
  float turning = year - AUTUMN_START - (species.turnsAt + species.turnSpread * schedule);
  float fallen = saturate((turning - species.dropAt * species.turnLength) / species.dropLength);
  return LeafPhase(turning / species.turnLength, fallen * (1.0 - species.keep), 1.0, 0.0);
}

vec3 autumnCol(Species species, float stage) {
  if (stage < 0.65) return mix(species.early, species.peak, smoothstep(0.3, 0.65, stage));
  return mix(species.peak, species.late, smoothstep(0.65, 1.0, stage));
}
