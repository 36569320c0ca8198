// What each step of the life chapters asks for: in one line for the card, and at length for the journal and in talk.

import { countedItem } from "../../../core/items/counted";
import { hoursText, meetingHours } from "../../../core/meeting-hours";
import { withKeys } from "../words";
import type { ChapterProgress } from "./chapter-progress";
import type { ConnectionChapter, ConnectionStep, Trouble } from "./chapter-table";

/**
 * Use a function where the words depend on the state of play: it runs each time the text is asked
 * for, so prices, days and amounts are current. A plain string is fixed when the module loads.
 * That includes the `council` entries, whose opening hours are put into the string at that moment.
 */
type StepText = string | ((progress: ChapterProgress) => string);

/**
 * The result serves as the action on the card and again as the note on the map pin, so it has to
 * make sense without the chapter's other steps.
 */
export function shortAction(progress: ChapterProgress, step: ConnectionStep): string {
  return worded(actions[step], progress);
}

/**
 * Can be asked for a step that is already done or not yet reached. The environment topic does so:
 * it shows "people" and "council" together, whichever of them comes next.
 */
export function stepDescription(progress: ChapterProgress, step: ConnectionStep): string {
  return worded(descriptions[step], progress);
}

/** How to do the chapter's next step, or where the chapter leads once none is left. */
export function whatComesNext(progress: ChapterProgress, chapter: ConnectionChapter): string {
  // `next` is used here, while the card uses `doable`. Talk and notices may therefore describe a
  // step for which the card shows nothing.
  const next = progress.next(chapter);
  return next ? stepDescription(progress, next) : endingOf(progress, chapter);
}

/** Rosa makes her offer once, and only to a farm that has fed or sold to somebody. */
function endingOf(progress: ChapterProgress, { ending, endingWithoutOrder }: ConnectionChapter): string {
  // Read when the text is needed, since the same finished chapter can lead to different places.
  // While the order chapter is available and undelivered, the kitchen's ending sends the player to
  // Rosa; before that, or after delivery, it speaks of neighbours alone.
  const rosaAwaits = progress.available("order") && !progress.S.done.orderDeliver;
  // Falls back to `ending` in two cases: Rosa still waits, or the chapter has no other version.
  // With `rosaAwaits` false, the kitchen gives `endingWithoutOrder`, but dairy, where that field
  // is undefined, gives its ordinary ending.
  return (!rosaAwaits && endingWithoutOrder) || ending;
}

/**
 * Key marks are filled in last, after a function has produced its sentence. This lets {F}, {I} and
 * {J} be written in plain strings and in computed ones alike.
 */
function worded(text: StepText, progress: ChapterProgress): string {
  return withKeys(typeof text === "string" ? text : text(progress));
}

/**
 * `required` and `remaining` are finished phrases from `countedItem`, with the item in them, not
 * numbers to calculate with. `deadline` is the number of a day.
 */
type OrderTerms = { title: string; required: string; deadline: number; remaining: string };

/** The terms of Rosa's order, while there is one, and then the rest. */
function withTerms(terms: (order: OrderTerms) => string, rest: string): StepText {
  // The returned function looks up the contract at each call. It could not be done earlier,
  // because the text tables are built when the module loads, before there is any progress to ask.
  return (progress) => {
    const contract = progress.contract();
    // With no contract the general advice stands alone, so `rest` must read as complete sentences
    // without the terms before it.
    if (!contract) return rest;
    // The contract's `progress` is renamed to `sold`, since the plain name would clash with the
    // `progress` argument of this function.
    const { title, deadlineDay: deadline, progress: sold } = contract;
    const item = contract.item ?? "";
    const required = countedItem(contract.required, item);
    // More can be sold than was asked for, and the count must not go below zero. With 10 required
    // and 4 sold, 6 remain; with 12 sold, the result is 0 and not -2.
    const remaining = countedItem(Math.max(0, contract.required - sold), item);
    // One space joins the two parts, so `terms` should end with its own full stop and no blank.
    return `${terms({ title, required, deadline, remaining })} ${rest}`;
  };
}

/**
 * Each phrase completes the sentence "You noticed ….", so it has its article where one is needed
 * and no full stop: "drought" gives "You noticed a drought."
 */
const troubleWords: Readonly<Record<Trouble, string>> = {
  air: "poor local air",
  water: "a fish-consumption advisory",
  drought: "a drought",
  cold: "a cold-weather care emergency",
};

// biome-ignore format: table
const actions: Readonly<Record<ConnectionStep, StepText>> = {
  cook: "Right-click your farmhouse stove → Baking → Bread (two flour). Pantry ingredients count; Pack ({I}) shows supplies.",
  meal: "Carry homemade food in your bag; it auto-eats at Food 25% (other foods may go first). Optional tasting: Pack ({I}), select the meal and choose Eat.",
  store: "Right-click your own fridge or a chest; deposit one spare edible food, such as bread or a carrot. Keep food in your bag, too.",
  // This step can come up again although its flag is set, when an earlier offer has lapsed. The
  // wording then changes from "a small regular order" to "a fresh order".
  orderRequest: ({ S }) =>
    `Ask Rosa inside Harvest Market, ${hoursText(meetingHours.rosa)}, for ${S.done.orderRequest ? "a fresh" : "a small regular"} order. Read her offer before accepting; asking leaves the choice open.`,
  orderAccept: withTerms(({ required, deadline }) => `${required}, due day ${deadline}.`,
    "Farm stand ({F}) → Contracts: read Rosa’s offer, then Accept if your budget fits."),
  orderDeliver: withTerms(({ remaining, deadline }) => `${remaining} remaining; due day ${deadline}.`,
    "Sell at your farm stand ({F}) or Harvest Market to fill Rosa’s order; keep meal and seed reserves."),
  expand: "Hoe and plant another small patch; keep twelve living crop squares growing. Replant harvested rows. Buy needed seeds at your stand ({F}).",
  improve: "Place a sprinkler within two squares of six living crops, or cover a helper’s first paid workday. Supplies and Farmhands: {F}.",
  // Rounded up so that the sum shown is enough: a price of 80.2 is given as $81, where ordinary
  // rounding would say $80 and leave the player short. The first dollar sign is printed; the
  // second begins the inserted value.
  cow: (progress) =>
    `Farm stand ({F}) → Buy supplies: save $${Math.ceil(progress.calfPrice())} plus feed and seed money before buying one calf. Calves mature at three days.`,
  feed: "Select cattle feed; right-click your hungry calf/cow or fill its pasture trough. Keep winter feed in reserve; buy more in {F} → Buy supplies.",
  milk: "Right-click a fed adult cow when her milk is ready. Calves mature at three days; adults can give milk from 06:00 daily.",
  fishCook: "Catch one legal fish in your farm pond (no license); each cast uses bait. Farmhouse stove → Suppers → Pan-fried fish: fish plus one flour.",
  fishShare: "Carry a cooked fish dish to June → Talk about something else → Give, or serve it to your farmhouse supper guest. Any day counts.",
  friend: "Get to know a neighbour through conversation and gifts; reach 55% relation. With shopkeepers, choose “Talk about something else” for personal conversation.",
  invite: "Friendly neighbour → personal conversation → “Come over for supper?”. Visit at 18:30; asking after 16:30 plans tomorrow. Prepare a spare meal in your fridge.",
  // An invited guest can be missed, which leaves the step open with no supper arranged. The second
  // text covers that case and tells how to arrange another night; the first needs `sim.supper` for
  // its day.
  serve: ({ game: { sim } }) => sim.supper
    ? `Day ${sim.supper.day}, 18:30: right-click your guest at the farmhouse table → Serve supper. Use a cooked meal from your bag or nearby fridge.`
    : "Missed your guest? In their personal conversation, arrange another night. At your farmhouse table, right-click the visiting guest → Serve supper with a cooked meal.",
  trouble: "Watch local air, fishing advisories and weather. When trouble affects the valley, hear how neighbours’ health, crops and jobs are doing.",
  people: "Ask Wren, Rosa, June or Dr. Fischer “About the trouble in the valley” to hear how the conditions affect neighbours, crops and jobs.",
  council: `Town Hall, ${hoursText(meetingHours.townHall)}: right-click a councillor and hear their concerns. Follow Dr. Fischer’s town chapter when you want to help with policy.`,
  specimen: "Harvest a ripe living crop to record a fair specimen. Your best entry counts automatically; judging is autumn day five at 15:00.",
  fair: "Autumn day five, 15:00: follow judging at your stand ({F}) → Fall fair, or visit the Town Hall lawn. Winning is optional.",
  winterMeal: "Carry a spare hot meal in your bag; it auto-eats at Food 25% (other foods may go first). Optional warming meal now: Pack ({I}) → Eat.",
  winterWarm: "Take shelter indoors and recover to 60% warmth, or buy a winter parka in {J} → Tackle shop. Shelter is free.",
};

// biome-ignore format: table
const descriptions: Readonly<Record<ConnectionStep, StepText>> = {
  cook: "Right-click your farmhouse stove → Baking → Bread. Two flour make one loaf. A new farm starts with four flour in the pantry and two milk in the fridge. Quick cooking counts; burnt food and bait do not. Out of flour? Grow wheat, and make flour from two wheat at the workbench in Pack ({I}).",
  meal: "Keep a food that you cooked in your bag. You eat automatically at Food 25%, though other spare foods may go first. To taste it now, open Pack ({I}), select the meal and choose “Eat one”. A stored portion must be taken back into your bag. Cooking more bread works too. Keep promised portions for deliveries and guests.",
  store: "Right-click your own fridge or a chest, and move one spare edible food into it, such as bread or a carrot. The pantry takes only dry goods: wheat, flour, corn, beans and potatoes. Cook another portion if you used the last. Stored food is kept for cooking and guests; automatic meals come from your bag. Keep one portion there.",
  // The inserted sentence brings its own trailing blank, so leaving it out does not put two blanks
  // in a row. Keep that blank when changing the words.
  orderRequest: ({ S }) =>
    `Talk to Rosa inside Harvest Market, ${hoursText(meetingHours.rosa)}, and ask for a small regular order. ${S.done.orderRequest ? "Her previous offer has ended, but you can ask for a fresh one. " : ""}Read the offer before you decide: asking does not accept it.`,
  orderAccept: withTerms(({ title, deadline }) => `${title}, due day ${deadline}.`,
    "At the farm stand ({F}), choose Contracts and read Rosa's offer before pressing Accept. Keep food and seed money. The offer may wait until you are ready."),
  orderDeliver: withTerms(({ remaining, deadline }) => `${remaining} still needed by day ${deadline}.`,
    "After accepting, sell the required produce at your stand ({F}) or Harvest Market. That fills the order and pays its bonus. Keep meals and seed money. Contracts shows your progress."),
  expand: "Rosa's order is a reason for one more small patch. Hoe, plant and keep twelve living crop squares growing. Replant harvested rows. Buy only the seeds you need in {F}.",
  improve: "Choose which job to make easier. A sprinkler waters 5×5 squares every six hours, and must stand within two squares of at least six live crops. Or hire a field hand or seller in {F} → Farmhands, and cover their first paid workday. Read the daily wage first.",
  // The price is asked for again here and rounded up as on the card, so the two texts name the
  // same sum at the same moment.
  cow: (progress) =>
    `This is optional. Save for one calf ($${Math.ceil(progress.calfPrice())}), feed and seeds before buying in {F} → Buy supplies. A calf matures at three days old, and must be fed meanwhile. A healthy adult cow that you already have counts. You can choose Later while you save.`,
  feed: "Select cattle feed and right-click your calf or cow when she is hungry, or fill the pasture trough. Keep feed in reserve, above all in winter or drought. There is more in {F} → Buy supplies.",
  milk: "Right-click a fed adult cow when her milk is ready. Calves mature at three days; adults give milk once a day, from 06:00. Keep farming or track another chapter meanwhile. Milk can go to pancakes, soup, cheese or Rosa.",
  fishCook: "This optional Friday-style supper can happen any day. Keep one legal fish that is fit to cook in your cooler, then use the stove: Pan-fried fish needs that fish and one flour. Your pond needs no license, but every cast uses natural bait. Release fish from waters under an advisory. Check {J} → Tackle shop.",
  fishShare: "Give one cooked fish dish to June at the Lakeside Diner, or serve it to a supper guest at your farmhouse, on any day. Take the dish into your bag, then right-click June → Talk about something else → Give. Keep it in the fridge until you leave. Cook another if it was eaten, and keep food for yourself.",
  friend: "Get to know a neighbour through conversation and gifts they enjoy. At relation 55% or higher, their personal conversation offers “Come over for supper?”. With shopkeepers such as June or Rosa, choose “Talk about something else” to chat or give a gift.",
  invite: "Choose “Come over for supper?” in a friendly neighbour's personal conversation; with a shopkeeper, after “Talk about something else”. One guest comes at a time, at 18:30. Asking after 16:30 plans tomorrow. Prepare a meal and keep it in the fridge until you serve it. Other work can go on before the visit.",
  // Unlike the card, this keeps one text for both cases: the date is put in front when a supper is
  // arranged, and the advice about a missed guest always follows.
  serve: ({ game: { sim } }) =>
    `${sim.supper ? `Your guest comes on day ${sim.supper.day}, at 18:30. ` : ""}Meet your guest at the farmhouse table. Right-click them and choose Serve supper, with an edible cooked dish from your bag or a nearby fridge or chest. If you miss your guest, build the friendship again and arrange another night.`,
  trouble: "Watch the valley's air, its fishing advisories and its weather. A smoky spell, a drought or a cold-weather emergency is a reason to hear how your neighbours are getting on.",
  // `trouble` is null until one has been noticed, and this text can be asked for regardless. It
  // then speaks of "poor local air" instead of printing "undefined".
  people: ({ S }) =>
    `You noticed ${troubleWords[S.trouble ?? "air"]}. Ask Wren, Rosa, June or Dr. Fischer what it means for neighbours, crops and jobs.`,
  council: `Visit Town Hall, ${hoursText(meetingHours.townHall)}, and hear one councillor. Dr. Fischer and the town chapter help you follow proposals and votes. Listen before you decide which policy to support.`,
  specimen: "Harvest a living ripe crop. Your best specimen is entered for the Fall Fair automatically; inventory alone does not count. Earlier genuine entries are remembered. The fair is on autumn day five at 15:00.",
  // Taken from the simulation at each call, so the count of days is right whenever the text is
  // shown. It names the next fair, which need not be in the farm's first year.
  fair: ({ game: { sim } }) =>
    `Next fair: year ${sim.fair.next.year}, in ${sim.fair.next.daysAway} day(s). Judging is on autumn day five at 15:00. View it at your stand ({F}) → Fall fair, or on the Town Hall lawn. Other chapters can go on meanwhile. Winning is optional.`,
  winterMeal: "In winter, eat a hot cooked meal: pan-fried fish, soup or stew. Bread alone does not warm you. Pumpkin soup needs one pumpkin and one milk; fish chowder needs a fish, a potato and milk. Open Pack ({I}), select a spare hot meal and choose “Eat one”, or keep it in your bag for automatic eating. Other foods may go first. Keep promised portions for guests.",
  // The last sentence depends on the herd: a farm with at least one cow is reminded of the trough,
  // and one without cows is told about stored meals.
  winterWarm: ({ game: { farm } }) =>
    `Take shelter indoors and recover to at least 60% warmth, or buy a winter parka in {J} → Tackle shop if you can afford it. Shelter is free. ${farm.cows.length > 0 ? "Keep your cows' trough stocked: winter pasture feeds them less." : "Stored meals help you and your neighbours through cold spells."}`,
};
