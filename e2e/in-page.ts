// The parts of the journey that run in the page, because they must answer frame by frame. Each is sent there as text,
// so none may use anything from outside itself. They count frames, never real time, and try again where luck decides.

/** A capture comes and goes in its own time, and its loss pauses the game; without one, play goes on all the same. */
export function refuseMouseCapture(): void {
  Element.prototype.requestPointerLock = () => Promise.reject(new Error("The mouse is not to be captured."));
}

/** Waits, for some game hours at most, until a citizen and a car nearby have each been seen to move. */
export function watchTheStreet(): { walker: boolean; car: boolean } {
  const game = window.__game;
  const seen = { walker: false, car: false };
  const [x, , z] = game.player.pos;
  for (let second = 0; second < 180 && !(seen.walker && seen.car); second++) {
    const people = game.peopleDrawn.filter(({ id, dog }) => id !== undefined && !dog).map((person) => ({ ...person }));
    const cars = [...game.street.veh].map(([id, { s }]) => ({ id, s }));
    game.skipFrames(10, 0.1);
    seen.walker ||= people.some((was) => {
      const now = game.peopleDrawn.find(({ id, dog }) => id === was.id && !dog);
      return now && Math.hypot(now.x - x, now.z - z) < 40 && Math.hypot(now.x - was.x, now.z - was.z) > 0.5;
    });
    seen.car ||= cars.some(({ id, s }) => (game.street.veh.get(id)?.s ?? s) > s + 1);
  }
  return seen;
}

/** Presses Space whenever the panel shows its marker in the gold, until the panel goes. */
export function cookToTheEnd(): void {
  const box = (selector: string) => document.querySelector(selector)?.getBoundingClientRect();
  for (let frame = 0; frame < 2000 && window.__game.hud.modal?.dataset.kind === "cooking"; frame++) {
    window.__game.skipFrames(1, 0.05);
    const [marker, gold] = [box(".ck-marker"), box(".ck-gold")];
    if (!marker || !gold || marker.left < gold.left || marker.right > gold.right) continue;
    for (const type of ["keydown", "keyup"]) {
      document.activeElement?.dispatchEvent(new KeyboardEvent(type, { code: "Space", key: " ", bubbles: true }));
    }
  }
}

/** Casts, strikes and reels in spurts, as often as it takes. True once a fish's card is up. */
export function fishUntilCaught(): boolean {
  const { fishing, canvas, skipFrames } = window.__game;
  const button = (type: string) => canvas.dispatchEvent(new MouseEvent(type, { button: 0, bubbles: true }));
  const hold = (frames: number) => {
    button("mousedown");
    skipFrames(frames, 0.1);
    button("mouseup");
  };
  for (let move = 0; move < 20_000 && !fishing.card; move++) {
    if (fishing.state === "idle") {
      fishing.giveBait("worm", 1);
      hold(10);
    } else if (fishing.state === "bite" || fishing.state === "fight") {
      hold(4);
    }
    skipFrames(1, 0.1);
  }
  return fishing.card !== null;
}

/** Listens to the effects from now on. They go round in an endless echo, so the shortest waits for a slow page. */
export function listenToEffects(): { loudest(): number } {
  const { ctx, sfx } = window.__game.audio;
  if (!ctx || !sfx) throw new Error("Sound has not started.");
  const echo = new DelayNode(ctx, { delayTime: 0.25 });
  const ear = new AnalyserNode(ctx, { fftSize: 32768 });
  sfx.connect(echo).connect(new GainNode(ctx)).connect(echo).connect(ear);
  const samples = new Float32Array(ear.fftSize);
  return {
    loudest() {
      ear.getFloatTimeDomainData(samples);
      return samples.reduce((most, sample) => Math.max(most, sample), 0);
    },
  };
}

/** Draws a finished picture, and again with every triangle's corners moved on by one, and counts the pixels that differ. */
export function rotateAllTriangles(): { differing: number; triangles: number } {
  const { renderer, env, view, shot } = window.__game;
  const { gl, canvas } = renderer;
  const picture = () => {
    const pixels = new Uint8Array(4 * canvas.width * canvas.height);
    gl.readPixels(0, 0, canvas.width, canvas.height, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return pixels;
  };
  shot();
  const usual = picture();

  let triangles = 0;
  const drawElements = gl.drawElements.bind(gl);
  const drawElementsInstanced = gl.drawElementsInstanced.bind(gl);
  const rotated = gl.createBuffer();
  const useRotated = (corners: Uint32Array) => {
    for (let first = 0; first < corners.length; first += 3) {
      const corner = corners[first];
      corners.copyWithin(first, first + 1, first + 3);
      corners[first + 2] = corner;
    }
    triangles += corners.length / 3;
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, rotated);
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, corners, gl.STREAM_DRAW);
  };
  gl.drawElements = (mode, count, type, offset) => {
    const own = gl.getParameter(gl.ELEMENT_ARRAY_BUFFER_BINDING);
    const indices = type === gl.UNSIGNED_SHORT ? new Uint16Array(count) : new Uint32Array(count);
    gl.getBufferSubData(gl.ELEMENT_ARRAY_BUFFER, offset, indices);
    useRotated(Uint32Array.from(indices));
    drawElements(mode, count, gl.UNSIGNED_INT, 0);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, own);
  };
  const drawArraysInstanced = gl.drawArraysInstanced.bind(gl);
  gl.drawArraysInstanced = (mode, first, count, instances) => {
    if (mode !== gl.TRIANGLES) return drawArraysInstanced(mode, first, count, instances);
    useRotated(Uint32Array.from({ length: count }, (_, corner) => first + corner));
    drawElementsInstanced(mode, count, gl.UNSIGNED_INT, 0, instances);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, null);
  };
  renderer.render(env, view.focus);
  const turned = picture();
  Object.assign(gl, { drawElements, drawArraysInstanced });

  let differing = 0;
  for (let at = 0; at < usual.length; at += 4) {
    if ([0, 1, 2].some((channel) => Math.abs(usual[at + channel] - turned[at + channel]) > 12)) differing++;
  }
  return { differing, triangles };
}

/** Fills the overlay with long texts, and names what then covers the notice or leaves the screen at each interface size. */
export async function crowdTheOverlay(): Promise<string[]> {
  const { hud, settings } = window.__game;
  const box = (selector: string) => document.querySelector(selector)?.getBoundingClientRect() ?? new DOMRect();
  const faults: string[] = [];
  const notices = hud.notices.serialize();
  hud.restoreNotices({ pages: [{ headline: "Breaking", body: "The council votes tonight. ".repeat(40) }] });
  hud.setQuest({ action: "Plant a carrot in each bed. ".repeat(12) });
  hud.setTip("The wind is at your back, and they'll smell you. ".repeat(4));
  hud.message("The baby turtles are running for the sea. Lights off, stay off the sand.");
  hud.setBuildingCard('<div class="bc-p">A teller at the bank, out of work</div>'.repeat(18));
  for (const size of [0.8, 1, 1.2, 1.4]) {
    hud.applyScale(size);
    // One frame to measure the cards, and one more for those that stand below another.
    for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame);
    const notice = box(".notice-card");
    for (const text of ["#h-tip", "#h-msg", ".fk-hud", "#h-bcard"]) {
      const { left, top, right, bottom, height } = box(text);
      if (left < 0 || bottom > innerHeight) faults.push(`${text} leaves the screen at ${size}`);
      if (height > 0 && right > notice.left && bottom > notice.top && top < notice.bottom)
        faults.push(`${text} covers the notice at ${size}`);
    }
  }
  hud.applyScale(settings.uiScale);
  hud.restoreNotices(notices);
  return faults;
}
