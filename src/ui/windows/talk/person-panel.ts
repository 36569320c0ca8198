// The panel beside the chat: who this is, how they are doing, and what they think of the player.

import type { Citizen } from "../../../api/people";
import type { SimApi } from "../../../api/sim";
import { totalOf } from "../../../core/math";
import { escapeHtml, formatMoney } from "../../../core/text";
import { itemName } from "../market/stand";
import { bySign, note, paragraph, progressBar, styled } from "../markup";
import { type Conversation, citizenOf, councillorOf } from "./conversation";
import { citizenLifeHTML } from "./life-line";

/** A label, and its value as markup. */
type Fact = readonly [label: string, value: string];

// biome-ignore format: table
const needLabels = [["food", "Food"], ["fun", "Fun"], ["ai", "AI"], ["health", "Health"], ["air", "Air"]] as const;
/** What somebody who has never met the player thinks of them. */
const strangerRegard = 0.35;

export function personPanel(talk: Conversation): string {
  const { name, role, employer } = talk.record;
  const hue = totalOf(talk.opener.name.split("").map((letter) => letter.charCodeAt(0))) % 360;
  const initial = name.replace(/^(?:Dr\.|Councillor|Mayor) /, "").charAt(0);
  const citizen = citizenOf(talk);
  const { sim } = talk.game;
  return (
    `<div class="tk-face" style="background:hsl(${hue}, 45%, 62%)">${escapeHtml(initial)}</div>` +
    `<div class="tk-name">${escapeHtml(name)}</div>` +
    note(talk.kind === "citizen" && employer ? `${role} · ${employer}` : role) +
    details(talk, citizen) +
    (citizen ? citizenLifeHTML(sim.lifeView(citizen, sim.time.totalHours)) : "")
  );
}

function details(talk: Conversation, citizen: Citizen | undefined): string {
  const { firstDay } = talk.game;
  switch (talk.kind) {
    case "villain":
      return villainDetails(talk);
    case "guide":
      return firstDay.step > 0 ? paragraph(firstDay.goal()) : "";
    case "questFigure":
      return paragraph("Digging on the turtle beach after dark, with a bucket and a lantern.");
    case "civic":
      return civicDetails(talk);
    case "owner":
      return ownerDetails(talk);
    case "citizen":
      return citizenDetails(talk, citizen);
  }
}

function villainDetails({ game, record }: Conversation): string {
  const relation = game.sim.villains.list.find(({ key }) => key === record.villain)?.relation ?? record.relation;
  const repute =
    record.villain === "halvorsen"
      ? "Owns the coal plant, the mine and, some say, the council."
      : "Runs Cumulus Data. Wants Hall B, and the lake to cool it.";
  return facts([["Opinion of you", bar(relation)]]) + paragraph(repute);
}

function civicDetails(talk: Conversation): string {
  const member = councillorOf(talk);
  if (!member) return paragraph(talk.game.sim.civic.goal);
  const standing = facts([
    ["Trusts you", bar(member.trust)],
    ["Seat", `${member.seat} of 7`],
    member.pledged && ["Their vote", styled("up", "you have their word")],
  ]);
  return standing + (member.fav ? paragraph(`Wants: ${member.fav.label}`, "tk-wants") : "");
}

function ownerDetails({ game, who, record }: Conversation): string {
  const firm = game.sim.firms[who.id];
  const opinion: Fact = ["Opinion of you", bar(record.relation ?? strangerRegard)];
  if (!firm) return facts([opinion]);
  return facts([
    ["Staff", `${firm.employees}${firm.jobs ? ` / ${firm.jobs}` : ""}`],
    ["Profit (day)", bySign(firm.profit, formatMoney(firm.profit))],
    ["Cash", formatMoney(firm.cash)],
    ["Debt", formatMoney(firm.debt)],
    ["Status", escapeHtml(firm.status)],
    opinion,
  ]);
}

function citizenDetails({ game, record }: Conversation, citizen: Citizen | undefined): string {
  const { mood, relation = record.relation, needs } = citizen ?? record;
  const wants = citizen?.wants;
  return (
    facts([
      ["Mood", bar(mood)],
      ["Likes you", bar(relation)],
      ...needLabels.map(([need, label]): Fact => [label, bar(needs?.[need] ?? 1)]),
    ]) +
    (citizen && citizen.age >= 18 ? household(game.sim, citizen) : "") +
    (wants ? paragraph(`Wants: ${wants.qty} × ${itemName(wants.item)}`, "tk-wants") : "")
  );
}

function household(sim: SimApi, citizen: Citizen): string {
  const { homeId, owns } = citizen;
  const home = sim.homeInfo(homeId);
  if (!home) return "";
  const { savings, income } = sim.purseOf(citizen);
  const heat = sim.homes[homeId]?.heat;
  return facts([
    home.apt ? ["Apartment", "renting"] : ["House value", formatMoney(home.value)],
    !home.apt && ["Mortgage", home.mortgage > 0 ? formatMoney(home.mortgage) : "paid off"],
    home.loan > 0 && ["Bank loan", styled("down", formatMoney(home.loan))],
    ["Savings", formatMoney(Math.max(0, savings))],
    ["Income", `${formatMoney(income)}/day`],
    heat !== undefined && ["Heating", heat === "wood" ? "wood stove" : "electric"],
    typeof owns?.computer === "number" && ["Computer", "yes"],
    owns?.aiSub === true && ["AI", "subscribed"],
  ]);
}

function facts(rows: readonly (Fact | false)[]): string {
  const cells = rows.map((row) => (row ? `<dt>${row[0]}</dt><dd>${row[1]}</dd>` : ""));
  return `<dl>${cells.join("")}</dl>`;
}

function bar(value = 0): string {
  return progressBar(value, `var(--${value > 0.6 ? "good" : value > 0.35 ? "accent" : "bad"})`);
}
