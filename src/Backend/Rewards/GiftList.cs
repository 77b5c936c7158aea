/*
 * Builds the list of gifts that can be given and refuses a request that strays from it. Fixed
 * tables supply the basic gifts and currencies, and the calendar's album events supply the card
 * packs. ToJson offers this list and Check compares against it, so both follow the same rules.
 * RewardDesk doesn't consult it, so a caller must run Check before Give for these limits to hold.
 */
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Rewards;

/// <summary>
/// Everything that can be given from the status page. It must only list things that devices know, since others would puzzle the player.
/// </summary>
internal sealed class GiftList(EventCalendar calendar)
{
    /// <summary>The largest amount in one gift.</summary>
    private const int Most = 1_000_000;

    /// <summary>The numbers that devices use.</summary>
    private const int Booster = 0, Hearts = 2, Coins = 4, Doubling = 10, BoosterForAWhile = 11, Starter = 12, StarterForAWhile = 13, Currency = 19;

    private const string Album = "seasonal_album";

    private static readonly string[] Chests = ["red", "purple", "blue", "special"];

    /// <summary>
    /// Type is sent as "subType" and Kind as "rewardType", so swapping them names another gift:
    /// coins are subType 4, rewardType 0.
    /// </summary>
    private static readonly (string Label, int Type, int Kind)[] Things =
    [
        ("Coins", Coins, 0), ("Endless hearts, seconds", Hearts, 0), ("Everything twice, seconds", Doubling, 0),
        .. Both("Compass", Booster, 0), .. Both("Time freeze", Booster, 1), .. Both("Shrink", Booster, 2), .. Both("Magnet", Booster, 4),
        .. Both("Bigger start (lightning)", Starter, 1), .. Both("More time (hourglass)", Starter, 2), .. Both("Faster growth", Starter, 3),
    ];

    private static readonly (string Label, string Name)[] Currencies =
        [("Garden energy", "garden_energy"), ("Playing offline", "play_offline"), ("No adverts between levels", "no_interstitial_ads")];

    /// <summary>
    /// Asks the calendar at each use. Pack names are the property names under "config" and "packs";
    /// an album without them adds nothing, and a name in several albums is listed once.
    /// </summary>
    private List<(string Label, JObject Gift)> All =>
    [
        .. Things.Select(static thing => (thing.Label, new JObject { ["type"] = "basic", ["rewardType"] = thing.Kind, ["subType"] = thing.Type })),
        .. Currencies.Select(static currency =>
            (currency.Label, new JObject { ["type"] = "dynamic", ["name"] = currency.Name, ["rewardType"] = 0, ["subType"] = Currency })),
        .. calendar.EveryOfType(Album)
            .SelectMany(static album => (album["config"]?["packs"] as JObject)?.Properties() ?? [])
            .Select(static pack => pack.Name)
            .Distinct()
            .Select(static pack => ($"Card pack, {pack}", new JObject { ["type"] = "pack", ["name"] = pack })),
    ];

    public JObject ToJson() => new()
    {
        ["gifts"] = new JArray(All.Select(static one => new JObject { ["label"] = one.Label, ["gift"] = one.Gift })),
        ["chests"] = new JArray(Chests),
        ["most"] = Most,
        ["album"] = calendar.FirstLevelOf(Album),
    };

    /// <summary>Refuses what isn't on the list, also in chests.</summary>
    public void Check(JArray gifts) => Check(gifts, All);

    /// <summary>
    /// Only the parts of a listed gift must match, so extra ones such as "amount" do no harm. A
    /// missing amount passes, as packs need none; 1 and 1000000 pass too, while 0 and 1.5 are
    /// refused.
    /// </summary>
    private static void Check(JArray gifts, List<(string Label, JObject Gift)> all)
    {
        foreach (var gift in gifts)
        {
            if (gift is not JObject)
                throw Refusal.Malformed("A gift must be an object.");
            if (gift["type"] is JValue { Value: "chest" })
            {
                if (!Chests.Contains($"{gift["name"]}"))
                    throw Refusal.Malformed($"There is no chest \"{gift["name"]}\": {string.Join(", ", Chests)}.");
                // A missing list counts as empty here, but RewardDesk refuses to store such a
                // chest.
                Check(gift["gifts"] as JArray ?? [], all);
            }
            else if (!all.Exists(one => one.Gift.Properties().All(part => JToken.DeepEquals(part.Value, gift[part.Name]))))
                throw Refusal.Malformed($"There is no such gift: {gift["name"] ?? gift["type"]}.");
            else if (gift["amount"] is JValue { Value: not (>= 1L and <= Most) })
                throw Refusal.Malformed($"From 1 to {Most} can be given at once.");
        }
    }

    /// <summary>
    /// Compass, with type 0 and kind 0, yields itself and a timed entry with type 11 and kind 0.
    /// Any type but Booster gets 13 for the timed entry.
    /// </summary>
    private static (string Label, int Type, int Kind)[] Both(string label, int type, int kind) =>
        [(label, type, kind), ($"{label} for a while, minutes", type == Booster ? BoosterForAWhile : StarterForAWhile, kind)];
}
