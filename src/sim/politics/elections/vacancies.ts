// A mayor or a candidate may be one of the townspeople, and die or leave between two elections.

import type { Campaign } from "../../../api/politics";
import { isPresent } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../news/post-news";
import { takeOffice } from "./election";
import { raceDays } from "./race";

/** Before the day's campaign: the race for the seat of a lost mayor then opens anew. */
export function fillVacantOffices(ctx: SimContext): void {
  const { gov, campaign } = ctx.S;
  for (const [index, { name, isPlayer }] of [...campaign.candidates.entries()].reverse()) {
    if (isPlayer || name === gov.mayor || !isLost(ctx.S, name, campaign.day)) continue;
    strike(campaign, index);
  }
  const { mayor, mayorParty, mayorSince, challenger } = gov;
  if (mayorParty === "player" || !isLost(ctx.S, mayor, mayorSince)) return;
  // On the day of the vote it is too late for another race: this one is decided without the mayor.
  const votesToday = campaign.open && campaign.day === ctx.time().day;
  if (votesToday) {
    const lost = campaign.candidates.findIndex(({ name }) => name === mayor);
    if (lost >= 0) strike(campaign, lost);
    for (const candidate of campaign.candidates) candidate.incumbent = candidate.name === challenger.name;
  } else if (campaign.open) {
    campaign.open = false;
    campaign.playerMayorRun = campaign.candidates.some(({ isPlayer }) => isPlayer);
  }
  takeOffice(ctx, challenger.name, challenger.party);
  // What the town thought of the mayor who is gone speaks neither for nor against the one who follows.
  gov.approval = 0.5;
  gov.approvalShock = 0;
  const body = `Town hall has lost its mayor, ${mayor}. ${challenger.name} was sworn in by the clerk this morning, and serves until day ${gov.nextElectionDay}.`;
  postNews(ctx, "politics", `${challenger.name} becomes mayor`, body, 2, { force: true });
}

function strike({ candidates, polls }: Campaign, index: number): void {
  candidates.splice(index, 1);
  for (const poll of polls) poll.shares.splice(index, 1);
}

/** An industrialist's heir takes over whatever they held or stood for. */
export function passOnOffices({ gov, campaign }: SimState, name: string, heir: string): void {
  if (gov.mayor === name) gov.mayor = heir;
  for (const candidate of campaign.candidates) if (candidate.name === name) candidate.name = heir;
}

/** Gone since the race for that election. Somebody long gone may have borne the same name. */
function isLost({ citizens }: SimState, name: string, electionDay: number): boolean {
  const namesakes = citizens.filter((citizen) => citizen.name === name && !citizen.commuter);
  return !namesakes.some(isPresent) && namesakes.some(({ movedDay }) => movedDay >= electionDay - raceDays);
}
