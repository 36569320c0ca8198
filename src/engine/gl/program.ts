// Compiles and links GPU programs. A driver works on them in the background for as long as nobody asks how it went,
// so starting a program and waiting for it are two steps.
import type { CompiledProgram, Gl } from "../../api/renderer";

/** The graphics card or its driver refused a program. */
export class ShaderError extends Error {}

/** A program that the driver may still be compiling. */
export interface PendingProgram {
  /** Waits for the driver. Throws the compiler's or the linker's log; after a success it only returns the result. */
  finish(): CompiledProgram;
  /** False while `finish` would have to wait; always true where the driver does not tell. */
  isReady(): boolean;
}

export function compileProgram(gl: Gl, vertexSource: string, fragmentSource: string, name = "shader"): CompiledProgram {
  return startProgram(gl, vertexSource, fragmentSource, name).finish();
}

/** `compileLabel` stands before the log in the message of a compile error. */
export function startProgram(
  gl: Gl,
  vertexSource: string,
  fragmentSource: string,
  name = "shader",
  compileLabel = name,
): PendingProgram {
  const stages = [startStage(gl, gl.VERTEX_SHADER, vertexSource), startStage(gl, gl.FRAGMENT_SHADER, fragmentSource)];
  const program = gl.createProgram();
  for (const { shader } of stages) gl.attachShader(program, shader);
  gl.linkProgram(program);

  let compiled: CompiledProgram | null = null;
  return {
    isReady() {
      const background = gl.getExtension("KHR_parallel_shader_compile");
      return !background || gl.getProgramParameter(program, background.COMPLETION_STATUS_KHR) !== false;
    },
    finish() {
      if (compiled) return compiled;
      if (!gl.getProgramParameter(program, gl.LINK_STATUS)) {
        for (const stage of stages) checkStage(gl, stage, name, compileLabel);
        throw new ShaderError(`${name} link: ${gl.getProgramInfoLog(program)}`);
      }
      compiled = { program, u: uniformLocations(gl, program), name };
      return compiled;
    },
  };
}

interface Stage {
  shader: WebGLShader;
  source: string;
}

function startStage(gl: Gl, type: GLenum, source: string): Stage {
  const shader = gl.createShader(type);
  if (!shader) throw new ShaderError("The graphics card could not create a shader.");
  gl.shaderSource(shader, source);
  gl.compileShader(shader);
  return { shader, source };
}

function checkStage(gl: Gl, { shader, source }: Stage, name: string, label: string): void {
  if (gl.getShaderParameter(shader, gl.COMPILE_STATUS)) return;
  const log = gl.getShaderInfoLog(shader);
  const numbered = source.split("\n").map((line, index) => `${index + 1}: ${line}`);
  console.error(`[${name}] compile error\n${log}\n${numbered.join("\n")}`);
  throw new ShaderError(`${label}: ${log}`);
}

function uniformLocations(gl: Gl, program: WebGLProgram): CompiledProgram["u"] {
  const locations: Record<string, WebGLUniformLocation> = {};
  const count: number = gl.getProgramParameter(program, gl.ACTIVE_UNIFORMS);
  for (let index = 0; index < count; index++) {
    const uniform = gl.getActiveUniform(program, index);
    const location = uniform && gl.getUniformLocation(program, uniform.name);
    if (location) locations[uniform.name.replace(/\[0\]$/, "")] = location;
  }
  // Those that the program lacks stay absent, which WebGL takes as "do nothing".
  return locations as CompiledProgram["u"];
}
