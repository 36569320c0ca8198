// Runs before every test file. Each test draws the same numbers in every run, so that one that fails fails again.
import { beforeEach } from "vitest";
import { makeRng } from "./rng";

// What a file makes before its first test draws, too.
seedDraws();
beforeEach(seedDraws);

function seedDraws(): void {
  Math.random = makeRng(1);
}
