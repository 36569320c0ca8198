// What the air does to whoever breathes it.
import type { AirSample } from "../../api/weather";

export interface Harm {
  /** Health lost in a game hour. */
  perHour: number;
  /** The last of the causes that apply, as a sentence. */
  cause: string;
}

type Air = Pick<AirSample, "aqi" | "o2" | "co2" | "temp">;

export function breathedAqi(aqi: number, masked: boolean, sheltered: boolean): number {
  return aqi * (masked ? 0.3 : 1) * (sheltered ? 0.5 : 1);
}

/** Null in air that does no harm. `aqi` is what reaches the lungs, after mask and walls. */
export function harmOf(air: Air, aqi: number, inTheHeat: boolean): Harm | null {
  let perHour = 0;
  let cause = "";
  if (aqi > 150) {
    perHour += ((aqi - 150) / 150) * 35 + (Math.max(0, aqi - 300) / 100) * 40;
    cause = `Air quality hit AQI ${Math.round(air.aqi)}. Fine particulates and chemicals filled your lungs.`;
  }
  if (air.o2 < 17) {
    perHour += (17 - air.o2) * 30 + (air.o2 < 14 ? 200 : 0);
    cause = `Oxygen fell to ${air.o2.toFixed(1)}%. There was not enough to breathe.`;
  }
  if (air.co2 > 8000) {
    perHour += (air.co2 - 8000) / 100;
    cause = `CO₂ reached ${Math.round(air.co2)} ppm.`;
  }
  if (air.temp > 38 && inTheHeat) {
    perHour += (air.temp - 38) * 7;
    cause = `Heatstroke at ${air.temp.toFixed(0)} °C.`;
  }
  return perHour > 0 ? { perHour, cause } : null;
}
