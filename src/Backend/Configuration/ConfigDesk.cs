using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Content;
using Nelvora.Backend.Http;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Configuration;

/// <summary>The players' configuration: the values that ship with the game, with those that were changed on the status page.</summary>
internal sealed class ConfigDesk(BackendOptions options, Database database, ContentShelf shelf, SocketLines lines, TimeProvider clock)
{
    public const string Profile = "local";
    private const string Changes = "configuration", LastChange = "configuration_changed", Defaults = "gameplayDefaults.";
    private const int MostFound = 40;

    /// <summary>
    /// Can't be changed from the status page: where it is "off", the backend keeps no game states, and a player who loses the device loses the game.
    /// </summary>
    private const string MigrationMode = Defaults + "state_migration_mode";

    /// <summary>Files that devices request separately. The paths of their values begin with the file's name.</summary>
    private const string Client = "client", Weekly = "weekly";

    /// <summary>
    /// With 0 there, the hole or a platform would stand still, the camera would lie in the board, or a booster would be lost at once.
    /// </summary>
    private static readonly string[] AboveZero = [".speed", ".zoom", ".speedMultiplier", ".metadata.duration"];

    /// <summary>What devices get before anybody logs in, such as the country and the versions of the terms.</summary>
    public JObject BeforeLogin => Apart(Client);

    /// <summary>The weekly events, by kind.</summary>
    public JObject EachWeek => Apart(Weekly);

    /// <summary>Finds values that can be changed, each with the one that ships with the game. Values whose button texts match come first.</summary>
    public JObject Search(string text)
    {
        var (words, changes) = (text.Split(' ', StringSplitOptions.RemoveEmptyEntries), ReadChanges());
        // Only the numbers of weekly events can be changed, since a wrong word would end the event for all players.
        var found = ValuesOf(Read(Client), Client)
            .Concat(ValuesOf(Read(Weekly), Weekly).Where(static value => IsNumber(value.Value)))
            .Concat(ValuesOf(Shipped()))
            .Where(static value => value.Path != MigrationMode)
            .Select(static value =>
                (value.Path, value.Value, Words: ButtonWords.Of(value.Path), Searched: ButtonWords.Searched(ButtonWords.Of(value.Path))))
            .Where(
                value => words.Length > 0 && words.All(word => $"{value.Searched} {value.Path}".Contains(word, StringComparison.OrdinalIgnoreCase)))
            .OrderByDescending(value => words.Count(word => value.Searched.Contains(word, StringComparison.OrdinalIgnoreCase)))
            .ThenByDescending(static value => ButtonWords.AreOfLevels(value.Path))
            .ThenBy(static value => ButtonWords.PlaceOf(value.Path))
            .ToList();
        return new JObject
        {
            ["count"] = found.Count,
            ["values"] = new JArray(found.Take(MostFound).Select(value =>
                new JObject
                {
                    ["path"] = value.Path,
                    ["words"] = value.Words,
                    ["value"] = changes[value.Path] ?? value.Value,
                    ["shipped"] = value.Value,
                })),
        };
    }

    /// <summary>Values in this document replace those that ship with the devices.</summary>
    public string Document
    {
        get
        {
            var config = Config();
            shelf.FillIn(config);
            var controls = config.Properties().Select(static section => new JProperty(section.Name, new JObject { ["source"] = "admin" }));
            return new JObject { ["sectionsControl"] = new JObject(controls), ["gameConfig"] = config }.ToString(Formatting.None);
        }
    }

    /// <summary>Single values of the game, such as a booster's price. All of them are stored as text.</summary>
    public JObject GameplayDefaults => Config()["gameplayDefaults"] as JObject ?? [];

    /// <summary>Devices keep a configuration as long as its version stays.</summary>
    public string Version => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Document)).AsSpan(..8));

    /// <summary>The time of the last change of a value here, in milliseconds. 1 before the first change.</summary>
    public long ChangedAt => long.Parse(database.Text($"select value from settings where name = {LastChange}") ?? "1", CultureInfo.InvariantCulture);

    public void Change(string path, JToken? value)
    {
        var apart = Array.Find([Client, Weekly], file => path.StartsWith($"{file}.", StringComparison.Ordinal));
        if ((apart != null ? Find(Read(apart), path[(apart.Length + 1)..]) : Find(Shipped(), path)) is not { } shipped
            || path == MigrationMode || (apart == Weekly && !IsNumber(shipped)))
            throw Refusal.Malformed($"Nothing is called \"{path}\".");
        if (value is not JValue fresh || !IsSameKind(shipped, fresh) || fresh.Value is string { Length: > Answers.LongestText })
            throw Refusal.Malformed($"\"{path}\" must be like {shipped.ToString(Formatting.None)}.");
        // Devices read these files as they are, and a fraction would end their start.
        if (apart != null && shipped.Type == JTokenType.Integer && fresh.Type != JTokenType.Integer)
            throw Refusal.Malformed($"\"{path}\" must be a whole number.");
        if (NumberIn(shipped, path) is { } known && !(NumberIn(fresh, path) is { } number && IsInRange(number, known)))
            throw Refusal.Malformed($"\"{path}\" must be a number {(known < 0 ? "" : "from 0 ")}up to {int.MaxValue}.");
        if (fresh.Value is string text && !shelf.CanFillIn(text))
            throw Refusal.Malformed($"There is no picture or bundle \"{text}\".");
        if (IsNumber(fresh) && (double)fresh == 0 && Array.Exists(AboveZero, end => path.EndsWith(end, StringComparison.OrdinalIgnoreCase)))
            throw Refusal.Malformed($"\"{path}\" must be above 0: levels can't be played without it.");
        var now = database.Together(() =>
        {
            var changes = ReadChanges();
            if (JToken.DeepEquals(fresh, shipped))
                changes.Remove(path);
            else
                changes[path] = fresh;
            Keep(Changes, changes.ToString(Formatting.None));
            var time = Math.Max(clock.GetUtcNow().ToUnixTimeMilliseconds(), ChangedAt + 1);
            if (apart == null)
                Keep(LastChange, time.ToString(CultureInfo.InvariantCulture));
            return time;
        });
        if (apart != null)
            return;
        foreach (var line in lines.Open)
            line.Send(new Frame("config-updated", new JObject { ["ProfileName"] = Profile, ["ProfileVersion"] = now }));
    }

    private void Keep(string name, string value) =>
        database.Run($"insert into settings values ({name}, {value}) on conflict do update set value = excluded.value");

    private static IEnumerable<(string Path, JValue Value)> ValuesOf(JObject config, string? file = null) =>
        config.Descendants().OfType<JValue>().Where(IsPlain).Select(value => (file == null ? value.Path : $"{file}.{value.Path}", value));

    private JObject Apart(string file)
    {
        var config = Read(file);
        foreach (var (path, value) in ReadChanges())
            if (path.StartsWith($"{file}.", StringComparison.Ordinal))
                Find(config, path[(file.Length + 1)..])?.Replace(value!);
        return config;
    }

    private JObject Config()
    {
        var config = Shipped();
        foreach (var (path, value) in ReadChanges())
            Find(config, path)?.Replace(value!);
        return config;
    }

    private JObject Shipped()
    {
        var config = Read("game");
        config.Merge(Read("toggles"));
        var sections = Path.Combine(options.ContentFolder, "configuration", "sections");
        foreach (var file in (Directory.Exists(sections) ? Directory.GetFiles(sections, "*.json") : []).Order(StringComparer.Ordinal))
            config.Merge(Json.Parse(File.ReadAllText(file)));
        return config;
    }

    private JObject Read(string name) =>
        Path.Combine(options.ContentFolder, "configuration", $"{name}.json") is var file && File.Exists(file)
            ? Json.Parse(File.ReadAllText(file)) : [];

    private JObject ReadChanges()
    {
        var changes = Json.Parse(database.Text($"select value from settings where name = {Changes}") ?? "{}");
        changes.Remove(MigrationMode);
        return changes;
    }

    private static JValue? Find(JObject config, string path) => config.Descendants().OfType<JValue>().FirstOrDefault(value => value.Path == path);

    private static bool IsPlain(JValue value) => value.Type is JTokenType.Boolean or JTokenType.Integer or JTokenType.Float or JTokenType.String;

    private static bool IsNumber(JValue value) => value.Type is JTokenType.Integer or JTokenType.Float;

    /// <summary>The gameplay defaults store whole numbers as texts. If a device can't read one, it uses its own built-in price.</summary>
    private static double? NumberIn(JValue value, string path) => IsNumber(value) ? (double)value
        : path.StartsWith(Defaults, StringComparison.Ordinal)
            && long.TryParse((string?)value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number
        : null;

    private static bool IsSameKind(JValue known, JValue fresh) => known.Type == fresh.Type || (IsNumber(known) && IsNumber(fresh));

    /// <summary>Devices store most values as 32-bit integers. Only values that are negative by default may be negative.</summary>
    private static bool IsInRange(double value, double shipped) =>
        value >= (shipped < 0 ? int.MinValue : 0) && value <= Math.Max(int.MaxValue, shipped);
}
