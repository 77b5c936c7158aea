using Modules.CardsLiveOp.Runtime.Data;
using Newtonsoft.Json.Linq;

namespace Nelvora.Features.Tests.Album;

public sealed class AlbumDataTests
{
    /// <summary>When the player takes part, the device stores the album in its own list of events, in the game's format.</summary>
    [Fact]
    public void TheDeviceKeepsAllThatTheBackendTellsOfAnAlbum()
    {
        var file = Path.Combine(AppContext.BaseDirectory, "content", "events", "fireflyCamp.json");
        var told = JObject.Parse(File.ReadAllText(file)
            .Replace("\"@start\"", "1")
            .Replace("\"@end\"", "2")
            .Replace("\"@rounds\"", "3")
            .Replace("\"@round\"", "1"))["data"]!;
        var kept = JObject.FromObject(told.ToObject<CardsLiveOpData>()!);
        Assert.Empty(ValuesOf(told["config"]!).Except(ValuesOf(kept["Config"]!)));
    }

    /// <summary>Gifts are left out, since they have a short form and a long one.</summary>
    private static IEnumerable<string> ValuesOf(JToken data) =>
        from value in data.SelectTokens("$..*").OfType<JValue>()
        let place = value.Path[(data.Path.Length + 1)..].ToLowerInvariant()
        where !place.Contains("gift") && !place.Contains("rewards")
        select $"{place}: {value}";
}
