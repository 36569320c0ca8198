// Who sleeps and sits where in a home. Families take a room each where the building has enough of them.
import type { Citizen } from "../../../api/people";
import type { HouseholdSpots, Layout, Seat, SupperSeats } from "../../../api/spots";
import { pickWrapped } from "../../../core/math";
import { lastWord } from "../../../core/text";
import { farmhousePlan } from "../../../core/valley/farmhouse-plan";
import type { World } from "../../../core/world/world";
import { isResident } from "../../../sim/common/citizens-state";
import type { CrowdState } from "../crowd-state";
import { columnAhead } from "../layouts/interior";
import { byColumn, diningChairsOf, isInColumn, sofasOf } from "./spot-kit";

const householdLifeMs = 8000;

export function household(crowd: CrowdState, citizen: Citizen, lay: Layout | null): HouseholdSpots | null {
  const now = performance.now();
  if (crowd.homesT === 0 || now - crowd.homesT > householdLifeMs) {
    crowd.households = new WeakMap();
    crowd.homesT = now;
  }
  if (!lay) return null;
  const shares = crowd.households.get(lay) ?? shareHome(crowd, lay);
  crowd.households.set(lay, shares);
  return shares.get(citizen.id) ?? null;
}

export function supperSeats(lay: Layout | null): SupperSeats | null {
  if (!lay) return null;
  const chairs = diningChairsOf(lay);
  const guest = chairs.toSorted((a, b) => b.z - a.z || b.x - a.x).at(0);
  if (!guest) return null;
  return { guest, host: chairs.find((chair) => isInColumn(chair, columnAhead(guest, 2))) ?? null, L: lay };
}

function shareHome({ game }: CrowdState, lay: Layout): Map<number, HouseholdSpots> {
  const atFarm = lay.id === "farmhouse";
  const units = unitsOf(lay);
  const shares = new Map<number, HouseholdSpots>();
  for (const [fam, members] of familiesIn(game.sim.citizens, lay.id).entries()) {
    const unit = units.length > 0 ? pickWrapped(units, fam) : null;
    const ofUnit = <Item extends { unit: number }>(list: readonly Item[]) =>
      unit === null ? list : list.filter((item) => item.unit === unit);
    const beds = ofUnit(lay.beds).toSorted(byColumn);
    const chairs = ofUnit(diningChairsOf(lay)).toSorted(byColumn);
    const sofas = ofUnit(sofasOf(lay));
    const cells = ofUnit(lay.indoor);
    const kidBeds = atFarm ? game.family.kidBeds() : [];
    const bedFor = (member: Citizen, index: number): Seat | undefined => {
      if (!atFarm) return beds.at(index) ?? sofas.at(index - beds.length);
      // A child keeps theirs when grown up: the double bed is the player's and the partner's.
      return member.farmKid ? kidBeds.shift() : mainBed(game.world, beds);
    };
    for (const [index, member] of members.entries()) {
      const seat = chairs.length > 0 ? pickWrapped(chairs, index) : null;
      const sofa = sofas.length > 0 ? pickWrapped(sofas, index) : null;
      shares.set(member.id, { bed: bedFor(member, index) ?? null, seat, sofa, cells, fam });
    }
  }
  return shares;
}

/** By surname, in the order of their first ids; in each the adults come first, then the children from the eldest. */
function familiesIn(citizens: readonly Citizen[], homeId: string): Citizen[][] {
  const families = new Map<string, Citizen[]>();
  const residents = citizens.filter((citizen) => citizen.homeId === homeId && isResident(citizen));
  for (const resident of residents.sort((a, b) => a.id - b.id)) {
    const surname = homeId === "farmhouse" ? "" : lastWord(resident.name);
    families.set(surname, [...(families.get(surname) ?? []), resident]);
  }
  return [...families.values()].map((members) => members.sort((a, b) => Math.min(b.age, 18) - Math.min(a.age, 18)));
}

/** The rooms with beds, from the ground up; none for a house that is shared whole. */
function unitsOf({ nUnits, beds }: Layout): number[] {
  if (nUnits <= 1 || beds.length <= 4) return [];
  const firstBeds = beds.filter((bed) => bed.unit >= 0 && bed === beds.find(({ unit }) => unit === bed.unit));
  return firstBeds.sort((a, b) => a.y - b.y || byColumn(a, b)).map((bed) => bed.unit);
}

function mainBed(world: World, beds: readonly Seat[]): Seat | undefined {
  const [x, z] = farmhousePlan(world).bed;
  return beds.findLast((bed) => Math.abs(bed.x - 0.5 - x) <= 1 && Math.abs(bed.z - 0.5 - z) <= 1) ?? beds.at(-1);
}
