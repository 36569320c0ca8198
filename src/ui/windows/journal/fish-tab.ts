// The Fish tab: the angler's figures, the state of the waters, and a card for every species and legend.

import type { FishingJournal, SpeciesLog } from "../../../api/fishing-journal";
import { formatLength } from "../../../core/fish/catch-words";
import { fightDifficulties } from "../../../core/fish/difficulties";
import { healthWord } from "../../../core/fish/habitat";
import { legendaryFish } from "../../../core/fish/legends";
import { formatWeight } from "../../../core/fish/measures";
import type { FishSpecies } from "../../../core/fish/species";
import { fishSpecies, rarityWords, speciesById, variantName } from "../../../core/fish/species";
import { fishVariants } from "../../../core/fish/species-types";
import type { WaterKind } from "../../../core/fish/waters";
import { isFreshWater, waterKinds, waterLabels } from "../../../core/fish/waters";
import { capitalize, escapeHtml } from "../../../core/text";
import { secondsPerGameHour } from "../../../core/time";
import { bold, choices, heading, note, paragraph, progressBar, styled } from "../markup";
import type { JournalButton, JournalGame } from "./journal-page";
import { fishIconTag, pill, waterNames } from "./journal-page";
import { speciesLikeWords } from "./species-likes";
import { lakeReport, waterReport } from "./water-report";

/**
 * The whole tab is one string, joined from sections that read the fishing journal and the
 * simulation. A species counts as known once it has a log entry, and that one rule drives the
 * progress bar, the section titles and the choice between a full card and a silhouette. Nothing
 * here writes to the journal: the difficulty buttons just carry an action and a key.
 */
export function journalFishTab(game: JournalGame, button: JournalButton): string {
  const { J } = game.fishing;
  const levels = fightDifficulties.map((level) => {
    const chosen = level === J.difficulty;
    return button(capitalize(level), "diff", level, { primary: chosen, pressed: chosen });
  });
  return [
    statsGrid(J),
    progressBar(speciesCaught(J) / fishSpecies.length),
    choices([styled("mut", "Fight difficulty"), ...levels]),
    lakeReport(game.sim),
    waterReport(game.sim),
    ...waterKinds.map((water) => waterSection(game, water)),
    legendsSection(game),
    J.bottles.length > 0 ? heading("Notes in bottles") : "",
    ...J.bottles.map((text) => `<p><i>"${escapeHtml(text)}"</i></p>`),
  ].join("");
}

export function speciesCaught({ species }: FishingJournal, among = fishSpecies): number {
  // Counts species, not fish: ten perch add one. A water's section passes its own list as `among`,
  // and the default covers all species.
  return among.filter(({ id }) => species[id]).length;
}

function statsGrid(journal: FishingJournal): string {
  const { caught, released, kept, heaviest, casts, lostFish, secs } = journal.stats;
  // With no heaviest fish this stays empty and the cell shows "-". An id that the species list
  // lacks is called "fish".
  const best = heaviest && `${formatWeight(heaviest.w)} ${speciesById.get(heaviest.sp)?.name.toLowerCase() ?? "fish"}`;
  // The keys are the captions, and their order is the order of the cells.
  const cells = Object.entries({
    Species: `${speciesCaught(journal)} / ${fishSpecies.length}`,
    "Fish caught": caught,
    Released: released,
    Kept: kept,
    Heaviest: best ?? "-",
    Casts: casts,
    "Got away": lostFish,
    "Hours fishing": (secs / secondsPerGameHour).toFixed(1),
  }).map(([label, value]) => `<div><div class="eyebrow">${label}</div>${bold(String(value))}</div>`);
  return `<div class="fk-stats">${cells.join("")}</div>`;
}

function waterSection(game: JournalGame, water: WaterKind): string {
  const { J } = game.fishing;
  // A species belongs to the first water in its list alone, so one that lives in several gets a
  // single card and isn't counted in two sections.
  const atHome = fishSpecies.filter((species) => species.water[0] === water);
  if (atHome.length === 0) return "";
  // Salt water is listed even before the valley has a sea, with a remark in its title.
  const coming = isFreshWater(water) || game.sim.fishery.hasSea ? "" : " · coming with the coast";
  const cards = atHome.map((species) => speciesCard(game, species, J.species[species.id]));
  const title = `${waterLabels[water]} · ${speciesCaught(J, atHome)}/${atHome.length}${coming}`;
  return `${heading(title)}<div class="fk-grid">${cards.join("")}</div>`;
}

function speciesCard(game: JournalGame, species: FishSpecies, log: SpeciesLog | undefined): string {
  const icon = fishIconTag(game, species, { silhouette: !log });
  const rarity = rarityWords[species.rarity];
  // An uncaught species gives away its rarity and its waters, but not its name.
  if (!log) return `<div class="unknown">${icon}<b>???</b>${note(rarity)}${note(waterNames(species.water))}</div>`;
  // Falls back to the length of the heaviest fish. That may be missing too, and then the card
  // leaves the length out.
  const longest = log.long?.len ?? log.best.len;
  const likes = speciesLikeWords(species, log).map((word) => pill(word));
  // The notes open up with the number caught: one from the first catch, two from 3 and three from
  // 10, so 5 caught shows two. A species with fewer notes shows what it has.
  return `<div>${icon}${bold(species.name)}
    ${note(`${rarity} · caught ${log.n}${species.release ? " · release only" : ""}`)}
    ${note(`Heaviest ${formatWeight(log.best.w)}${longest === undefined ? "" : ` · longest ${formatLength(longest)}`}`)}
    ${note(healthLine(log))}
    ${note(variantLine(species, log))}
    ${species.notes
      .slice(0, log.n >= 10 ? 3 : log.n >= 3 ? 2 : 1)
      .map((text) => paragraph(text))
      .join("")}
    ${likes.length > 0 ? `<div class="desc">Likes: ${likes.join(" ")}</div>` : ""}
  </div>`;
}

function healthLine({ healthy, hsum, n }: SpeciesLog): string {
  if (!healthy) return "";
  // `hsum` adds up the health of the catches, so 4.2 over 6 fish gives 70%. The average is left
  // out when the sum is missing or zero.
  return `Healthiest: ${healthWord(healthy.h)}${hsum ? ` · average ${Math.round((hsum / n) * 100)}%` : ""}`;
}

function variantLine(species: FishSpecies, { variants }: SpeciesLog): string {
  // Found variants come in the order of `fishVariants`, not in the order they were caught. The
  // hint about a rare colour is kept for species that have variants.
  const found = fishVariants.filter((variant) => variants?.[variant]).map((variant) => variantName(species, variant));
  if (found.length > 0) return `Found: ${found.join(", ")}`;
  return species.variants.length > 0 ? "A rare colour exists…" : "";
}

function legendsSection(game: JournalGame): string {
  const { legends } = game.fishing.J;
  // Unlike an uncaught species, a legend shows its name and its hint from the start; landing it
  // adds the weight and lifts the silhouette.
  const cards = legendaryFish.map((legend) => {
    const landed = legends[legend.id];
    return `<div class="legend${landed ? "" : " unknown"}">
      ${fishIconTag(game, legend, { silhouette: !landed })}${bold(legend.name)}
      ${note(legend.species + (landed ? ` · ${formatWeight(landed.w)}` : ""))}${paragraph(legend.hint)}
    </div>`;
  });
  const landed = legendaryFish.filter(({ id }) => legends[id]).length;
  return `${heading(`Legends · ${landed}/${legendaryFish.length}`)}<div class="fk-grid">${cards.join("")}</div>`;
}
