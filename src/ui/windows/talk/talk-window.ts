// The conversation window: the person on the left; on the right the chat, what can be asked, and what can be given.

import type { ModalWindow } from "../../../api/hud";
import type { TalkPartner } from "../../../api/windows";
import { keyForCode, keyLabel } from "../../../core/keys";
import { escapeHtml } from "../../../core/text";
import { find, installStyle } from "../../dom";
import type { Controls } from "../controls";
import { openLiveWindow } from "../live-window";
import { hasYard } from "../yard/yard-window";
import type { TalkGame } from "./conversation";
import { beginConversation, type Conversation } from "./conversation";
import { giftRow } from "./gifts";
import { personPanel } from "./person-panel";

import talkStyle from "./talk.css";

export function openTalkWindow(game: TalkGame, who: TalkPartner): ModalWindow | null {
  const talk = beginConversation(game, who);
  if (!talk) {
    game.hud.message("They walk off.");
    return null;
  }
  installStyle("talk-style", talkStyle);
  return openLiveWindow(game, {
    kind: "talk",
    prefix: "tk",
    title: talk.record.name,
    subtitle: () => subtitle(talk),
    closeLabel: "Bye (Esc)",
    frameClass: "talk",
    body(controls) {
      talk.followChapters();
      const chat = talk.chat.map(({ speaker, text }) => `<div class="${speaker}">${escapeHtml(text)}</div>`);
      return `<div id="tk-who" data-scroll>${personPanel(talk)}</div>
        <div class="tk-main">
          <div id="tk-chat" role="log" tabindex="0">${chat.join("")}</div>
          <div id="tk-opts" class="choices" data-scroll>${topicButtons(talk, controls)}${ownerButtons(talk, controls)}</div>
          <div id="tk-gifts" class="choices" data-scroll>${giftRow(talk, controls)}</div>
        </div>`;
    },
    drawn(body) {
      const chat = find(body, "#tk-chat");
      chat.scrollTop = chat.scrollHeight;
    },
  }).modal;
}

function subtitle({ kind, record }: Conversation): string {
  const { age, role, employer } = record;
  if (kind !== "citizen") return role;
  const calling = role || (age !== undefined && age < 18 ? "student" : "resident");
  return `${age} · ${calling}${employer ? ` at ${employer}` : ""}`;
}

function topicButtons(talk: Conversation, controls: Controls): string {
  return talk
    .topics()
    .map((topic) => controls.button(`topic:${topic.id}`, escapeHtml(topic.label), () => talk.choose(topic)))
    .join("");
}

function ownerButtons(talk: Conversation, controls: Controls): string {
  const { game, who, record } = talk;
  if (who.kind !== "owner") return "";
  const { id } = who;
  const { cid } = record;
  const firm = game.sim.firms[id];
  const buttons: string[] = [];
  const offer = (label: string, action: () => void, primary = true) =>
    buttons.push(controls.button(`errand:${label}`, escapeHtml(label), action, { primary }));

  if (hasYard(id)) offer("Sell to them", () => sellAtYard(talk, id));
  if (firm?.playerOwned) offer(`Manage (${keyLabel(keyForCode("KeyB"))})`, () => game.openBiz({ sel: id }));
  if (firm?.use === "huntstore" && !firm.closed) offer("Licences, tags and gear", () => game.openHunt());
  if (typeof cid === "number") offer("Talk about something else", () => talkPrivately(game, cid), false);
  if (id === "clinic" && game.winter.sick) offer("I've caught a cold ($35)", () => askForCure(talk));
  return buttons.join("");
}

function sellAtYard(talk: Conversation, firmId: string): void {
  if (talk.game.yardNear() === firmId) talk.game.windows.openYard(firmId);
  else talk.say("them", "Bring it to the yard and I'll weigh it there.");
}

function talkPrivately(game: TalkGame, citizenId: number): void {
  game.closeUI(true);
  game.openTalk({ kind: "citizen", id: citizenId });
}

function askForCure(talk: Conversation): void {
  talk.say("you", "I've caught a cold. Can you give me something for it?");
  talk.say("them", talk.game.winter.clinicVisit().lines);
}
