// For tests: the scripted farmer in public life, from Dr. Fischer's invitation to a vote from a seat on the council.

import { rectCentre } from "../../core/geometry";
import { fixedBuilding } from "../../core/valley/buildings";
import type { TestPlayer } from "./test-player";

const votingHour = 18;
/** From then on the doctor is at the town hall. */
const doctorsHour = 13;

/** Accepts the invitation, on a day when she waits at the farmhouse. */
export function hearDoctor(player: TestPlayer): void {
  if (player.game.sim.civic.fischer !== "farm") return;
  player.run(0.6);
  say(player, "fischer", "why", "how", "yes");
}

/** Files the doctor's measure, asks each councillor for a vote, and stands for a seat. */
export function lobby(player: TestPlayer): void {
  player.waitUntil(doctorsHour);
  enterHall(player);
  say(player, "fischer", "file", "council");
  for (const { seat } of player.game.sim.civic.members) say(player, `seat:${seat}`, "bill:", "ask:", "take:");
  say(player, "clerk", "ballot", "act:run_for_council");
}

/** On the day of a vote, speaks for a bill and stays in the hall until the clerk has read the roll. */
export function attendVote(player: TestPlayer): void {
  const { gov, time } = player.game.sim;
  if (!gov.bills.some(({ status, voteDay }) => status === "pending" && voteDay === time.day)) return;
  enterHall(player);
  say(player, "clerk", "speak", "act:speak:");
  player.waitUntil(votingHour);
  player.closeWindows();
}

/** Reads every panel of God Mode, and takes a stand wherever the town allows. */
export function takeAStand(player: TestPlayer): void {
  player.press("KeyG");
  player.run(1.5);
  for (const tab of document.querySelectorAll<HTMLElement>(".qmg-tab")) {
    tab.click();
    player.run(0.1);
    player.watch.readPage();
  }
  player.choose('.qmg-tab[data-id="involved"]');
  player.run(0.6);
  const wishes = ["speak:", "mayor:sign", ...(player.game.sim.player.money > 1000 ? ["run_for_", "petition:"] : [])];
  for (const wish of wishes) player.choose(`[data-act="do"][data-id^="${wish}"]`);
  player.press("KeyG");
  player.run(1.3);
}

function enterHall(player: TestPlayer): void {
  const { civic } = player.game;
  player.goTo(rectCentre(fixedBuilding("townhall")));
  // The council takes its seats within some seconds of the player's coming near.
  for (let seconds = 0; seconds < 5 && !civic.hall; seconds++) player.run(1);
  player.run(0.6);
}

/** One conversation, in which each topic is taken up if it is offered. */
function say(player: TestPlayer, who: string, ...topics: string[]): void {
  if (!player.talkTo(({ civic }) => civic === who)) return;
  for (const topic of topics) player.button(`topic:${topic}`);
  player.closeWindows();
}
