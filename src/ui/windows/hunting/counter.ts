// The hunting window's left box: the papers that the player holds, and those and the gear that can be bought.

import type { GameApi } from "../../../api/game";
import type { HuntView, WildPapersView } from "../../../api/wild";
import { counted, formatMoney } from "../../../core/text";
import type { Controls } from "../controls";
import { buttonsColumn, figures, paragraph, styled, table } from "../markup";
import { buyHuntingGear, gearPriceFactor } from "./gear";

/**
 * Two tables of markup are built from the simulation's hunting and wild state, one of papers and
 * one of offers. Each draw of the shop derives its offers afresh, so prices and disabled buttons
 * follow the state at that moment. A click passes its offer to `order`, which picks the part of
 * the simulation that answers. The answer lands in a receipt that the caller owns and is read at
 * the next draw, so one receipt has to outlive the single draws.
 */
export type CounterGame = Pick<GameApi, "sim" | "farm" | "audio">;

/** The answer to the last purchase. */
export interface Receipt {
  ok: boolean;
  msg: string;
}

interface Offer {
  what: string;
  label: string;
  remark?: string;
  /** Dollars; 0 for what is asked for rather than bought. */
  price: number;
  disabled: boolean;
  /** Who answers: the hunting office unless the wild lands do. */
  wild?: boolean;
}

export function papersTable({ sim: { hunt, wild } }: CounterGame): string {
  const { gatorTags, trap, cougarPermit } = wild.player;
  const trapping = trap ? styled("up", "yes") : styled("mut", "no");
  // A state of `false` drops the whole row in the `flatMap` below, so the crop-damage, cougar and
  // rifle rows appear only while they apply.
  const papers: [label: string, state: string | false][] = [
    ["Hunting licence", licenceState(hunt)],
    ["Deer tags", `${hunt.tags} ${styled("mut", `(${hunt.tagsLeft} of ${hunt.quota} left this year)`)}`],
    ["Crop-damage permit", hunt.cropPermit && styled("up", "deer on your fields")],
    ["Goat tag", goatTagState(wild.player)],
    ["Gator tags · trapping licence", `${gatorTags} · ${trapping}`],
    ["Problem-cougar permit", cougarPermit > 0 && styled("up", `${counted(cougarPermit, "day")} left`)],
    ["Rifle", hunt.impounded > 0 && styled("down", `held by police ${counted(hunt.impounded, "more day")}`)],
  ];
  return table(
    ["", ""],
    papers.flatMap(([label, state]) => (state ? [[label, state]] : [])),
  );
}

function licenceState({ suspended, licence }: HuntView): string {
  // Suspension is tested before the licence: a player who holds one but has 3 days of suspension
  // left reads as suspended, not as "good this year".
  if (suspended > 0) return styled("down", `suspended, ${counted(suspended, "more day")}`);
  return licence ? styled("up", "good this year") : styled("down", "none");
}

function goatTagState({ goatApp, goatDrawn, goatTag, goatTaken }: WildPapersView): string {
  // A tag in hand outranks the draw. Without one, `goatDrawn` means that the draw was lost, and
  // `goatApp` alone means that it is still to come.
  if (goatTag) return goatTaken ? styled("mut", "taken this year") : styled("up", "drawn");
  return styled("mut", goatDrawn ? "not drawn this year" : goatApp ? "in the draw" : "none");
}

/** A purchase writes its answer into `receipt`. */
export function shopTable(game: CounterGame, controls: Controls, receipt: Receipt): string {
  const rows = offersOf(game).map((offer) => {
    const { what, label, remark, price, disabled } = offer;
    const buy = () => {
      const { ok, msg } = order(game, offer);
      game.audio.play(ok ? "coin" : "deny");
      // Copied into the caller's object, because assigning to the parameter would leave the
      // caller's receipt as it was. Only these two fields are taken, so a purchase's `give` stays
      // out of it.
      Object.assign(receipt, { ok, msg });
    };
    return [
      remark ? `${label} ${styled("mut", `(${remark})`)}` : label,
      price > 0 ? formatMoney(price) : "",
      controls.button(`buy:${what}`, what === "cougar" ? "Ask" : "Buy", buy, { disabled }),
    ];
  });
  const answer = paragraph(receipt.msg, `hu-answer ${receipt.ok ? "up" : "down"}`);
  return table(["", figures(""), buttonsColumn], rows) + answer;
}

// biome-ignore format: table
function offersOf({ sim: { hunt, wild, time }, farm }: CounterGame): Offer[] {
  const { prices, licence, suspended, tags, tagsLeft } = hunt;
  const { goatApp, gatorTags, trap, canCougarPermit } = wild.player;
  // The factor touches the rifle and the rounds only: at a list price of 100 they cost 110 with no
  // store and 60 in the player's own. Licence and tags keep their list price.
  const gear = gearPriceFactor(hunt);
  const offers: Offer[] = [
    { what: "licence", label: `Licence, year ${time.year}`, price: prices.licence, disabled: licence || suspended > 0 },
    { what: "tag", label: "Deer tag", remark: "carry 2", price: prices.tag, disabled: !licence || tags >= 2 || tagsLeft <= 0 },
    { what: "rifle", label: "Scoped rifle", price: prices.rifle * gear, disabled: farm.count("rifle") > 0 },
    { what: "ammo", label: "20 rounds", remark: `you have ${farm.count("ammo")}`, price: prices.ammo * gear, disabled: false },
    { what: "goat_app", label: "Goat draw", remark: "1 in 3", price: wild.prices.goat_app, disabled: !licence || goatApp, wild: true },
    { what: "gator_tag", label: "Gator tag", remark: "carry 2", price: wild.prices.gator_tag, disabled: !licence || !wild.gatorOk || gatorTags >= 2, wild: true },
    { what: "trap", label: "Trapping licence", price: wild.prices.trap, disabled: !licence || trap, wild: true },
  ];
  if (canCougarPermit) offers.push({ what: "cougar", label: "Problem-cougar permit", remark: "a cougar is after your herd", price: 0, disabled: false });
  return offers;
}

/**
 * The cougar permit is tested first because its offer carries no `wild` flag and would otherwise
 * go to `buyHuntingGear`.
 */
function order(game: CounterGame, { what, wild }: Offer): Receipt {
  if (what === "cougar") return game.sim.wildOp("cougarPermit");
  return wild ? game.sim.wildOp("buy", { what }) : buyHuntingGear(game, what);
}
