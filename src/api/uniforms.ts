// Every uniform that a shader declares. WebGL ignores a name that it does not know, so the compiler must not.

// biome-ignore format: list
export type UniformName =
  | "uAmbGround" | "uAmbSky" | "uAtlas" | "uBloom" | "uCamPos" | "uCamPos2" | "uCamRight" | "uCamUp" | "uCarpet"
  | "uChunk" | "uCloudCover" | "uCloudMap" | "uCloudShadows" | "uColor" | "uDrift" | "uExposure" | "uFaces" | "uFarmTiles"
  | "uFlash" | "uFogDensity" | "uForest" | "uFxDetail" | "uGlow" | "uGrade" | "uGrassDry" | "uGrassTint" | "uGround"
  | "uGroundTiles" | "uGustOff" | "uHaze" | "uHazeColor" | "uHighlight" | "uInStyle" | "uInvRotProj" | "uLeafSeason"
  | "uLeafTint" | "uLight" | "uLightColor" | "uLightDir" | "uLightK" | "uLightMask" | "uLightO" | "uLightS"
  | "uLineViewport" | "uMeteorA" | "uMeteorB" | "uModelAtlas" | "uMoonDir" | "uMoonFx" | "uNaturalAtlas" | "uNearCut"
  | "uNight" | "uNightGlow" | "uOpacity" | "uOvercast" | "uOverlay" | "uOverlayOn" | "uPost" | "uPush" | "uRainNow"
  | "uRink" | "uRipple" | "uRippleN" | "uRoadTiles" | "uScene" | "uSeasonTiles" | "uShadow" | "uShadowMat"
  | "uShadowOn" | "uSkyDetail" | "uSkyFx" | "uSkyGlow" | "uSkyRot" | "uSnow" | "uSnowDepth" | "uSnowTiles"
  | "uSoilMap" | "uSpotD" | "uSpotN" | "uSpotP" | "uStreak" | "uSunColor" | "uSunDir" | "uSurface" | "uSwayK"
  | "uSwayT" | "uSwell" | "uTex" | "uTexel" | "uThresh" | "uTileInfo" | "uTime" | "uViewProj" | "uWake" | "uWakeN"
  | "uWaterFx" | "uWaterTint" | "uWaveAmp" | "uWet" | "uWind" | "uWindFx" | "uWinter"
  | "uMVP" | "uModel" | "uSil";
