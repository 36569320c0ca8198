// Getting the GPU context, and the programs that the renderer draws with.
import type { CompiledProgram, Gl, ProgramName } from "../../api/renderer";
import { startProgram } from "../gl/program";
import { programSources } from "../shaders/programs";

export function createContext(canvas: HTMLCanvasElement): Gl {
  const gl = canvas.getContext("webgl2", {
    antialias: true,
    powerPreference: "high-performance",
    alpha: false,
    preserveDrawingBuffer: false,
  });
  if (!gl) throw new Error("WebGL2 is not available. Please use a recent Chrome or Edge.");
  return gl;
}

/** The last depth but one that the screen's depth buffer can tell apart. */
export function lastSceneDepth(gl: Gl): number {
  const bits = Math.min(24, gl.getParameter(gl.DEPTH_BITS) || 16);
  return 1 - 1 / (2 ** bits - 1);
}

/** Sets the driver compiling while the world is made. The function that it returns waits for the programs. */
export function startPrograms(gl: Gl): () => Record<ProgramName, CompiledProgram> {
  const start = (name: ProgramName) =>
    startProgram(gl, programSources[name].vertex, programSources[name].fragment, name);
  const terrain = start("terrain");
  const water = start("water");
  const shadow = start("shadow");
  const sky = start("sky");
  const far = start("far");
  const entity = start("entity");
  const entityShadow = start("entityShadow");
  const particle = start("particle");
  const line = start("line");
  gl.flush();

  let programs: Record<ProgramName, CompiledProgram> | null = null;
  return () => {
    programs ??= {
      terrain: terrain.finish(),
      water: water.finish(),
      shadow: shadow.finish(),
      sky: sky.finish(),
      far: far.finish(),
      entity: entity.finish(),
      entityShadow: entityShadow.finish(),
      particle: particle.finish(),
      line: line.finish(),
    };
    return programs;
  };
}
