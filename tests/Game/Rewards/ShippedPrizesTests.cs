using Modules.Gift.Scripts;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Rewards;

public sealed class ShippedPrizesTests
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Whatever has an amount is a prize, but for the things on a board. One that can't be read or given is lost to the player.</summary>
    [Fact]
    public void EveryPrizeCanBeGiven()
    {
        using var host = new GameHost();
        var prizes = Directory.GetFiles(Content, "*.json", SearchOption.AllDirectories).SelectMany(static file => Read(file).DescendantsAndSelf().OfType<JObject>()
            .Where(static json => json.ContainsKey("amount") && !json.ContainsKey("size") && !json.ContainsKey("item_id")).Select(json => (file, json))).ToList();
        var packs = Read("events/fireflyCamp.json").SelectToken("data.config.packs")!.Select(static pack => ((JProperty)pack).Name).ToList();
        Assert.All(prizes, prize => Assert.True(IsGiven(prize.json, packs), $"{Path.GetFileName(prize.file)}: {prize.json.ToString(Formatting.None)}"));
    }

    private static bool IsGiven(JObject prize, List<string> packs)
    {
        if ((string?)prize["type"] is "chest" or "pack")
            return prize.ContainsKey("giftItems") || packs.Contains((string)prize["name"]!);
        // A booster's offer is written once for all kinds.
        if (((string?)prize["type"])?.EndsWith("_NUMBER}", StringComparison.Ordinal) == true)
            prize["type"] = 1;
        if (!prize.ContainsKey("giftType") && !prize.ContainsKey("rewardType"))
            return false;
        var read = JsonConvert.DeserializeObject<GenericRewardsData>(new JArray(prize).ToString(), new GenericRewardsJsonConverter())!;
        var gift = RewardsUtil.CreateGiftDataFromGenericReward((GenericRewardData)read.Rewards.Single());
        if (new RewardViewsRegistry().GetItemView(gift.GetGiftDataKey()) == null || !GiftManager.Apply(gift, useQueue: false, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false)))
            return false;
        // Coins that are written as boosters would be a hundred of them, and minutes without end that are written as seconds nothing.
        return gift.giftType switch
        {
            GiftType.Coin => gift.amount is >= 5 and <= 5000,
            GiftType.LimitlessLife or GiftType.MultiplierBy2 => gift.amount is >= 900 and <= 86400,
            GiftType.LimitedBooster or GiftType.NewLimitedPrebooster => gift.amount is >= 15 and <= 1440,
            GiftType.Booster or GiftType.NewPrebooster => gift.amount is > 0 and <= 10,
            _ => gift.amount > 0,
        };
    }

    private static JContainer Read(string file) => (JContainer)JToken.Parse(File.ReadAllText(Path.Combine(Content, file)));
}
