// The crop models: how long they take to build, and how many triangles a field costs.
import { cropModels } from "../../src/models/crops/crop-models";
import { type Figure, timed } from "./figures";

export function measure(): Figure[] {
  const times = Object.values(cropModels).map(timed);
  const triangles = (name: string) => cropModels[name]().p.length / 9;
  return [
    { name: "building every crop model", value: times.reduce((sum, time) => sum + time), unit: "ms" },
    { name: "the slowest one, built when it is first drawn", value: Math.max(...times), unit: "ms" },
    { name: "triangles of a tile of ripe wheat", value: triangles("pl_wheat_4_0"), unit: "" },
    { name: "the same from afar", value: triangles("pl_wheat_4_0_lo"), unit: "" },
  ];
}
