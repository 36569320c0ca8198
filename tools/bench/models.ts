// Building the models that the game uploads at start-up. Each table is timed once and cold, as it is built at a start.
import { modelRegistries } from "../../src/models/registries";
import { type Figure, timed } from "./figures";

export function measure(): Figure[] {
  const tables = modelRegistries.map((table) => {
    const names = Object.keys(table);
    let triangles = 0;
    const ms = timed(() => {
      for (const build of Object.values(table)) triangles += build().p.length / 9;
    });
    return { name: `${names.length} models from "${names[0]}" on`, ms, triangles };
  });
  const total = {
    name: "all models",
    ms: tables.reduce((sum, { ms }) => sum + ms, 0),
    triangles: tables.reduce((sum, { triangles }) => sum + triangles, 0),
  };
  return [...tables, total].flatMap(({ name, ms, triangles }) => [
    { name: `${name}: build`, value: ms, unit: "ms" },
    { name: `${name}: size`, value: triangles, unit: "tris" },
  ]);
}
