// The shaders in a real WebGL2 context: all programs link, and what the GPU works out for itself agrees with the CPU.

import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, describe, expect, it } from "vitest";
import { blockDefs, blockIds } from "../src/core/blocks/registry";
import { cellHash } from "../src/core/hash";
import { autumnColourOf, leafPhaseOf, leafSpecies } from "../src/engine/seasons/seasons";
import { buildShader } from "../src/engine/shaders/compose";
import { type ProgramSource, programSources } from "../src/engine/shaders/programs";
import { launchBrowser } from "../tools/browser";

let browser: Browser;
let page: Page;

beforeAll(async () => {
  browser = await launchBrowser();
  page = await browser.newPage();
});
afterAll(() => browser.close());

it.each(Object.entries(programSources))("the %s program compiles and links", async (_name, source) => {
  expect(await page.evaluate(linkProblems, source)).toBe("");
});

describe("twins of the CPU's functions", () => {
  // biome-ignore format: table
  const cells = [[0, 0], [1, 2], [366, 484], [1023, 1023], [512, 7]];

  it("the cell hash is equal in all 32 bits", async () => {
    const rows = await runVertexShader(
      "#include <cell-hash>",
      `uint bits = cellHashBits(saltSeed(cellSeed(ivec2(aA.xy)), 5u), 29u);
       result = vec4(bits >> 16, bits & 65535u, 0.0, 0.0);`,
      cells,
    );
    expect(rows.map(([high, low]) => (high * 65536 + low) / 2 ** 32)).toEqual(
      cells.map(([x, z]) => cellHash(x, z, 5 + 29)),
    );
  });

  it.each([-0.5, -0.2, 0.6, 2.3, 2.6, 3.2])("every tree is as far in its year at position %f", async (year) => {
    const trees = Array.from({ length: 63 * 2 }, (_, index) => [index >> 1, index & 1]).filter(([key]) => key !== 60);
    const lookUp = `
      Species species = speciesAt(seasonSpecies(float(aA.x), aA.y == 1u));
      LeafPhase phase = leafPhase(species, leafSchedule(float(aA.x)));`;
    const run = (result: string) =>
      runVertexShader("#include <leaf-phase>", `${lookUp} result = ${result};`, trees, {
        uLeafSeason: [year, 1, 1, 0],
      });
    const phases = await run("vec4(phase.stage, phase.gone, phase.leafOut, phase.freshness)");
    const colours = await run("vec4(autumnCol(species, max(phase.stage, 0.1)), 0.0)");

    trees.forEach(([key, birch], index) => {
      const species = leafSpecies(key, birch === 1);
      const phase = leafPhaseOf(species, (key % 15) / 14, year);
      expect(phases[index]).toEqual(near(phase));
      expect(colours[index].slice(0, 3)).toEqual(near(autumnColourOf(species, Math.max(phase[0], 0.1)) ?? []));
    });
  });
});

it("the cloud cover has no step at the edge of the map, and is the weather's far beyond it", async () => {
  // Without a cloud map the local cover reads as 0.
  const [[inside], [outside], [farOut]] = await runVertexShader(
    "#include <clouds>",
    "result = vec4(cloudCoverAt(vec2(aA.xy)));",
    [1023, 1025, 1400].map((x) => [x, 500]),
    { uCloudCover: [1] },
  );
  expect([inside, outside, farOut]).toEqual(near([0.5, 0.5, 1], 1));
});

describe("the chunk vertex", () => {
  const terrainPass = { uChunk: [352, 0, 480], uWaveAmp: [1] };
  const waterPass = { uChunk: [352, 0, 480], uSwell: [1] };
  const stage = `#define main chunkMain\n${programSources.terrain.vertex.replace(/^#version.*/, "")}\n#undef main`;
  /** Each vertex's world position, and its decoded info. */
  const decode = (vertices: number[][], uniforms: Uniforms) =>
    runVertexShader(stage, "chunkMain(); result = vec4(vWorld, vInfo);", vertices, uniforms);

  it("stands blades and flowers where the mesher measured the ground for them", async () => {
    const flowerTile = blockDefs[blockIds.flower_red].tTop;
    const bladeCorners = [0, 1].map((corner) => [14, 46, 4, 7, 0, 128, 4 * (3 + 16) + corner, 0]);
    const stemFeet = [0, 1, 2].map((side) => [14, 46, 4, 90, flowerTile, 64, 4 * side, 0]);
    const root = (saltX: number, saltZ: number, spread: number) => [
      366.5 + (cellHash(366, 484, saltX) - 0.5) * spread,
      484.5 + (cellHash(366, 484, saltZ) - 0.5) * spread,
    ];
    const middle = (rows: number[][]) =>
      [0, 2, 1].map((axis) => rows.reduce((sum, row) => sum + row[axis], 0) / rows.length);

    expect(middle(await decode(bladeCorners, terrainPass))).toEqual(near([...root(3 + 1, 3 + 7, 0.7), 46.5], 3));
    expect(middle(await decode(stemFeet, terrainPass))).toEqual(near([...root(7, 19, 0.12), 46.25], 3));
  });

  it("never takes a window's frame for smooth ground or for its pane", async () => {
    const sideFace = (info: number) => [1, 50, 0, 0, 0, 3 + 4 * info, 0, 0];
    const [frame62, frame63, ground] = await decode(
      [sideFace(62), sideFace(63), [1, 50, 0, 89, 0, 0, 0, 0]],
      terrainPass,
    );
    const [pane] = await decode([sideFace(63)], waterPass);
    expect([frame62[0], frame63[0], pane[0]]).toEqual(near([353, 353, 352.84], 3));
    expect(new Set([frame62, frame63, ground, pane].map((row) => row[3])).size).toBe(4);
  });

  it("keeps a bough's root on the trunk in a gale, while its tip moves", async () => {
    const swaying = 4;
    const corners = [0, 3].map((corner) => [5, 60, 5, 96, 0, 3 + 4 * 24, corner, swaying]);
    const calm = await decode(corners, terrainPass);
    const gale = await decode(corners, { ...terrainPass, uWind: [16, 0], uWindFx: [0, 0.5, 0, 0] });
    expect(calm[0].slice(0, 2)).toEqual(near([357.5 - 2, 60.74], 3));
    expect(gale[0]).toEqual(calm[0]);
    expect(gale[1][0] - calm[1][0]).toBeCloseTo(0.5 * 0.72 * 0.5, 3);
  });
});

type Uniforms = Record<string, number[]>;

function near(values: readonly number[], digits = 4): unknown[] {
  return values.map((value) => expect.closeTo(value, digits));
}

/** Runs `body` once for each row of up to eight integers (`aA`, `aB`), and gives back what it left in `result`. */
function runVertexShader(head: string, body: string, rows: number[][], uniforms: Uniforms = {}): Promise<number[][]> {
  const input = head.includes("in uvec4 aA") ? "" : "layout(location = 0) in uvec4 aA;";
  const vertex = buildShader(`${head}\n${input}\nout vec4 result;\nvoid main() { ${body} }`);
  return page.evaluate(captureResults, { vertex, fragment: buildShader("void main() {}"), rows, uniforms });
}

// The two functions below run in the page.

function linkProblems({ vertex, fragment }: ProgramSource): string {
  const gl = document.createElement("canvas").getContext("webgl2");
  if (!gl) return "no WebGL2";
  const program = gl.createProgram();
  let logs = "";
  for (const [type, source] of [[gl.VERTEX_SHADER, vertex] as const, [gl.FRAGMENT_SHADER, fragment] as const]) {
    const shader = gl.createShader(type);
    if (!shader) return "no shader";
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
    logs += gl.getShaderInfoLog(shader);
  }
  gl.linkProgram(program);
  return gl.getProgramParameter(program, gl.LINK_STATUS) ? logs : `${logs}link: ${gl.getProgramInfoLog(program)}`;
}

function captureResults(job: ProgramSource & { rows: number[][]; uniforms: Uniforms }): number[][] {
  const gl = document.createElement("canvas").getContext("webgl2");
  if (!gl) throw new Error("no WebGL2");
  const program = gl.createProgram();
  for (const [type, source] of [[gl.VERTEX_SHADER, job.vertex] as const, [gl.FRAGMENT_SHADER, job.fragment] as const]) {
    const shader = gl.createShader(type);
    if (!shader) throw new Error("no shader");
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(String(gl.getShaderInfoLog(shader)));
    gl.attachShader(program, shader);
  }
  gl.transformFeedbackVaryings(program, ["result"], gl.INTERLEAVED_ATTRIBS);
  gl.linkProgram(program);
  gl.useProgram(program);
  for (const [name, values] of Object.entries(job.uniforms)) {
    const setters = [gl.uniform1fv, gl.uniform2fv, gl.uniform3fv, gl.uniform4fv];
    setters[values.length - 1].call(gl, gl.getUniformLocation(program, name), values);
  }

  const inputs = new Uint32Array(job.rows.length * 8);
  for (const [index, row] of job.rows.entries()) inputs.set(row, index * 8);
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, inputs, gl.STATIC_DRAW);
  for (const location of [0, 1]) {
    gl.enableVertexAttribArray(location);
    gl.vertexAttribIPointer(location, 4, gl.UNSIGNED_INT, 32, location * 16);
  }

  const results = new Float32Array(job.rows.length * 4);
  gl.bindBufferBase(gl.TRANSFORM_FEEDBACK_BUFFER, 0, gl.createBuffer());
  gl.bufferData(gl.TRANSFORM_FEEDBACK_BUFFER, results.byteLength, gl.STREAM_READ);
  gl.enable(gl.RASTERIZER_DISCARD);
  gl.beginTransformFeedback(gl.POINTS);
  gl.drawArrays(gl.POINTS, 0, job.rows.length);
  gl.endTransformFeedback();
  gl.getBufferSubData(gl.TRANSFORM_FEEDBACK_BUFFER, 0, results);
  const error = gl.getError();
  if (error !== gl.NO_ERROR) throw new Error(`GL error ${error}: ${gl.getProgramInfoLog(program)}`);
  return job.rows.map((_row, index) => [...results.subarray(index * 4, index * 4 + 4)]);
}
