using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>
/// Extra rewards on a level's board: coins now and then, rarely a pack of cards. .ci/simulation/player.py repeats the
/// numbers below for .ci/purse: change both.
/// </summary>
internal static class BoardRewards
{
    /// <summary>The first levels explain tricks, and nothing should distract from them.</summary>
    private const int FirstLevel = 10;

    /// <summary>The contents of each pack. The value of coins is known to the game.</summary>
    public static JArray Packs => [PackOf("pack_s", "bronze"), PackOf("pack_m", "silver"), PackOf("pack_l", "gold"), PackOf("pack_xl", "gold")];

    /// <summary>Draws one set of each kind by its weight.</summary>
    public static JObject? At(int index) => index < FirstLevel ? null : new JObject
    {
        ["coins"] = new JArray(Set(5), Set(3, ("coin_s", 4)), Set(2, ("coin_m", 2)), Set(1, ("coin_l", 1), ("coin_s", 3))),
        ["packs"] = new JArray(Set(11), Set(1, ("pack_m", 1))),
    };

    private static JObject Set(int weight, params (string Item, int Amount)[] items) => new()
    {
        ["weight"] = weight,
        ["items"] = new JArray(items.Select(static item => new JObject { ["itemId"] = item.Item, ["itemsAmount"] = item.Amount })),
    };

    private static JObject PackOf(string item, string pack) => new()
    {
        ["id"] = item,
        ["rewards"] = new JArray(new JObject { ["type"] = "pack", ["name"] = pack, ["amount"] = 1 }),
    };
}
