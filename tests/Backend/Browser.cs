/*
 * Drives a Chromium without a visible window through its DevTools protocol, so that tests can use
 * pages as someone with a keyboard does. Open must come first: it starts the program, learns its
 * address and connects to the page. After that the methods for keys, text and scripts end in Call,
 * which sends a numbered command and waits for its answer. They share one connection and one
 * counter, so they must be awaited one after the other. Disposing closes the browser and deletes
 * its profile.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

/// <summary>Skipped if there is no browser.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BrowserFactAttribute : FactAttribute
{
    public BrowserFactAttribute()
    {
        // A reason in Skip makes xUnit report the test as skipped instead of failed.
        if (Browser.Program == null)
            Skip = "there is no browser: apt-get install chromium";
    }
}

/// <summary>A Chromium window as wide as a phone, controlled only by keys.</summary>
internal sealed partial class Browser : IAsyncDisposable
{
    /// <summary>Only reached if something hangs, even on a busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    /// <summary>What the page shows: its answers, the open question and the focused element.</summary>
    private const string Shown =
        "[...document.querySelectorAll('output, dialog[open], :focus')].map(one => one.ariaLabel ?? one.innerText).join(' | ')";

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora-browser").FullName;
    private readonly ClientWebSocket _line = new();
    private Process? _process;
    private int _number;

    /// <summary>
    /// The first match in the order of PATH, or null if no folder has the program.
    /// </summary>
    public static string? Program =>
        (Environment.GetEnvironmentVariable("PATH") ?? "")
            .Split(Path.PathSeparator)
            .Select(static folder => Path.Combine(folder, "chromium"))
            .FirstOrDefault(File.Exists);

    public async Task Open(Uri page)
    {
        var address = new TaskCompletionSource<Uri>();
        // Port 0 lets the system choose a free one, so browsers can run side by side; the address
        // must then be read from the output. The own folder keeps their profiles apart.
        string[] arguments =
        [
            "--headless=new", "--no-sandbox", "--disable-gpu", "--disable-dev-shm-usage",
            "--remote-debugging-port=0", $"--user-data-dir={_folder}", "about:blank",
        ];
        _process =
            new Process { StartInfo = new ProcessStartInfo(Program!, arguments) { RedirectStandardError = true, RedirectStandardOutput = true } };
        _process.ErrorDataReceived += (_, line) =>
        {
            // Data is null when the output ends. TrySetResult allows for further lines with an
            // address, of which the first counts.
            if (Listening().Match(line.Data ?? "") is { Success: true, Value: var found })
                address.TrySetResult(new Uri(found));
        };
        _process.Start();
        _process.BeginErrorReadLine();
        // The output isn't used, but a redirected pipe that nobody reads can fill up and block the
        // browser.
        _process.BeginOutputReadLine();
        var server = await address.Task.WaitAsync(Patience);
        using var http = new HttpClient();
        // The announced address belongs to the browser as a whole. This list names the connection
        // of each page, and the first page is taken.
        var pages = JArray.Parse(await http.GetStringAsync(new UriBuilder(server) { Scheme = "http", Path = "json" }.Uri));
        await _line.ConnectAsync(new Uri((string)pages.First(static one => (string?)one["type"] == "page")["webSocketDebuggerUrl"]!), default);
        await Call("Emulation.setDeviceMetricsOverride", new { width = 390, height = 844, deviceScaleFactor = 1, mobile = true });
        await Call("Page.navigate", new { url = page });
    }

    /// <summary>Runs a script in the page and returns its result.</summary>
    public async Task<string> Ask(string script)
    {
        var answer = await Call("Runtime.evaluate", new { expression = script, awaitPromise = true, returnByValue = true });
        // A script that fails throws here, so a mistake in it isn't taken for an empty result. A
        // missing value gives an empty text.
        return answer["exceptionDetails"] is { } error ? throw new InvalidOperationException($"{script}: {error}") : $"{answer["result"]!["value"]}";
    }

    /// <summary>Waits until the page shows this text.</summary>
    public async Task Read(string text)
    {
        // Asks every 50 milliseconds. While the page has no body yet, the result is empty and the
        // loop goes on.
        for (var watch = Stopwatch.StartNew();
            !(await Ask("document.body?.innerText")).Contains(text, StringComparison.Ordinal); await Task.Delay(50))
            Assert.True(watch.Elapsed < Patience, $"The page doesn't show \"{text}\", but {await Ask(Shown)}");
    }

    /// <summary>Presses Tab until the element with this name has the focus. The page may show it only a second later.</summary>
    public async Task Go(string name, bool isBack = false)
    {
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < Patience;)
        {
            // Presses before it looks, so an element that already has the focus is found only
            // after a full round.
            await Press("Tab", 9, isBack ? 8 : 0);
            // The label for screen readers counts first, then that of a field, then the element's
            // own text. The beginning of a name is enough.
            if ((await Ask(
                "(one => (one.getAttribute('aria-label') ?? one.labels?.[0]?.textContent ?? one.textContent).trim())(document.activeElement)"))
                .StartsWith(name, StringComparison.Ordinal))
                return;
        }
        Assert.Fail($"No key leads to \"{name}\".");
    }

    /// <summary>Replaces the text of the field, which Tab has selected.</summary>
    public Task Write(string text) => Call("Input.insertText", new { text });

    /// <summary>Chooses an entry of a list by typing its first letters. They must be typed quickly to count together.</summary>
    public async Task Choose(string beginning)
    {
        // Looks before typing, so an entry that is already chosen needs no key. The pause lets the
        // list forget the letters typed so far; otherwise a new attempt would be added to them.
        for (var watch = Stopwatch.StartNew();
            !(await Ask("document.activeElement.selectedOptions[0].textContent")).StartsWith(beginning, StringComparison.Ordinal);
            await Task.Delay(1500))
        {
            Assert.True(watch.Elapsed < Patience, $"Nothing begins with \"{beginning}\".");
            foreach (var letter in beginning)
                await Press($"{letter}", char.ToUpperInvariant(letter), text: $"{letter}");
        }
    }

    public Task Enter() => Press("Enter", 13, text: "\r");
    public Task Erase() => Press("Delete", 46);
    public Task Leave() => Press("Tab", 9);

    public async ValueTask DisposeAsync()
    {
        // Without an open connection there is nobody to send the command to, as when Open failed
        // early.
        if (_line.State == WebSocketState.Open)
            await Call("Browser.close", new { });
        _line.Dispose();
        if (_process != null)
        {
            // The browser writes to its folder until it ends, so the folder is deleted only
            // afterwards.
            await _process.WaitForExitAsync().WaitAsync(Patience);
            _process.Dispose();
        }
        Directory.Delete(_folder, true);
    }

    private async Task Press(string key, int code, int modifiers = 0, string? text = null)
    {
        await Call("Input.dispatchKeyEvent", new { type = "keyDown", key, text = text ?? "", modifiers, windowsVirtualKeyCode = code });
        await Call("Input.dispatchKeyEvent", new { type = "keyUp", key, modifiers, windowsVirtualKeyCode = code });
    }

    private async Task<JToken> Call(string method, object parameters)
    {
        var call = new JObject { ["id"] = ++_number, ["method"] = method, ["params"] = JObject.FromObject(parameters) };
        await _line.SendAsync(Encoding.UTF8.GetBytes(call.ToString()), WebSocketMessageType.Text, true, default);
        while (true)
        {
            // A message can come in several parts of up to 65,536 bytes. They are decoded
            // together, since a letter may be split between two of them.
            var (buffer, text) = (new byte[1 << 16], new MemoryStream());
            while (true)
            {
                var part = await _line.ReceiveAsync(buffer, default).WaitAsync(Patience);
                text.Write(buffer, 0, part.Count);
                if (part.EndOfMessage)
                    break;
            }
            var answer = JObject.Parse(Encoding.UTF8.GetString(text.ToArray()));
            // The browser also sends events, which have no id; they are passed over until the
            // answer with this number comes.
            if ((int?)answer["id"] == _number)
                return answer["result"] ?? throw new InvalidOperationException($"{method}: {answer["error"]}");
        }
    }

    [GeneratedRegex(@"ws://\S+")]
    private static partial Regex Listening();
}
