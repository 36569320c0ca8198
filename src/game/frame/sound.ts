// What the frame tells the ears: where the listener stands, the farmer's own feet, and now and then a cow.
import type { SoundscapeInput } from "../../api/audio";
import { planeLength } from "../../core/geometry";
import { heardFrom } from "../../core/hearing";
import { seasons } from "../../core/time";
import { valleyPoint, worldDims } from "../../core/valley/dimensions";
import type { GameContext } from "../state";

/** The data centre, the power plant and the factory hum. */
const industry = [valleyPoint(345, 200), valleyPoint(345, 280), valleyPoint(345, 130)];

const soundscape: SoundscapeInput = {
  windSpeed: 0,
  rain: 0,
  day: 0,
  aqi: 0,
  height: 0,
  indoors: false,
  industrialDist: 0,
  underwater: false,
  mode: "",
  hour: 0,
  season: 0,
  warm: false,
  lightning: 0,
  nearWater: 0,
};

export function updateSound(game: GameContext, dt: number): void {
  game.audio.update(dt, soundscapeState(game));
  game.townSounds.update(dt);
  if (game.mode !== "farmer") return;
  soundGait(game);
  soundCows(game, dt);
}

function soundscapeState(game: GameContext): SoundscapeInput {
  const { env, mode } = game;
  const { weather, time } = game.sim;
  const { eye } = game.view;
  soundscape.windSpeed = planeLength(weather.wind.x, weather.wind.z);
  soundscape.rain = env.air.rain;
  soundscape.day = env.day;
  soundscape.aqi = env.playerAir?.aqi ?? 0;
  soundscape.height = Math.max(0, eye[1] - worldDims.GROUND);
  soundscape.indoors = mode === "farmer" && game.indoors;
  soundscape.industrialDist = Infinity;
  for (const plant of industry) {
    soundscape.industrialDist = Math.min(soundscape.industrialDist, planeLength(plant[0] - eye[0], plant[1] - eye[2]));
  }
  soundscape.underwater = mode === "farmer" && game.player.headInWater;
  soundscape.mode = mode === "godexit" ? "god" : mode;
  soundscape.hour = time.totalHours % 24;
  soundscape.season = time.season;
  soundscape.warm = weather.temp > 12 && time.season !== seasons.winter;
  soundscape.lightning = weather.lightning;
  soundscape.nearWater = game.ambience.nearWater;
  return soundscape;
}

function soundGait({ player, lastGait, audio, underfoot }: GameContext): void {
  if (player.skating) {
    const speed = planeLength(player.vel[0], player.vel[2]);
    if (speed > 1.5 && footFell(lastGait.skatePh, player.skatePh)) audio.play("skate", { vol: Math.min(1, speed / 7) });
  } else if (player.onGround && footFell(lastGait.walkPhase, player.walkPhase)) {
    underfoot.step();
  }
  if (player.onGround && !lastGait.onGround && lastGait.fallSpeed > 4) underfoot.land(lastGait.fallSpeed);
  if (player.inWater && !lastGait.inWater) audio.play("splash");

  lastGait.walkPhase = player.walkPhase;
  lastGait.skatePh = player.skatePh;
  lastGait.fallSpeed = -player.vel[1];
  lastGait.onGround = player.onGround;
  lastGait.inWater = player.inWater;
}

function footFell(phaseBefore: number, phase: number): boolean {
  return Math.floor(phase / Math.PI) > Math.floor(phaseBefore / Math.PI);
}

function soundCows({ audio, farm: { cows }, player }: GameContext, dt: number): void {
  audio.mooTimer -= dt;
  if (audio.mooTimer > 0 || cows.length === 0) return;
  audio.mooTimer = 12 + 25 * Math.random();
  const cow = cows[Math.floor(Math.random() * cows.length)];
  const heard = heardFrom(player, cow.x, cow.z);
  if (heard.dist < 60) audio.play("moo", heard);
}
