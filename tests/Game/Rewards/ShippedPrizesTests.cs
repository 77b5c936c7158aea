using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Boosters;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Rewards;

public sealed class ShippedPrizesTests
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>
    /// Everything with an amount is a prize, except for the items on a board. A prize that can't be read or given is lost for the player.
    /// </summary>
    [Fact]
    public void EveryPrizeCanBeGiven()
    {
        using var host = new GameHost();
        ServiceLocator.Add(IdleService.Of<IBoosterInventoryService>());
        ServiceLocator.Add(IdleService.Of<IPreboosterInventoryService>());
        ServiceLocator.Add(IdleService.Of<IRewardMultiplierService>());
        var prizes = Directory.GetFiles(Content, "*.json", SearchOption.AllDirectories)
            .SelectMany(
                static file => Read(file)
                    .DescendantsAndSelf()
                    .OfType<JObject>()
                    .Where(static json => json.ContainsKey("amount") && !json.ContainsKey("size") && !json.ContainsKey("item_id"))
                    .Select(json => (file, json)))
            .ToList();
        var packs = Read("events/fireflyCamp.json").SelectToken("data.config.packs")!.Select(static pack => ((JProperty)pack).Name).ToList();
        Assert.All(
            prizes,
            prize => Assert.True(IsGiven(prize.json, packs), $"{Path.GetFileName(prize.file)}: {prize.json.ToString(Formatting.None)}"));
    }

    /// <summary>Some values are in several files, and must be equal: when a booster is unlocked, and what a hard level pays.</summary>
    [Fact]
    public void FilesTellTheSameOfBoostersAndHardLevels()
    {
        var (levels, game) = (Read("configuration/sections/levels.json"), Read("configuration/game.json"));
        var locks = levels["LockedBoosterConfigDataModel"]!;
        foreach (var (booster, open) in new[]
        {
            ("timefreeze", locks["shuffleOpen"]), ("compass", locks["superUndoOpen"]), ("sizeincrease", locks["undoOpen"]), ("magnet", null),
        })
        {
            var level = (int)Read("configuration/toggles.json").SelectToken($"gameplayDefaults.booster_{booster}_unlock_level")!;
            // The win screen counts won levels, so its number is one lower.
            Assert.Equal(
                (booster, level - 1),
                (booster, (int)game.SelectToken($"levelCompleteFeatureUnlock.ftueUnlock.elements.boosters.{booster}")!));
            Assert.Equal((booster, level), (booster, (int?)open ?? level));
        }
        var (told, paid) = (levels["LevelDifficultyConfigDataModel"]!, game.SelectToken("holeGameplayGameSettings.LevelEarnings.Main")!);
        Assert.Equal((paid["HardLevelCoins"], paid["SuperHardLevelCoins"]), (told["hardCoinGift"], told["superHardCoinGift"]));
    }

    /// <summary>Daily gifts begin at level 5, and magnets aren't replaced by coins there as other boosters are.</summary>
    [Fact]
    public void NoDailyGiftIsAMagnet() =>
        Assert.DoesNotContain(
            Read("configuration/sections/economy.json").SelectTokens("DailyLoginRewardDataModelConfig.giftDataDictionary.*[*]"),
            static gift =>
                (string?)gift["giftType"] == "Booster" && (int)gift["type"]! == (int)BoosterType.Magnet);

    private static bool IsGiven(JObject prize, List<string> packs)
    {
        if ((string?)prize["type"] is "chest" or "pack")
            return prize.ContainsKey("giftItems") || packs.Contains((string)prize["name"]!);
        // A booster's offer is written once, with a placeholder for the kind.
        if (((string?)prize["type"])?.EndsWith("_NUMBER}", StringComparison.Ordinal) == true)
            prize["type"] = 1;
        if (!prize.ContainsKey("giftType") && !prize.ContainsKey("rewardType"))
            return false;
        var read = JsonConvert.DeserializeObject<GenericRewardsData>(new JArray(prize).ToString(), new GenericRewardsJsonConverter())!;
        var gift = RewardsUtil.CreateGiftDataFromGenericReward((GenericRewardData)read.Rewards.Single());
        if (new RewardViewsRegistry().GetItemView(gift.GetGiftDataKey()) == null
            || !GiftManager.Apply(gift, useQueue: false, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false)))
            return false;
        // Coins that are written as boosters would be a hundred of them. Minutes of unlimited lives that are written as seconds would be nothing.
        // A booster costs 80 coins, so a handful of coins disappoints whoever has won it. In the garden, coins are merged until they are worth
        // something.
        return gift.giftType switch
        {
            GiftType.Coin => gift.amount is >= 50 and <= 5000 || prize.Path.Contains("resourceCapability", StringComparison.Ordinal),
            GiftType.LimitlessLife or GiftType.MultiplierBy2 => gift.amount is >= 900 and <= 86400,
            GiftType.LimitedBooster or GiftType.NewLimitedPrebooster => gift.amount is >= 15 and <= 1440,
            GiftType.Booster or GiftType.NewPrebooster => gift.amount is > 0 and <= 10,
            _ => gift.amount > 0,
        };
    }

    private static JContainer Read(string file) => (JContainer)JToken.Parse(File.ReadAllText(Path.Combine(Content, file)));
}
