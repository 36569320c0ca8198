// The overlay's zones. The widgets find theirs by id; hud.css places them.

const foodHelp = "You eat food from your bag automatically at 25% Food. Low Food slows stamina recovery.";

/**
 * The ids are a contract with the code that looks them up: `Hotbar`, for one, appends its slots to
 * `h-hot` and writes its line into `h-item`, so the markup must be in the page before it is
 * constructed. Zones marked `hidden` stay out of sight until code reveals them. `h-msg` has the
 * status role so that screen readers announce its changes, whereas the compass is kept from them.
 * `foodHelp` goes unescaped into a double-quoted attribute, so it must contain no double quotes,
 * and it must be declared above this constant, which reads it as the module loads.
 */
export const hudMarkup = `
  <div class="hud-column left">
    <div class="card time-card" id="h-time">
      <div class="time-head">
        <div id="h-clock"></div>
        <div class="num"><div id="h-date"></div><div id="h-season" class="desc"></div></div>
      </div>
      <div id="h-wx"></div>
      <div id="h-fc" class="desc"></div>
    </div>
    <section class="card" id="h-quest" aria-label="Current quest" hidden></section>
    <div class="card" id="h-bcard" hidden></div>
  </div>

  <div class="hud-column right" id="h-right">
    <div class="card money-card" id="h-wallet">
      <div class="spread"><span class="eyebrow">Money</span><span id="h-money"></span></div>
      <div id="h-debt" class="num down"></div>
      <div id="h-aq" class="spread"></div>
      <div class="aqi-bar"><i id="h-aqimark"></i></div>
      <div id="h-air"></div>
      <div id="h-mask" class="desc"></div>
    </div>
    <div id="h-rslot"></div>
    <div id="h-toasts"></div>
  </div>

  <div id="h-compass" aria-hidden="true" hidden></div>
  <div id="h-cross" hidden></div>
  <div id="h-brk" class="prog"><i></i></div>
  <div id="h-tip" class="caption" hidden></div>
  <div id="h-msg" class="caption" role="status"></div>
  <div id="h-hint" class="card corner" hidden></div>
  <div id="h-keytag" class="card corner" hidden></div>
  <div id="h-bag" class="card corner" hidden></div>

  <div id="h-bottom" hidden>
    <div id="h-item" class="caption"></div>
    <div class="card belt">
      <div class="vitals">
        <div><div id="h-hpl">Health</div><div class="meter"><i id="h-hp"></i></div></div>
        <div id="h-foodv" title="${foodHelp}">
          <div id="h-foodl">Food · 60%</div>
          <div class="meter">
            <i id="h-food" role="progressbar" aria-label="Food" aria-valuemin="0" aria-valuemax="100"></i>
          </div>
        </div>
        <div id="h-wmw" hidden><div id="h-wml">Warmth</div><div class="meter"><i id="h-wm"></i></div></div>
        <div><div id="h-stl"></div><div class="meter"><i id="h-st"></i></div></div>
      </div>
      <div id="h-hot"></div>
    </div>
  </div>`;
