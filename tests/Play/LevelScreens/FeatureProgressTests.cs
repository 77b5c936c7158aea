/*
 * Checks what the win screen tells about the next new thing: which feature or place is current,
 * how far the player has come and what follows. The service under test is built by hand from small
 * fakes, which give it the player's progress, the unlock levels and the content packs. Two
 * theories read the numbers it returns, first without packs and then with them. The last test
 * gives the finished data straight to the controller that shows it.
 */
using Core.NewInitializationFlow;
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class FeatureProgressTests
{
    /// <summary>
    /// The bar counts from the last unlock passed, with unlocks at 5, 12 and 20. Progress 6 shows 6
    /// - 5 = 1 of 12 - 5 = 7 for the gate, and progress 14 shows 2 of 8 for the bomb. Progress 5
    /// still belongs to the magnet, with a full bar. No packs are supplied, so nothing follows the
    /// bomb.
    /// </summary>
    [Theory]
    [InlineData(3, "magnet", 3, 5, "gate")]
    [InlineData(5, "magnet", 5, 5, "gate")]
    [InlineData(6, "gate", 1, 7, "bomb")]
    [InlineData(14, "bomb", 2, 8, "")]
    public void TheBarRunsFromTheLastNewThingToTheNext(int progress, string current, int reached, int target, string next)
    {
        var data = new WinScreenFeatureProgressService(
            new FakeLogger(), new NoLevelState(), new FeatureUnlockDataAsset(), new Known(progress), new RegularLevels(), new Known(progress),
            IdleService.Of<IContentPacksDataController>())
                .GetWinScreenFeatureProgressData()!;
        Assert.Equal(
            (current, reached, target, next),
            (data.CurrentFeatureName, data.CurrentFeatureProgress, data.CurrentFeatureTarget, data.NextFeatureName));
        Assert.Equal(reached >= target, data.CurrentFeatureProgressCompleted);
    }

    /// <summary>The one that isn't released yet must not be announced.</summary>
    [Theory]
    [InlineData(13, "bomb", "Toy Town")]
    [InlineData(21, "Toy Town", "")]
    public void AfterTheLastNewThingANewPlaceIsNext(int progress, string current, string next)
    {
        // At 13 the bomb (20) is current and Toy Town (25) follows. At 21 Toy Town is current, and
        // "Coming soon", which begins at the highest level, 30, must leave the next name empty.
        var data = new WinScreenFeatureProgressService(
            new FakeLogger(), new NoLevelState(), new FeatureUnlockDataAsset(),
            new Known(progress), new RegularLevels(), new Known(progress), new Packs())
                .GetWinScreenFeatureProgressData()!;
        Assert.Equal((current, next, true), (data.CurrentFeatureName, data.NextFeatureName, data.ShouldShowCurrentFeatureProgress));
    }

    /// <summary>Its place on the win screen stays empty.</summary>
    [Fact]
    public void APackWithoutAStickerIsReported()
    {
        using var host = new GameHost();
        var log = new FakeLogger();
        var row = new WinScreenFeatureProgressController(new ProgressBarComponents(), Pieces.Group(100, 100), Pieces.Label("", Pieces.Ink, 100));
        row.Construct(log, IdleService.Of<IPopupService>());
        row.Initialize(new(2, 1, "Toy Town", 0, "", "", FeatureUnlockDataAsset.ViewOf(new() { name = "Toy Town" }), null, null));
        // Assert.Single also fails when the same pack is reported twice.
        Assert.Contains("Toy Town", Assert.Single(log.Errors));
    }

    private sealed class Packs : IContentPacksDataController
    {
        public int MaxContentPackLevel => 30;
        public int MaxLevelInVersion => 30;
        public bool ThereIsFutureContent => true;
        public List<CollectionScreenContentPackData> ContentPacksConfig => AvailableBlocks;
        public List<CollectionScreenContentPackData> AvailableBlocks { get; } =
            [new() { name = "Garden" }, new() { name = "Toy Town", fromLevel = 25 }, new() { name = "Coming soon", fromLevel = 30 }];
        public int GetPackUnlockLevel(string contentName) => 0;
    }

    /// <summary>
    /// Serves as both the player's progress and the configuration, which is why the tests pass it
    /// twice. The positional parameter GetProgress becomes the property that the progress interface
    /// asks for.
    /// </summary>
    private sealed record Known(int GetProgress) : IPlayerProgress, IReadOnlyConfigurationResolver
    {
        public int GetRound => -1;

        public GameConfig AdminConfiguration => new()
        {
            LevelCompleteFeatureUnlock = new()
            {
                FtueUnlock = new()
                {
                    Elements = new()
                    {
                        // Golden tiles and bonus levels can't be played yet.
                        Boosters = new() { ["magnet"] = 5, ["gae"] = 1 },
                        Blockers = new() { ["gate"] = 12, ["bomb"] = 20 },
                        Features = new() { ["qv_bonus_level"] = 2 },
                    },
                },
            },
        };
    }

    /// <summary>
    /// Has no level data to offer: the answers are null, zero or finished tasks, so the expected
    /// numbers rest on progress and unlock levels alone.
    /// </summary>
    private sealed class NoLevelState : ILevelStateService
    {
        public bool DlbEnable => false;
        public bool SeedSelectionEnabled => false;
        public bool SegmentedLevelsEnabled => true;
        public LevelStateData? LevelStateData => null;
        public Task RequestsLevelStateData(string url, LevelStatePayload payload) => Task.CompletedTask;
        public DynamicLevelBalancingData? GetDlbData() => null;
        public Task LoadCachedLevelStateDataAsync() => Task.CompletedTask;
        public (int Regular, int Masters) CalculateOfflineLevelDistribution(int currentProgress) => default;
        public int CalculateSecondaryLevelCount() => 0;
        public string? GetCurrentLevelConfigurationName() => null;
    }
}
