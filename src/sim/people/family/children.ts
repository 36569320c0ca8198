// The player's children: the wish for one, the birth, and the name. From then on they are citizens like any other.

import type { FamilyBaby, NamingResult } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import type { TopicReply } from "../../../api/talk";
import type { FixedLook } from "../../../core/people/regulars";
import type { Rng } from "../../../core/rng";
import { capitalize, counted, firstWord, lastWord } from "../../../core/text";
import { gossip } from "../../common/buzz";
import { citizenById, isPresent } from "../../common/citizens-state";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { addLog } from "../citizens/life-log";
import { makeCitizen } from "../citizens/make-citizen";
import { familyLines } from "./family-lines";

// biome-ignore format: list
const babyGirlNames = [
  "Ada", "Clara", "Elsie", "Hazel", "Ivy", "Lottie", "Mae", "Nora", "Ruby", "Tilly", "Willa", "Junie", "Poppy", "Rosie",
  "Bea", "Daisy",
];
// biome-ignore format: list
const babyBoyNames = [
  "Abe", "Cal", "Ezra", "Finn", "Gus", "Hal", "Jack", "Levi", "Milo", "Ned", "Otis", "Rory", "Sam", "Teddy", "Wes",
  "Arlo",
];
const babyHairColours = ["brown", "fair", "chestnut", "dark"];
const daysUntilBirth = 10;
const longestFirstName = 18;

/** The children who are alive and in the valley, eldest first. */
export function presentKids(state: SimState): Citizen[] {
  return listedKids(state).filter(isPresent);
}

export function expectBaby(ctx: SimContext, parent: Citizen): TopicReply {
  const { family } = ctx.S;
  const { day } = ctx.time();
  const due = day + daysUntilBirth;
  family.baby = { due, cid: parent.id, since: day };
  changeWarmth(parent, 0, 0.1);
  ctx.emit("family", { kind: "expecting", cid: parent.id, name: parent.name, due });
  const yes = family.kids.length > 0 ? familyLines.anotherBaby : familyLines.firstBaby;
  return { lines: [yes, familyLines.babyOnTheWay], refresh: true };
}

export function howAreYouFeeling(ctx: SimContext, { due }: FamilyBaby): TopicReply {
  const days = due - ctx.time().day;
  let feeling = familyLines.earlyDays;
  if (days <= 4) feeling = days <= 1 ? familyLines.anyMoment : familyLines.gettingClose;
  return { lines: [feeling, days <= 0 ? "(The baby is due today.)" : `(About ${counted(days, "day")} to go.)`] };
}

/** Draws the sex, the name, the citizen, the skin and the hair, in this order. */
export function deliverBaby(ctx: SimContext, parent: Citizen): void {
  const { family, citizens } = ctx.S;
  const { day } = ctx.time();
  const fem = ctx.rngE() < 0.5;
  const surname = lastWord(parent.name);
  const firstName = drawBabyName(ctx, fem, surname);
  const name = `${firstName} ${surname}`;
  const baby = makeCitizen(ctx.S, ctx.rngE, { name, age: 0, homeId: "farmhouse", savings: 0, leaning: 0 });
  baby.guardian = baby.parentId = parent.id;
  baby.role = "student";
  baby.born = day;
  baby.state = "home";
  baby.farmKid = true;
  baby.look = { fem, ...drawBabyLook(ctx.rngE, parent.look ?? {}) };

  parent.dependents++;
  changeWarmth(parent, 0, 0.15);
  citizens.push(baby);
  family.kids.push(baby.id);
  family.lastBirth = day;
  addLog(ctx, parent, `welcomed a baby, ${firstName}`, 4);
  gossip(ctx, "baby", { name: firstName });
  const body =
    `${name} was born at the farmhouse on the valley road, to ${parent.name} and the farmer. ` +
    `"About seven pounds, and most of it lungs," said the nurse who came out from the clinic.`;
  postNews(ctx, "city", `Born at the farm: ${name}`, body, 0, { about: "player" });
  ctx.emit("family", { kind: "born", cid: baby.id, name, fem });
}

/** The arguments come from a text field, by way of the game. */
export function familyOp(ctx: SimContext, op: string, args?: { cid?: unknown; name?: unknown } | null): NamingResult {
  if (op !== "name" || typeof args?.name !== "string") return { ok: false };
  const child = listedKids(ctx.S).find(({ id }) => id === args.cid);
  const firstName = args.name
    .replace(/[^A-Za-z' -]/g, "")
    .trim()
    .slice(0, longestFirstName)
    .trimEnd();
  if (!child || !firstName) return { ok: false };
  child.name = `${capitalize(firstName)} ${lastWord(child.name)}`;
  return { ok: true, name: child.name };
}

/** Those whom the town still has a record of. */
function listedKids(state: SimState): Citizen[] {
  return state.family.kids.flatMap((id) => citizenById(state, id) ?? []);
}

/** Neither a sibling's nor that of somebody in town with the same surname. */
function drawBabyName(ctx: SimContext, fem: boolean, surname: string): string {
  const relatives = ctx.S.citizens.filter((citizen) => isPresent(citizen) && lastWord(citizen.name) === surname);
  const taken = [...listedKids(ctx.S), ...relatives].map(({ name }) => firstWord(name));
  const free = (fem ? babyGirlNames : babyBoyNames).filter((name) => !taken.includes(name));
  return ctx.rngE.pick(free) ?? (fem ? "Ada" : "Finn");
}

function drawBabyLook(rng: Rng, parent: FixedLook): FixedLook {
  const skin = parent.skin !== undefined && rng.chance(0.6) ? parent.skin : rng.int(0, 3);
  const inherited = rng.chance(0.5) && parent.hairCol !== "grey" && parent.hairCol !== "white" && parent.hairCol;
  return { skin, hairCol: inherited || rng.pick(babyHairColours) };
}
