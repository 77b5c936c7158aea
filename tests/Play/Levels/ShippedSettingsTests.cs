using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Levels;

/// <summary>The lists of the shipped settings name what features have brought since.</summary>
public sealed class ShippedSettingsTests
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>What isn't named is never at stake when the player gives up.</summary>
    [Fact]
    public void WhoGivesUpIsToldWhatEachEventWouldLose()
    {
        var known = Read("configuration/game.json")["areYouSure"]!.ToObject<AreYouSureConfigData>()!.AchievementPriorities!.Select(static rule => (rule.Type, rule.SubType));
        var stakes = Directory.GetFiles(Path.Combine(Content, "events")).Select(static file => Read(file)["data"]).OfType<JObject>()
            .Select(static data => ((string?)data.GetValue("eventType", StringComparison.OrdinalIgnoreCase), (string?)data.GetValue("eventSubType", StringComparison.OrdinalIgnoreCase)))
            .Where(static stake => stake.Item1 is "tournament" or "race" or "streak_quest" or "generic_progress").ToList();
        Assert.Equal(4, stakes.Count);
        Assert.Empty(stakes.Except(known));
    }

    [Fact]
    public void AHardLevelPaysWhatIsPromisedBeforeIt()
    {
        var paid = Read("configuration/game.json").SelectToken("holeGameplayGameSettings.LevelEarnings.Main")!;
        var promised = Read("configuration/sections/levels.json")["LevelDifficultyConfigDataModel"]!;
        Assert.Equal(((int)promised["hardCoinGift"]!, (int)promised["superHardCoinGift"]!), ((int)paid["HardLevelCoins"]!, (int)paid["SuperHardLevelCoins"]!));
    }

    /// <summary>Whatever has an amount is a prize, but for the things on a board. One that can't be read or given is lost to the player.</summary>
    [Fact]
    public void EveryPrizeCanBeGiven()
    {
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
        // Coins that are written as boosters would be a hundred of them, and minutes without end that are written as seconds nothing.
        return gift.giftType switch
        {
            GiftType.Coin => gift.amount is >= 5 and <= 5000,
            GiftType.LimitlessLife => gift.amount is >= 900 and <= 86400,
            GiftType.Booster => Enum.IsDefined((BoosterType)gift.type) && gift.amount is > 0 and <= 10,
            GiftType.NewPrebooster => Enum.IsDefined((PreBoosterKind)gift.type) && gift is { type: > 0, amount: > 0 and <= 10 },
            GiftType.Pack => gift is { type: > 0 and <= 5, amount: > 0 },
            GiftType.VanityTokenCurrency or GiftType.Hammer => gift.amount > 0,
            _ => false,
        };
    }

    private static JContainer Read(string file) => (JContainer)JToken.Parse(File.ReadAllText(Path.Combine(Content, file)));
}
