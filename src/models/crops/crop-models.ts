// Every model of a field or a garden, by name. A plant has one for each stage, variant and level of detail, all from
// fixed seeds. Few of the two hundred are in use at a time, so each is built when it is first drawn.
import type { EntitiesApi } from "../../api/entities";
import type { CropId } from "../../api/farm";
import { cropIds } from "../../core/items/crops";
import type { ModelTable } from "../../core/model-mesh";
import { makeRng } from "../../core/rng";
import { listOf } from "../kit/outlines";
import { buildBean, buildTomato } from "./climbers";
import { buildCorn } from "./corn";
import { addEar, addGrowingEar } from "./corn-ear";
import { buildPumpkin, buildStrawberry } from "./creepers";
import { cropStageCounts } from "./crop-looks";
import { buildFlower } from "./flowers";
import {
  addApple,
  addBloom,
  addPod,
  addPumpkin,
  addStrawberry,
  addTomato,
  type FruitBuilder,
  type FruitParts,
  fruitParts,
} from "./fruit";
import { fruitAnchorBuilders } from "./fruit-anchors";
import { addBlossom, addFertiliser } from "./marks";
import { type FruitAnchor, PlantMesh, type StageBuilder } from "./plant-mesh";
import { addCarrot, addPotato, addSheaf, addSunflowerHead } from "./produce";
import { buildCarrot, buildPotato } from "./roots";
import { buildSunflower } from "./sunflower";
import { buildWheat } from "./wheat";

const cropModelBuilders: Readonly<Record<CropId, StageBuilder>> = {
  wheat: buildWheat,
  carrot: buildCarrot,
  potato: buildPotato,
  pumpkin: buildPumpkin,
  corn: buildCorn,
  tomato: buildTomato,
  strawberry: buildStrawberry,
  bean: buildBean,
  sunflower: buildSunflower,
  flower: buildFlower,
};

/** One crop at one stage in one of its variants. */
interface Plant {
  crop: CropId;
  stage: number;
  variant: number;
  build: StageBuilder;
  name: string;
  lowName: string;
}

const variants = 2;

/** By crop; then by stage and variant. */
const plants = new Map(cropIds.map((crop) => [crop, plantsOf(crop, cropModelBuilders[crop])]));
const allPlants = [...plants.values()].flat();

/** By the name of a full-detail plant. Only the crops that carry their fruit on anchors have lists. */
export const fruitAnchors: ReadonlyMap<string, readonly FruitAnchor[]> = new Map(
  allPlants.flatMap(({ crop, stage, variant, name }) => {
    const anchors = fruitAnchorBuilders[crop]?.(stage, makeRng(stage * 31 + variant * 17 + crop.length));
    return anchors ? [[name, anchors] as const] : [];
  }),
);

export const cropModels: ModelTable = buildCropModels();

/** Looked up rather than spelt out, because a field asks for every tile in every frame. */
export function plantModelName(crop: CropId, stage: number, variant: number, lowDetail = false): string {
  const plant = plants.get(crop)?.[stage * variants + variant];
  if (!plant) throw new RangeError(`There is no ${crop} of stage ${stage} and variant ${variant}.`);
  return lowDetail ? plant.lowName : plant.name;
}

/** Fruit keeps its place as it grows, so these serve at every stage. Empty for a crop without any. */
export function ripeFruitAnchors(crop: CropId, variant: number): readonly FruitAnchor[] {
  return fruitAnchors.get(plantModelName(crop, cropStageCounts[crop] - 1, variant)) ?? [];
}

/** Builds and uploads a model of `cropModels` unless that has been done, and answers its name. */
export function cropModel(ents: Pick<EntitiesApi, "ensure">, name: string): string {
  return ents.ensure(name, cropModels[name]);
}

function plantsOf(crop: CropId, build: StageBuilder): Plant[] {
  return listOf(cropStageCounts[crop] * variants, (index) => {
    const [stage, variant] = [Math.floor(index / variants), index % variants];
    const name = `pl_${crop}_${stage}_${variant}`;
    return { crop, stage, variant, build, name, lowName: `${name}_lo` };
  });
}

function buildCropModels(): ModelTable {
  const { resting, swaying, tumbling } = fruitParts;
  const plantEntries = allPlants.flatMap((plant) => [
    [plant.name, () => plantMesh(plant, false)] as const,
    [plant.lowName, () => plantMesh(plant, true)] as const,
  ]);
  return {
    ...Object.fromEntries(plantEntries),
    fr_pumpkin: modelOf(addPumpkin, resting),
    fr_tomato: modelOf(addTomato, swaying),
    fr_berry: modelOf(addStrawberry, swaying),
    fr_pod: modelOf(addPod, swaying),
    fr_ear: modelOf(addGrowingEar, swaying),
    fr_apple: modelOf(addApple, resting),
    fr_bloom: modelOf(addBloom, swaying),
    pr_pumpkin: modelOf(addPumpkin, tumbling),
    pr_tomato: modelOf(addTomato, tumbling),
    pr_strawberry: modelOf(addStrawberry, tumbling),
    pr_bean: modelOf(addPod, tumbling),
    pr_corn: modelOf(addEar, tumbling),
    pr_apple: modelOf(addApple, tumbling),
    pr_flower: modelOf(addBloom, tumbling),
    pr_carrot: modelOf(addCarrot),
    pr_potato: modelOf(addPotato),
    pr_wheat: modelOf(addSheaf),
    pr_sunflower: modelOf(addSunflowerHead),
    pl_fert: modelOf(addFertiliser),
    pl_blossom: modelOf(addBlossom),
  };
}

/** Both levels of detail start from the same seed. */
function plantMesh({ crop, stage, variant, build }: Plant, lowDetail: boolean): PlantMesh {
  const mesh = new PlantMesh(lowDetail);
  build(mesh, makeRng(crop.length * 977 + stage * 131 + variant * 7919 + 3), stage, ripeFruitAnchors(crop, variant));
  return mesh;
}

function modelOf(add: FruitBuilder, parts: FruitParts = fruitParts.tumbling): () => PlantMesh {
  return () => {
    const mesh = new PlantMesh();
    add(mesh, parts);
    return mesh;
  };
}
