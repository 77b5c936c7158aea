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

/// <summary>The players' game configuration: what ships with the game, with the values that somebody has changed here.</summary>
internal sealed class ConfigDesk(BackendOptions options, Database database, ContentShelf shelf, SocketLines lines, TimeProvider clock)
{
    public const string Profile = "local";
    private const string Changes = "configuration", LastChange = "configuration_changed", Client = "client.";

    /// <summary>Each value that can be changed, by its path.</summary>
    public JObject Values => new(ValuesOf(BeforeLogin, Client).Concat(ValuesOf(Config())));

    /// <summary>What devices are told before anybody logs in, such as the country and the versions of the terms.</summary>
    public JObject BeforeLogin
    {
        get
        {
            var client = Read("client");
            foreach (var (path, value) in ReadChanges())
                if (path.StartsWith(Client, StringComparison.Ordinal))
                    Find(client, path[Client.Length..])?.Replace(value!);
            return client;
        }
    }

    /// <summary>All that is told here goes before what a device ships with.</summary>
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

    /// <summary>Devices keep a configuration as long as its version stays.</summary>
    public string Version => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Document)).AsSpan(..8));

    /// <summary>When somebody last changed a value here, in milliseconds; 1 before the first time.</summary>
    public long ChangedAt => long.Parse(database.Text($"select value from settings where name = {LastChange}") ?? "1", CultureInfo.InvariantCulture);

    public void Change(string path, JToken? value)
    {
        if ((path.StartsWith(Client, StringComparison.Ordinal) ? Find(BeforeLogin, path[Client.Length..]) : Find(Config(), path)) is not { } known)
            throw Refusal.Malformed($"Nothing is called \"{path}\".");
        if (value is not JValue fresh || !IsSameKind(known, fresh) || fresh.Value is string { Length: > Answers.LongestText })
            throw Refusal.Malformed($"\"{path}\" must be like {known.ToString(Formatting.None)}.");
        var changes = ReadChanges();
        changes[path] = fresh;
        Keep(Changes, changes.ToString(Formatting.None));
        if (path.StartsWith(Client, StringComparison.Ordinal))
            return;
        var now = Math.Max(clock.GetUtcNow().ToUnixTimeMilliseconds(), ChangedAt + 1);
        Keep(LastChange, now.ToString(CultureInfo.InvariantCulture));
        foreach (var line in lines.Open)
            line.Send(new Frame("config-updated", new JObject { ["ProfileName"] = Profile, ["ProfileVersion"] = now }));
    }

    private void Keep(string name, string value) =>
        database.Run($"insert into settings values ({name}, {value}) on conflict do update set value = excluded.value");

    private static IEnumerable<JProperty> ValuesOf(JObject config, string section = "") =>
        config.Descendants().OfType<JValue>().Where(IsPlain).Select(value => new JProperty(section + value.Path, value));

    private JObject Config()
    {
        var config = Read("game");
        config.Merge(Read("toggles"));
        var sections = Path.Combine(options.ContentFolder, "configuration", "sections");
        foreach (var file in (Directory.Exists(sections) ? Directory.GetFiles(sections, "*.json") : []).Order(StringComparer.Ordinal))
            config.Merge(JObject.Parse(File.ReadAllText(file)));
        foreach (var (path, value) in ReadChanges())
            Find(config, path)?.Replace(value!);
        return config;
    }

    private JObject Read(string name) =>
        Path.Combine(options.ContentFolder, "configuration", $"{name}.json") is var file && File.Exists(file) ? JObject.Parse(File.ReadAllText(file)) : [];

    private JObject ReadChanges() => JObject.Parse(database.Text($"select value from settings where name = {Changes}") ?? "{}");

    private static JValue? Find(JObject config, string path) => config.Descendants().OfType<JValue>().FirstOrDefault(value => value.Path == path);

    private static bool IsPlain(JValue value) => value.Type is JTokenType.Boolean or JTokenType.Integer or JTokenType.Float or JTokenType.String;

    private static bool IsSameKind(JValue known, JValue fresh) =>
        known.Type == fresh.Type || (known.Type, fresh.Type) is (JTokenType.Float, JTokenType.Integer) or (JTokenType.Integer, JTokenType.Float);
}
