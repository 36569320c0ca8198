// One frame, pass by pass: the shadow map; terrain, distant terrain and sky; everything else that is opaque; water
// and glass; everything else that is transparent; glow. Others draw in between, through the extra passes, and may
// change any state but the framebuffer and the viewport, so each step sets what it relies on.
import type { FrameEnv } from "../../api/frame-env";
import type { CompiledProgram, FrameCpuMarkers, FramePhase, PassName } from "../../api/renderer";
import type { Vec3 } from "../../core/vec";
import { chunkSize } from "../../core/world/world";
import type { ChunkMesh, TerrainChunk } from "./chunk-meshes";
import { chunkInFrustum, selectOpaqueChunks, selectWaterChunks, unlimitedViewDist } from "./chunk-selection";
import type { FrameState } from "./frame-state";
import { GlowPass } from "./glow";
import { bindTerrainUniforms, bindWaterUniforms, drawnFaces } from "./uniforms";

const defaultGlowLevels = 5;

export function renderFrame(renderer: FrameState, env: FrameEnv, focus: Vec3, shadowRadius: number): void {
  const markers = renderer.frameCpuMarkers;
  if (markers) {
    markers.phases = { postSetup: null, shadow: null, post: null };
    markers.complete = false;
  }
  renderer.drawCalls = 0;
  const shadowOn = renderer.shadowsEnabled && lightCastsShadows(env);

  let since = markers?.now() ?? 0;
  const glowTarget = renderer.postOn ? setUpGlow(renderer) : null;
  if (glowTarget) since = endPhase(markers, "postSetup", since);
  if (shadowOn) {
    renderer.computeShadow(focus, env.lightDir, shadowRadius);
    drawShadowMap(renderer, env);
    since = endPhase(markers, "shadow", since);
  }

  beginScene(renderer, glowTarget);
  drawTerrain(renderer, env, shadowOn);
  drawDistantTerrain(renderer, env);
  endPhase(markers, "opaque", since);
  drawSky(renderer, env);

  since = markers?.now() ?? 0;
  runExtraPasses(renderer, env, "opaque", shadowOn);
  since = endPhase(markers, "opaqueActors", since);
  drawWater(renderer, env, shadowOn);
  endPhase(markers, "water", since);
  runExtraPasses(renderer, env, "transparent", shadowOn);
  endScene(renderer);

  if (glowTarget) {
    since = markers?.now() ?? 0;
    renderer.post?.finish(env.post);
    renderer.gl.enable(renderer.gl.CULL_FACE);
    endPhase(markers, "post", since);
  }
  if (markers) markers.complete = true;
}

function lightCastsShadows({ lightDir, lightColor }: FrameEnv): boolean {
  return lightDir[1] > 0.02 && Math.max(lightColor[0], lightColor[1], lightColor[2]) > 0.004;
}

/** Notes the time since a phase began, and answers the present time. */
function endPhase(markers: FrameCpuMarkers | null, phase: FramePhase, since: number): number {
  if (!markers) return 0;
  const now = markers.now();
  markers.phases[phase] = now - since;
  return now;
}

/** Sets the GPU to work on whatever glow needs, and asks it nothing. */
export function startGlow(renderer: FrameState): void {
  tryGlow(renderer, () => null);
}

/** The framebuffer for a scene with glow. */
export function setUpGlow(renderer: FrameState): WebGLFramebuffer | null {
  return tryGlow(renderer, (glow) => glow.target());
}

/** Glow is a nicety: where it fails, the game goes on without. */
function tryGlow(renderer: FrameState, use: (glow: GlowPass) => WebGLFramebuffer | null): WebGLFramebuffer | null {
  const { gl, canvas, postLevels } = renderer;
  try {
    renderer.post ??= new GlowPass(gl);
    renderer.post.resize(canvas.width, canvas.height, postLevels || defaultGlowLevels);
    return use(renderer.post);
  } catch (error) {
    console.warn("glow pass off:", error);
    renderer.post?.free();
    renderer.postOn = false;
    return null;
  }
}

/** The view distance does not limit it: a far hill may shade the near ground. */
function drawShadowMap(renderer: FrameState, env: FrameEnv): void {
  const { gl, textures } = renderer;
  const { shadowFB, size } = textures.shadowMap;
  gl.depthRange(0, 1);
  gl.bindFramebuffer(gl.FRAMEBUFFER, shadowFB);
  gl.viewport(0, 0, size, size);
  gl.clear(gl.DEPTH_BUFFER_BIT);
  gl.enable(gl.DEPTH_TEST);
  gl.depthFunc(gl.LEQUAL);
  gl.disable(gl.CULL_FACE);
  gl.enable(gl.POLYGON_OFFSET_FILL);
  gl.polygonOffset(1.6, 3);

  const program = renderer.progs.shadow;
  gl.useProgram(program.program);
  gl.uniformMatrix4fv(program.u.uShadowMat, false, renderer.shadowMat);
  renderer.setAtmos(program, env);
  textures.bind(program, "uAtlas");
  const chunks = renderer.terrain.list;
  for (let position = 0; position < chunks.length; position++) {
    const chunk = chunks[position];
    if (chunkInFrustum(renderer.shadowPlanes, chunk, chunk.foliagePad)) drawChunk(renderer, program, chunk, chunk.o);
  }
  runExtraPasses(renderer, env, "shadow", false);
  gl.disable(gl.POLYGON_OFFSET_FILL);
}

function beginScene({ gl, canvas, mainDepthMax }: FrameState, target: WebGLFramebuffer | null): void {
  gl.depthRange(0, mainDepthMax);
  gl.bindFramebuffer(gl.FRAMEBUFFER, target);
  gl.viewport(0, 0, canvas.width, canvas.height);
  gl.depthMask(true);
  gl.clearColor(0, 0, 0, 1);
  gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT);
  gl.enable(gl.DEPTH_TEST);
  gl.depthFunc(gl.LEQUAL);
  gl.enable(gl.CULL_FACE);
  gl.cullFace(gl.BACK);
  gl.frontFace(gl.CCW);
}

/** A chunk with buildings is drawn twice: each of the two programs leaves out the other's faces. */
function drawTerrain(renderer: FrameState, env: FrameEnv, shadowOn: boolean): void {
  const { gl, drawList, terrain, progs } = renderer;
  selectOpaqueChunks(renderer, terrain.list, drawList);
  for (const faces of [drawnFaces.openLand, drawnFaces.buildings]) {
    const program = faces === drawnFaces.openLand ? progs.terrain : progs.building;
    gl.useProgram(program.program);
    bindTerrainUniforms(renderer, program, env, shadowOn);
    gl.uniform1i(program.u.uFaces, faces);
    for (let place = 0; place < drawList.count; place++) {
      const chunk = terrain.list[drawList.positionAt(place)];
      if (faces === drawnFaces.openLand || chunk.hasBuildings) drawChunk(renderer, program, chunk, chunk.o);
    }
  }
  renderer.textures.releaseNaturalAtlasSampler();
}

/** The shader discards what lies within `uNearCut`, so the coarse tiles give way to the chunks. */
function drawDistantTerrain(renderer: FrameState, env: FrameEnv): void {
  const { gl, distant, viewDist } = renderer;
  if (distant.isEmpty) return;
  const program = renderer.progs.far;
  gl.useProgram(program.program);
  gl.uniformMatrix4fv(program.u.uViewProj, false, renderer.viewProj);
  renderer.setAtmos(program, env);
  renderer.textures.bind(program, "uOverlay");
  gl.uniform1f(program.u.uOverlayOn, renderer.overlayOn);
  gl.uniform3f(program.u.uNearCut, 0, 0, 0);
  renderer.drawCalls += distant.drawFarMesh(renderer.planes);
  if (!(viewDist < unlimitedViewDist)) return;
  const centre = renderer.lodCenter ?? renderer.eye;
  gl.uniform3f(program.u.uNearCut, centre[0], centre[2], viewDist);
  renderer.drawCalls += distant.drawTiles(renderer);
}

/** Drawn after the land and at the very last depth, so that its costly shader runs only where nothing covers it. */
function drawSky(renderer: FrameState, env: FrameEnv): void {
  const { gl } = renderer;
  gl.depthMask(false);
  gl.disable(gl.CULL_FACE);
  gl.disable(gl.BLEND);
  gl.depthRange(0, 1);
  const program = renderer.progs.sky;
  gl.useProgram(program.program);
  gl.uniformMatrix4fv(program.u.uInvRotProj, false, renderer.invRotProj);
  renderer.setAtmos(program, env);
  gl.bindVertexArray(renderer.emptyVAO);
  gl.drawArrays(gl.TRIANGLES, 0, 3);
  renderer.drawCalls++;
  gl.depthMask(true);
  gl.enable(gl.CULL_FACE);
  gl.depthRange(0, renderer.mainDepthMax);
}

function drawWater(renderer: FrameState, env: FrameEnv, shadowOn: boolean): void {
  const { gl, drawList, terrain } = renderer;
  gl.enable(gl.BLEND);
  gl.blendFunc(gl.SRC_ALPHA, gl.ONE_MINUS_SRC_ALPHA);
  gl.depthMask(false);
  gl.disable(gl.CULL_FACE);
  const program = renderer.progs.water;
  gl.useProgram(program.program);
  bindWaterUniforms(renderer, program, env, shadowOn);
  selectWaterChunks(renderer, terrain.list, drawList);
  for (let place = 0; place < drawList.count; place++) {
    const chunk = terrain.list[drawList.positionAt(place)];
    drawChunk(renderer, program, chunk, chunk.w);
  }
}

function endScene({ gl }: FrameState): void {
  gl.depthMask(true);
  gl.disable(gl.BLEND);
  gl.enable(gl.CULL_FACE);
  gl.bindVertexArray(null);
  gl.depthRange(0, 1);
}

function drawChunk(renderer: FrameState, { u }: CompiledProgram, chunk: TerrainChunk, mesh: ChunkMesh | null): void {
  if (!mesh) return;
  renderer.gl.uniform3f(u.uChunk, chunk.cx * chunkSize, 0, chunk.cz * chunkSize);
  renderer.terrain.draw(mesh);
  renderer.drawCalls++;
}

function runExtraPasses(renderer: FrameState, env: FrameEnv, pass: PassName, shadowOn: boolean): void {
  for (const draw of renderer.extraPasses) draw(renderer.gl, env, pass, renderer, shadowOn);
}
