// A GPU context for tests in Node: it draws nothing and remembers every call. A constant is its own name, a uniform
// location is the uniform's name, and a program has the uniforms that its sources declare.
import type { Gl } from "../../api/renderer";

export interface GlCall {
  name: string;
  args: unknown[];
}

export interface TestGl {
  gl: Gl;
  canvas: HTMLCanvasElement;
  calls: GlCall[];
  /** The arguments of every call of one function. */
  argsOf(name: string): unknown[][];
  /** The objects that were created and not deleted. */
  live: Set<unknown>;
}

interface GlObject {
  source: string;
}

type Answers = Record<string, (...args: never[]) => unknown>;

/** `answers` replace the context's functions. */
export function createTestGl(answers: Answers = {}): TestGl {
  const calls: GlCall[] = [];
  const live = new Set<unknown>();
  const uniformsOf = ({ source }: GlObject) =>
    [...source.matchAll(/uniform [^;]*;/g)].flatMap(([line]) => line.match(/\bu[A-Z]\w*(\[\w+\])?/g) ?? []);
  const functions: Answers = {
    shaderSource: (shader: GlObject, source: string) => Object.assign(shader, { source }),
    attachShader: (program: GlObject, shader: GlObject) =>
      Object.assign(program, { source: program.source + shader.source }),
    getShaderParameter: () => true,
    checkFramebufferStatus: () => "FRAMEBUFFER_COMPLETE",
    getProgramParameter: (program: GlObject, what: string) => what === "LINK_STATUS" || uniformsOf(program).length,
    getActiveUniform: (program: GlObject, index: number) => ({
      name: uniformsOf(program)[index].replace(/\[.*/, "[0]"),
    }),
    getUniformLocation: (_program: GlObject, name: string) => name,
    getParameter: (what: string) => (what === "DEPTH_BITS" ? 24 : 16),
    ...answers,
  };

  function call(name: string, args: never[]): unknown {
    calls.push({ name, args });
    if (Object.hasOwn(functions, name)) return functions[name](...args);
    if (name.startsWith("delete")) live.delete(args[0]);
    if (!name.startsWith("create")) return undefined;
    const created: GlObject = { source: "" };
    live.add(created);
    return created;
  }

  const gl = new Proxy({} as Gl, {
    get: (_target, name) => {
      // A failed assertion that prints a game asks for symbols.
      if (typeof name === "symbol") return undefined;
      return /^[A-Z]/.test(name) ? name : (...args: never[]) => call(name, args);
    },
  });
  const canvas = Object.assign({} as HTMLCanvasElement, { width: 1920, height: 1080, getContext: () => gl });
  const argsOf = (name: string) => calls.filter((made) => made.name === name).map((made) => made.args);
  return { gl, canvas, calls, argsOf, live };
}
