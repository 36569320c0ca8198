// The complete sources of the renderer's programs. A `.vert.glsl` or `.frag.glsl` file is one stage with its `main`;
// every other `.glsl` file is a chunk that they include. Start reading at a stage and follow its includes.

import chunkVert from "./chunk/chunk.vert.glsl";
import shadowFrag from "./chunk/shadow.frag.glsl";
import shadowVert from "./chunk/shadow.vert.glsl";
import { buildShader } from "./compose";
import lineFrag from "./effects/line.frag.glsl";
import lineVert from "./effects/line.vert.glsl";
import particleFrag from "./effects/particle.frag.glsl";
import particleVert from "./effects/particle.vert.glsl";
import signFrag from "./effects/sign.frag.glsl";
import signVert from "./effects/sign.vert.glsl";
import entityFrag from "./entity/entity.frag.glsl";
import entityVert from "./entity/entity.vert.glsl";
import entityShadowFrag from "./entity/entity-shadow.frag.glsl";
import entityShadowVert from "./entity/entity-shadow.vert.glsl";
import brightFrag from "./post/bright.frag.glsl";
import compositeFrag from "./post/composite.frag.glsl";
import downFrag from "./post/down.frag.glsl";
import postVert from "./post/post.vert.glsl";
import upFrag from "./post/up.frag.glsl";
import skyFrag from "./sky/sky.frag.glsl";
import skyVert from "./sky/sky.vert.glsl";
import buildingFrag from "./terrain/building.frag.glsl";
import farFrag from "./terrain/far.frag.glsl";
import farVert from "./terrain/far.vert.glsl";
import terrainFrag from "./terrain/terrain.frag.glsl";
import carpetFrag from "./underfoot/carpet.frag.glsl";
import carpetVert from "./underfoot/carpet.vert.glsl";
import printFrag from "./underfoot/print.frag.glsl";
import printVert from "./underfoot/print.vert.glsl";
import waterFrag from "./water/water.frag.glsl";

/**
 * Both strings are results of `buildShader`. They belong together, since what the vertex stage
 * passes on must match what the fragment stage reads.
 */
export interface ProgramSource {
  vertex: string;
  fragment: string;
}

/**
 * The table is filled while this module loads, so an exception from `buildShader` would make the
 * import itself fail. Two vertex stages serve several entries: `chunkVert` feeds terrain, building
 * and water, and `postVert` the four post passes, so a change to their outputs has to suit each
 * fragment stage paired with them. `satisfies` checks the values but keeps the exact keys in the
 * type, where a plain `Record` annotation would accept any string as a name.
 */
export const programSources = {
  terrain: program(chunkVert, terrainFrag),
  building: program(chunkVert, buildingFrag),
  water: program(chunkVert, waterFrag),
  shadow: program(shadowVert, shadowFrag),
  sky: program(skyVert, skyFrag),
  far: program(farVert, farFrag),
  entity: program(entityVert, entityFrag),
  entityShadow: program(entityShadowVert, entityShadowFrag),
  particle: program(particleVert, particleFrag),
  line: program(lineVert, lineFrag),
  grassCarpet: program(carpetVert, carpetFrag),
  bootPrints: program(printVert, printFrag),
  signs: program(signVert, signFrag),
  postBright: program(postVert, brightFrag),
  postDown: program(postVert, downFrag),
  postUp: program(postVert, upFrag),
  postComposite: program(postVert, compositeFrag),
} satisfies Record<string, ProgramSource>;

/**
 * This has to stay a hoisted function declaration: the table above calls it during loading, when
 * an arrow function in a `const` down here would not be initialised yet.
 */
function program(vertex: string, fragment: string): ProgramSource {
  return { vertex: buildShader(vertex), fragment: buildShader(fragment) };
}
