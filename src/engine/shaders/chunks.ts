// Every chunk of GLSL that a shader can `#include`, by its file's name. A new chunk gets a line here.

import chunkCodesGlsl from "./chunk/chunk-codes.glsl";
import chunkDecodeGlsl from "./chunk/chunk-decode.glsl";
import chunkVaryingsGlsl from "./chunk/chunk-varyings.glsl";
import atmosphereGlsl from "./common/atmosphere.glsl";
import cellHashGlsl from "./common/cell-hash.glsl";
import cloudsGlsl from "./common/clouds.glsl";
import lawnGlsl from "./common/lawn.glsl";
import lightingGlsl from "./common/lighting.glsl";
import localLightGlsl from "./common/local-light.glsl";
import mathGlsl from "./common/math.glsl";
import naturalNoiseGlsl from "./common/natural-noise.glsl";
import noiseGlsl from "./common/noise.glsl";
import rainRingsGlsl from "./common/rain-rings.glsl";
import shadowMapGlsl from "./common/shadow-map.glsl";
import skyColourGlsl from "./common/sky-colour.glsl";
import snowGlsl from "./common/snow.glsl";
import toneGlsl from "./common/tone.glsl";
import windGlsl from "./common/wind.glsl";
import worldMapsGlsl from "./common/world-maps.glsl";
import particleVaryingsGlsl from "./effects/particle-varyings.glsl";
import entityVaryingsGlsl from "./entity/entity-varyings.glsl";
import partMotionGlsl from "./entity/part-motion.glsl";
import { flowerTable, leafSprayMacros, patternCodes, speciesTable, tileConstants, worldConstants } from "./generated";
import interiorCeilingsGlsl from "./interior/interior-ceilings.glsl";
import interiorFloorsGlsl from "./interior/interior-floors.glsl";
import interiorKitGlsl from "./interior/interior-kit.glsl";
import interiorWallsGlsl from "./interior/interior-walls.glsl";
import wallPatternsGlsl from "./interior/wall-patterns.glsl";
import windowFramesGlsl from "./interior/window-frames.glsl";
import flowerColourGlsl from "./plants/flower-colour.glsl";
import flowerVertexGlsl from "./plants/flower-vertex.glsl";
import grassBladeGlsl from "./plants/grass-blade.glsl";
import groundPlantsGlsl from "./plants/ground-plants.glsl";
import leafCardGlsl from "./plants/leaf-card.glsl";
import leafPhaseGlsl from "./plants/leaf-phase.glsl";
import pineBoughGlsl from "./plants/pine-bough.glsl";
import seasonUniformsGlsl from "./plants/season-uniforms.glsl";
import seasonsGlsl from "./plants/seasons.glsl";
import treeFoliageGlsl from "./plants/tree-foliage.glsl";
import postHeadGlsl from "./post/post-head.glsl";
import nightSkyGlsl from "./sky/night-sky.glsl";
import starsGlsl from "./sky/stars.glsl";
import blockTilesGlsl from "./terrain/block-tiles.glsl";
import buildingAlbedoGlsl from "./terrain/building-albedo.glsl";
import naturalGroundGlsl from "./terrain/natural-ground.glsl";
import terrainAlbedoGlsl from "./terrain/terrain-albedo.glsl";
import terrainFragmentGlsl from "./terrain/terrain-fragment.glsl";
import terrainLightGlsl from "./terrain/terrain-light.glsl";
import terrainSnowGlsl from "./terrain/terrain-snow.glsl";
import terrainStageGlsl from "./terrain/terrain-stage.glsl";
import carpetBladeGlsl from "./underfoot/carpet-blade.glsl";
import carpetVaryingsGlsl from "./underfoot/carpet-varyings.glsl";
import printVaryingsGlsl from "./underfoot/print-varyings.glsl";
import glassGlsl from "./water/glass.glsl";
import lakeRipplesGlsl from "./water/lake-ripples.glsl";
import shoreFoamGlsl from "./water/shore-foam.glsl";
import swellGlsl from "./water/swell.glsl";
import waterWindGlsl from "./water/water-wind.glsl";

/**
 * `buildShader` looks names up here by default and throws on one that is absent. The order of
 * entries has no effect on a shader, since a chunk lands where it is first included; but a
 * repeated key would silently replace the earlier text, so file names must differ even across
 * folders. The table-written chunks are computed once, when this module loads, and later changes
 * to their tables do not reach them. Two of them lean on names they do not declare: `flower-table`
 * needs the `INFO_` region constants ahead of it, and the macros of `leaf-spray-table` need
 * `layLeaf` declared before they are used.
 */
export const shaderChunks: ReadonlyMap<string, string> = new Map([
  // Written from the tables that the CPU reads too
  ["world-constants", worldConstants()],
  ["tile-constants", tileConstants()],
  ["pattern-codes", patternCodes()],
  ["species-table", speciesTable()],
  ["flower-table", flowerTable()],
  ["leaf-spray-table", leafSprayMacros()],

  // For any program: noise, light, sky, wind, snow, and the maps over the valley
  ["atmosphere", atmosphereGlsl],
  ["cell-hash", cellHashGlsl],
  ["clouds", cloudsGlsl],
  ["lawn", lawnGlsl],
  ["lighting", lightingGlsl],
  ["local-light", localLightGlsl],
  ["math", mathGlsl],
  ["natural-noise", naturalNoiseGlsl],
  ["noise", noiseGlsl],
  ["rain-rings", rainRingsGlsl],
  ["shadow-map", shadowMapGlsl],
  ["sky-colour", skyColourGlsl],
  ["snow", snowGlsl],
  ["tone", toneGlsl],
  ["wind", windGlsl],
  ["world-maps", worldMapsGlsl],

  // The packed vertex of chunk meshes
  ["chunk-codes", chunkCodesGlsl],
  ["chunk-decode", chunkDecodeGlsl],
  ["chunk-varyings", chunkVaryingsGlsl],

  // Plants and trees
  ["flower-colour", flowerColourGlsl],
  ["flower-vertex", flowerVertexGlsl],
  ["grass-blade", grassBladeGlsl],
  ["ground-plants", groundPlantsGlsl],
  ["leaf-card", leafCardGlsl],
  ["leaf-phase", leafPhaseGlsl],
  ["pine-bough", pineBoughGlsl],
  ["season-uniforms", seasonUniformsGlsl],
  ["seasons", seasonsGlsl],
  ["tree-foliage", treeFoliageGlsl],

  // The steps of the terrain shader
  ["block-tiles", blockTilesGlsl],
  ["building-albedo", buildingAlbedoGlsl],
  ["natural-ground", naturalGroundGlsl],
  ["terrain-albedo", terrainAlbedoGlsl],
  ["terrain-fragment", terrainFragmentGlsl],
  ["terrain-light", terrainLightGlsl],
  ["terrain-snow", terrainSnowGlsl],
  ["terrain-stage", terrainStageGlsl],

  // Rooms and windows
  ["interior-ceilings", interiorCeilingsGlsl],
  ["interior-floors", interiorFloorsGlsl],
  ["interior-kit", interiorKitGlsl],
  ["interior-walls", interiorWallsGlsl],
  ["wall-patterns", wallPatternsGlsl],
  ["window-frames", windowFramesGlsl],

  // Water and glass
  ["glass", glassGlsl],
  ["lake-ripples", lakeRipplesGlsl],
  ["shore-foam", shoreFoamGlsl],
  ["swell", swellGlsl],
  ["water-wind", waterWindGlsl],

  // The night sky
  ["night-sky", nightSkyGlsl],
  ["stars", starsGlsl],

  // Models
  ["entity-varyings", entityVaryingsGlsl],
  ["part-motion", partMotionGlsl],

  // Particles
  ["particle-varyings", particleVaryingsGlsl],

  // The grass carpet and the boot prints
  ["carpet-blade", carpetBladeGlsl],
  ["carpet-varyings", carpetVaryingsGlsl],
  ["print-varyings", printVaryingsGlsl],

  // The glow pass
  ["post-head", postHeadGlsl],
]);
