// "Farmhands": who works for the farm and at what, the plan that the sellers follow, and who is looking for work.

import type { ItemCounts, StandPlan } from "../../../api/farm";
import type { FarmhandRole, FarmhandsView, FarmhandView, HandResult } from "../../../api/growth";
import { cropLabels } from "../../../core/items/crops";
import { standGoods, standSupplies } from "../../../core/items/stand-goods";
import { clamp } from "../../../core/math";
import { escapeHtml, firstWord, formatMoney, formatQty } from "../../../core/text";
import type { ButtonLook } from "../controls";
import {
  buttonsColumn,
  choices,
  figures,
  folded,
  heading,
  note,
  paragraph,
  pictureColumn,
  styled,
  table,
} from "../markup";
import { itemCells, itemName, type Stand, type StandGame } from "./stand";

const jobs: readonly (readonly [role: FarmhandRole, name: string])[] = [
  ["milker", "Milker"],
  ["field", "Field hand"],
  ["seller", "Seller"],
];

const planStep = 10;
const planMost = 990;

const help = `<p class="desc">Hire people from town to help. <b>Milkers</b> milk and feed the herd every morning, from your feed.
  <b>Field hands</b> water, harvest and plant your tilled fields with your seed: the crop you choose for each hand or, on
  As before, whatever each plot last grew. <b>Sellers</b> run the farm stand: each afternoon they take produce to Harvest
  Market at full price, keeping what the plan below keeps, and restock seed, feed and fertilizer up to its targets from
  your money, never from what the wages need. Wages come out of your money every day, and people quit when they go
  unpaid, are poached or get sick of the smog.</p>`;

export function handsTab(stand: Stand): string {
  stand.game.onboarding.note("hands");
  const view = stand.game.sim.farmhands;
  const { hands, max, payrollToday, quits } = view;
  const columns = ["Name", "Job", ...["Wage", "Skill", "Mood", "Days"].map(figures), buttonsColumn];
  const rows = hands.map((hand) => handRow(stand, hand));
  const recently = quits.map(({ name, why, day }) => `${name} ${why} (day ${day})`).join("; ");
  return (
    help +
    heading(`Your farmhands (${hands.length}/${max}) · payroll today ${formatMoney(payrollToday)}`) +
    (rows.length > 0 ? table(columns, rows) : paragraph("Nobody yet.", "mut")) +
    standPlanBlock(stand, hands) +
    heading("Looking for work in Dazediraz") +
    applicantsTable(stand, view) +
    (recently && paragraph(`Recently: ${recently}.`, "desc"))
  );
}

function handRow(stand: Stand, hand: FarmhandView): (string | number)[] {
  const { game, controls } = stand;
  const { cid, days, present, unpaid } = hand;
  const shift = present ? "on shift" : days === 0 ? "starts tomorrow" : "off today";
  const owed = unpaid > 0 ? ` · ${styled("down", `unpaid ${unpaid} day(s)`)}` : "";
  const jobButtons = jobs.map(([role, name]) => {
    const assign = () => report(game, game.sim.setHandRole(cid, role));
    return controls.button(`job:${cid}:${role}`, name, assign, chosenLook(hand.role === role));
  });
  return [
    `<div class="hand-name">${escapeHtml(hand.name)}<div class="desc">${shift}${owed}</div></div>`,
    choices(jobButtons) + (hand.role === "field" ? cropList(stand, hand) : ""),
    formatMoney(hand.wage),
    Math.round(hand.skill * 100),
    `${Math.round(hand.mood * 100)}%`,
    days,
    controls.button(`fire:${cid}`, "Let go", () => report(game, game.sim.fireHand(cid)), {
      question: `Let ${firstWord(hand.name)} go?`,
    }),
  ];
}

/** Each crop with the seed that is there for it. */
function cropList({ game, controls }: Stand, { cid, name }: FarmhandView): string {
  const { farm, hud } = game;
  const labels = new Map(Object.entries(cropLabels));
  const crops = [...labels].map(
    ([crop, label]) => [crop, `${label} (${formatQty(farm.inv[`seed_${crop}`] ?? 0)})`] as const,
  );
  const choose = (crop: string) => {
    const label = labels.get(crop);
    if (label) farm.handCrops[cid] = crop;
    else delete farm.handCrops[cid];
    const deed = label ? `plant ${label.toLowerCase()}` : "replant what each plot last grew";
    hud.message(`${firstWord(name)} will ${deed}.`);
  };
  const options = [["", "As before"], ...crops] as const;
  const list = controls.list(`crop:${cid}`, options, farm.handCrops[cid] ?? "", choose, `What ${name} plants`);
  return `<div class="hand-crops"><span class="desc">Plants: </span>${list}</div>`;
}

function standPlanBlock(stand: Stand, hands: readonly FarmhandView[]): string {
  const { bag, inv } = stand.game.farm;
  const sellers = hands.filter(({ role }) => role === "seller").map(({ name }) => firstWord(name));
  const runBy = sellers.length > 0 ? `run by ${sellers.join(" and ")}` : "hire a seller to run it";
  const side = (list: keyof StandPlan, items: readonly string[], held: ItemCounts, title: string, target: string) =>
    table(
      [pictureColumn, title, figures("You have"), [target, "acts"]],
      items.map((item) => [...itemCells(item), formatQty(held[item] ?? 0), planStepper(stand, list, item)]),
    );
  const tables = `<div class="stand-plan">
    ${side("keep", standGoods, bag, "Sells produce, keeping", "Keep")}
    ${side("buy", standSupplies, inv, "Restocks at 3pm", "Buy up to")}
  </div>`;
  // Nobody follows the plan without a seller, so it does not stand before those who look for work.
  const id = sellers.length > 0 ? "stand-plan" : "idle-plan";
  return folded(id, `Farm stand plan · ${runBy}`, tables, sellers.length > 0);
}

function planStepper({ game, controls }: Stand, list: keyof StandPlan, item: string): string {
  const plan = game.farm.standPlan[list];
  const value = plan[item] ?? 0;
  const name = itemName(item);
  const write = (wanted: number) => {
    plan[item] = clamp(Math.round(wanted), 0, planMost);
  };
  const step = (change: number, sign: string, word: string, disabled: boolean) =>
    controls.button(`${list}:${item}:${change}`, sign, () => write(value + change), {
      disabled,
      name: `${word} ${name}`,
    });
  const target = controls.figure(
    `${list}:${item}`,
    value,
    planMost,
    write,
    `${list === "keep" ? "Keep" : "Buy up to"}: ${name}`,
  );
  return step(-planStep, "−", "Less", value <= 0) + target + step(planStep, "+", "More", false);
}

function applicantsTable({ game, controls }: Stand, { applicants, hands, max }: FarmhandsView): string {
  if (applicants.length === 0) return paragraph("Everyone in town has a job right now.", "mut");
  const rows = applicants.map(({ id, name, age, skill, ask, days }) => {
    const disabled = hands.length >= max || game.sim.player.money < ask;
    const buttons = jobs.map(([role, job]) =>
      controls.button(`hire:${id}:${role}`, `Hire as ${job.toLowerCase()}`, () => hire(game, id, role), {
        disabled,
        question: role === "milker" && game.farm.cows.length === 0 ? "Without a cow?" : undefined,
      }),
    );
    const who = escapeHtml(name) + note(`out of work ${days} day(s)`);
    return [who, age, Math.round(skill * 100), `${formatMoney(ask)}/day`, buttons.join("")];
  });
  return table(["Name", ...["Age", "Skill", "Asks"].map(figures), buttonsColumn], rows);
}

function hire(game: StandGame, citizenId: number, role: FarmhandRole): void {
  const result = game.sim.hireHand(citizenId, role);
  if (result.ok) game.onboarding.note("hire");
  report(game, result);
}

function report({ hud }: StandGame, { message }: HandResult): void {
  if (message) hud.message(message);
}

function chosenLook(chosen: boolean): ButtonLook {
  return { primary: chosen, disabled: chosen, pressed: chosen };
}
