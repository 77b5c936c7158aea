/*
 * Feeds small JSON texts through AdminParser and checks what is left when a part is malformed,
 * absent or unknown. Each test looks either at the returned GameConfig or at the LevelDataModels
 * that Resolve leaves on the parser.
 */
using Core.NewInitializationFlow;
using Modules.Booster.Scripts;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.Configuration;

public sealed class AdminParserTests
{
    private readonly FakeLogger _logger = new();

    private GameConfig? Read(string json) => new AdminParser(_logger, null!).Resolve(JObject.Parse(json));

    /// <summary>Otherwise one mistake on the backend would switch everything off.</summary>
    [Fact]
    public void ABrokenKeyLeavesTheOthersAlone()
    {
        var config = Read(
            """{"gameConfig": {"featureToggles": {"a": true}, "unlockLevels": "x", "fortunePathKind": 3, "FeatureToggles": {"b": true}}}""")!;
        // The second FeatureToggles differs from the first only in its capital letter and adds
        // nothing, so b is absent.
        Assert.Equal(new() { ["a"] = true }, config.FeatureToggles);
        Assert.Null(config.UnlockLevels);
        Assert.Equal(WinStreakKind.Calendric, config.WinStreakKind);
        Assert.Single(_logger.Errors);
    }

    [Fact]
    public void LevelListsAreReadUntilOneIsMissing()
    {
        var parser = new AdminParser(_logger, null!);
        parser.Resolve(JObject.Parse(
            """{"gameConfig": {"FullRandomLevelsV2": null, "SecondFullRandomLevelsV2": [{}], "NelvoMasterLoopingLevelOrderGroupV2": [{}]}}"""));
        // A list that is null gets no key, and the looping list after it isn't expected as a key
        // either.
        Assert.Equal(["SecondFullRandomLevelsV2"], parser.LevelDataModels!.LevelConfig.Keys);
        Assert.Single(parser.LevelDataModels.LevelData!);
    }

    [Fact]
    public void BoostersThatOnlyALaterGameKnowsArePassedOver()
    {
        var tutorials = Read("""
            {"gameConfig": {"tutorials": {"boosterTutorials": {"magnet": {"split_index": 1}, "2": {"split_index": 2}, "3": {}, "Hammer": {}, "MAGNET": {"split_index": 3}}}}}
            """)!.Tutorials!.BoosterTutorialDataByType!;
        // Names match in any case, so MAGNET replaces the 1 of magnet with 3 but keeps its first
        // place. The key "2" is read as the number of SizeIncrease.
        Assert.Equal([(BoosterType.Magnet, 3), (BoosterType.SizeIncrease, 2)], tutorials.Select(entry => (entry.Key, entry.Value.SplitIndex)));
    }
}
