// A proxy between the game and its backend that causes trouble. Started by the script .ci/starts.
const { spawn } = require("child_process"), http = require("http"), net = require("net"), fs = require("fs"), os = require("os"), path = require("path");
const [times, seed] = process.argv.slice(2, 4).map(Number), only = process.argv[4];
const program = "src/Desktop/bin/Play/net10.0", data = fs.mkdtempSync(path.join(os.tmpdir(), "starts"));
const troubleSeconds = 12, patienceSeconds = 90;

let state = seed;
/**
 * The same seed repeats the sequence: seed 1 first gives 48282 / 2147483647, about 0.00002. The
 * proxy draws from this state too, so the game's requests shift later picks.
 */
const random = () => (state = (state * 48271 + 11) % 2147483647) / 2147483647;
const pick = list => list[Math.floor(random() * list.length)];
const wait = seconds => new Promise(done => setTimeout(done, seconds * 1000));
const say = text => console.log(`nelvora: ${text}`);

const nonsense = [
  () => "", () => "null", () => "[]", () => "{}", () => "<html>Welcome to our network</html>", () => "{\"userId\":", text => text.slice(0, text.length / 2),
  text => text.replace(/[0-9]+/g, "\"many\""), text => text.replace(/:\{/g, ":[").replace(/\}/g, "]"),
];
/**
 * The proxy reads these fields, and a missing one leaves that part of the traffic alone. The
 * functions run anew for each request, so "comes and goes" breaks about half of them.
 */
const troubles = {
  none: {},
  stopped: { stops: true },
  slow: { delay: () => 1 + 2 * random() },
  "much too slow": { delay: () => 20 },
  refusing: { status: 503 },
  nonsense: { change: text => random() < 0.6 ? pick(nonsense)(text) : text },
  "only nonsense": { change: text => pick(nonsense)(text) },
  "comes and goes": { drops: () => random() < 0.5 },
  "no live line": { live: false },
};
let trouble = troubles.none, backend;

const proxy = http.createServer(async (question, answer) => {
  // Keeps the trouble that held when the request began, since the main loop may replace it during
  // the waits below: a delay of 20 seconds outlasts the healing after 12.
  const now = trouble, parts = [];
  for await (const part of question) parts.push(part);
  if (now.drops?.()) return question.destroy();
  if (now.delay) await wait(now.delay());
  if (now.status) return answer.writeHead(now.status).end();
  const ahead = http.request({ port: backend.port, method: question.method, path: question.url, headers: question.headers }, async reply => {
    const texts = [];
    for await (const part of reply) texts.push(part);
    const body = now.change ? Buffer.from(now.change(Buffer.concat(texts).toString())) : Buffer.concat(texts);
    // The body is sent whole and may have changed, so its old length or chunked encoding no longer
    // applies.
    const { "content-length": _, "transfer-encoding": __, ...headers } = reply.headers;
    answer.writeHead(reply.statusCode, { ...headers, "Content-Length": body.length }).end(body);
  });
  ahead.on("error", () => question.destroy());
  ahead.end(Buffer.concat(parts));
});
proxy.on("upgrade", (question, socket, head) => {
  if (trouble.live === false || trouble.status || trouble.drops?.()) return socket.destroy();
  const line = net.connect(backend.port, "127.0.0.1", () => {
    // rawHeaders alternates names and values, so odd indexes end a line: ["Host", "a"] becomes
    // "Host: a". The last line break closes the headers.
    line.write(`GET ${question.url} HTTP/1.1\r\n${question.rawHeaders.reduce((text, part, i) => text + part + (i % 2 ? "\r\n" : ": "), "")}\r\n`);
    // Bytes that came along with the upgrade request must go out before the pipe adds later ones.
    line.write(head);
    line.pipe(socket).pipe(line);
  });
  for (const end of [line, socket]) end.on("error", () => { line.destroy(); socket.destroy(); });
});

/**
 * Port 0 takes a free one. After a stop, the same number is passed again, so the game's address
 * stays valid.
 */
const listen = port => new Promise(done => proxy.listen(port, "127.0.0.1", () => done(proxy.address().port)));
const stop = () => new Promise(done => { proxy.close(done); proxy.closeAllConnections(); });

async function start(url, folder) {
  const began = Date.now();
  const game = spawn("dotnet", [`${program}/nelvora.dll`, "--backend", url, "--data", folder, "--autoplay", "99", "--no-window"]);
  const told = [];
  let arrival, retries = 0, text = "";
  const arrived = new Promise(done => {
    const read = part => {
      // A chunk can end inside a line, so the unfinished rest waits in text: "tries ag" counts
      // only once "ain" and a line break have come.
      const lines = (text += part).split("\n");
      text = lines.pop();
      for (const line of lines) {
        if (line && !/^ +at |^ *--- /.test(line)) told.push(line.slice(0, 300));
        if (line === "tries again") retries++;
        if (/^(level .* begins|the lobby is open)/.test(line)) { arrival ??= (Date.now() - began) / 1000; done(); }
      }
    };
    game.stdout.on("data", read);
    game.stderr.on("data", read);
    // A game that ends by itself also stops the waiting, but if it hasn't arrived before, it
    // counts as stuck.
    game.on("exit", done);
  });
  // A game that has already ended raises no second "exit", so end() then settles by the exit code.
  return { arrived: () => Promise.race([arrived, wait(patienceSeconds)]), result: () => ({ arrival, retries, last: told.slice(-12).join("\n  ") }), end: () => new Promise(done => { game.on("exit", done); game.kill("SIGKILL"); if (game.exitCode !== null) done(); }) };
}

(async () => {
  say(`${times} starts, seed ${seed}`);
  const server = spawn("dotnet", [`${program}/Nelvora.Backend.dll`, "--port", "0", "--data", `${data}/backend`]);
  backend = { port: await new Promise(done => server.stdout.on("data", text => { const found = /:(\d+)\//.exec(text); if (found) done(Number(found[1])); })) };
  const port = await listen(0), url = `http://127.0.0.1:${port}`;
  let stuck = 0;
  // Starts 1 to 10 share the folder player0, 11 to 20 player1. Starts 2, 12, 22 and so on have no
  // trouble, even if the arguments name one.
  for (let i = 1; i <= times; i++) {
    // Every tenth player is new, and has no saved data.
    const folder = `${data}/player${Math.floor((i - 1) / 10)}`, name = i % 10 === 2 ? "none" : only || pick(Object.keys(troubles));
    trouble = troubles[name];
    if (trouble.stops) await stop();
    const game = await start(url, folder);
    const healed = wait(troubleSeconds).then(async () => { if (trouble.stops) await listen(port); trouble = troubles.none; });
    await game.arrived();
    const { arrival, retries, last } = game.result();
    await game.end();
    // Even after an early arrival the timer must run out, or it would clear the next start's
    // trouble.
    await healed;
    stuck += arrival ? 0 : 1;
    say(`${i}: ${name}; ${arrival ? `there after ${arrival.toFixed(1)} s` : `STUCK: ${last}`}${retries ? `, ${retries} times "Try again"` : ""}`);
  }
  server.kill();
  fs.rmSync(data, { recursive: true, force: true });
  say(stuck ? `${stuck} starts led nowhere` : "all arrived");
  process.exit(stuck ? 1 : 0);
})();
