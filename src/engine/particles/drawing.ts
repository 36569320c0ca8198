// Draws the pool as billboards, unsorted, in two instanced draws: first all that face the camera, then the rain.
import type { FrameEnv } from "../../api/frame-env";
import type { RendererApi } from "../../api/renderer";
import { freeSlot, particleKinds } from "./kinds";
import { type ParticlePool, particleCapacity } from "./pool";

const { puff, streak, clod, flake, leaf, bolt } = particleKinds;

/** Three vec4: centre and half-size, colour, shape. See `particle-varyings.glsl` for the shapes. */
const instanceFloats = 12;
const instanceBytes = instanceFloats * 4;
const streakStretch = 18;
const leafShape = -1;
const plumeShape = -2;
const flakeShape = -3;
const corners = [-1, -1, 1, -1, 1, 1, -1, -1, 1, 1, -1, 1];

export class ParticleDrawing {
  private readonly inst = new Float32Array(particleCapacity * instanceFloats);
  private readonly vao: WebGLVertexArrayObject;
  private readonly instanceBuffer: WebGLBuffer;

  constructor(private readonly renderer: RendererApi) {
    const { gl } = renderer;
    this.vao = gl.createVertexArray();
    gl.bindVertexArray(this.vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array(corners), gl.STATIC_DRAW);
    gl.enableVertexAttribArray(0);
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);

    this.instanceBuffer = gl.createBuffer();
    gl.bindBuffer(gl.ARRAY_BUFFER, this.instanceBuffer);
    gl.bufferData(gl.ARRAY_BUFFER, this.inst.byteLength, gl.DYNAMIC_DRAW);
    for (let location = 1; location <= 3; location++) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribDivisor(location, 1);
    }
    gl.bindVertexArray(null);
  }

  /** In the transparent pass, whose blending it relies on. */
  draw(pool: ParticlePool, env: FrameEnv): void {
    const specks = stage(pool, this.inst, 0, false);
    const total = stage(pool, this.inst, specks, true);
    if (total === 0) return;

    const { renderer } = this;
    const { gl } = renderer;
    const program = renderer.progs.particle;
    const { u } = program;
    gl.useProgram(program.program);
    gl.uniformMatrix4fv(u.uViewProj, false, renderer.viewProj);
    gl.uniform3fv(u.uCamRight, renderer.camRight);
    gl.uniform3fv(u.uCamUp, renderer.camUp);
    gl.uniform3fv(u.uCamPos2, renderer.eye);
    renderer.setAtmos(program, env);
    renderer.bindSampler(program, "uGround");
    gl.disable(gl.CULL_FACE);
    gl.depthMask(false);

    gl.bindVertexArray(this.vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.instanceBuffer);
    gl.bufferSubData(gl.ARRAY_BUFFER, 0, this.inst, 0, total * instanceFloats);
    gl.uniform1f(u.uStreak, 0);
    this.drawRange(0, specks);
    gl.uniform1f(u.uStreak, 1);
    this.drawRange(specks, total - specks);
    gl.bindVertexArray(null);
  }

  /** An instanced draw always starts at instance 0, so the attributes are pointed at the first one instead. */
  private drawRange(first: number, count: number): void {
    if (count === 0) return;
    const { gl } = this.renderer;
    for (let vector = 0; vector < 3; vector++) {
      gl.vertexAttribPointer(1 + vector, 4, gl.FLOAT, false, instanceBytes, first * instanceBytes + vector * 16);
    }
    gl.drawArraysInstanced(gl.TRIANGLES, 0, corners.length / 2, count);
    this.renderer.drawCalls++;
  }
}

/** Writes the streaks, or all others, from record `first` on, and answers the record after the last. */
function stage(pool: ParticlePool, inst: Float32Array, first: number, streaks: boolean): number {
  let at = first * instanceFloats;
  for (let slot = 0; slot < pool.n; slot++) {
    const kind = pool.kind[slot];
    if (kind === freeSlot || (kind === streak) !== streaks) continue;
    const age = pool.age[slot];
    const life = pool.life[slot];
    inst[at] = pool.px[slot];
    inst[at + 1] = pool.py[slot];
    inst[at + 2] = pool.pz[slot];
    inst[at + 3] = pool.size0[slot] + (pool.size1[slot] - pool.size0[slot]) * Math.sqrt(age / life);
    inst[at + 4] = pool.cr[slot];
    inst[at + 5] = pool.cg[slot];
    inst[at + 6] = pool.cb[slot];
    inst[at + 7] = pool.ca[slot] * fade(kind, age, life);
    if (kind === streak) writeShape(inst, at, pool.vx[slot], pool.vy[slot], pool.vz[slot], streakStretch);
    else if (kind === puff) writeShape(inst, at, slot * 0.731, age, 0, plumeShape);
    else if (kind === leaf) writeShape(inst, at, leafSpin(pool, slot), 1, 0, leafShape);
    else writeShape(inst, at, 0, 1, 0, kind === flake ? flakeShape : 0);
    at += instanceFloats;
  }
  return at / instanceFloats;
}

function writeShape(inst: Float32Array, at: number, x: number, y: number, z: number, w: number): void {
  inst[at + 8] = x;
  inst[at + 9] = y;
  inst[at + 10] = z;
  inst[at + 11] = w;
}

function leafSpin({ age, vy }: ParticlePool, slot: number): number {
  return vy[slot] === 0 ? slot : age[slot] * (2 + (slot % 5)) + slot;
}

function fade(kind: number, age: number, life: number): number {
  const spent = age / life;
  switch (kind) {
    case streak:
      return 1;
    case clod:
      return 1 - spent * spent * spent;
    case flake:
      return Math.min(1, 1.5 * age);
    case leaf:
      return Math.min(1, 2 * age) * Math.min(1, 1.5 * (life - age));
    case bolt:
      return (1 - spent) * (0.6 + 0.4 * Math.sin(70 * age));
    default:
      return Math.min(1, 6 * spent) * (1 - spent) * (1 - spent);
  }
}
