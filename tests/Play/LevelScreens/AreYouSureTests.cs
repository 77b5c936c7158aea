/*
 * Checks the question a player gets before losing or quitting a level: which steps it has, what it
 * says is lost, and what each way out of it does. Most tests build the data with Question, open
 * the popup in a ScreenHost, let time run and then tap or press keys. Situation stands behind the
 * popup as data source, revive service and receiver of actions, and writes the actions that matter
 * into its Done list. A test therefore checks both the words on the screen and the outcome in that
 * list. The last tests leave the popup out and try the service and the picture loader directly.
 */
using Nelvora.Game.Screens.Samples;
using System.Numerics;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Gallery;
using Nelvora.Game.LevelScreens.Confirmation;
using Nelvora.Game.Rewards;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Rewards.Runtime;
using Raylib_cs;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class AreYouSureTests
{
    /// <summary>
    /// Question passes this one object on in several roles, so flags set here before the call shape
    /// the steps, and actions taken later end up in the same Done list.
    /// </summary>
    private readonly Situation _situation = new();

    /// <summary>
    /// Each loss has an offer followed by a warning about the life. Limitless life removes that
    /// warning after running out of time, and replaces it with a general one on quitting, where it
    /// is the only step. A free bomb changes the offer but not the warning.
    /// </summary>
    [Theory]
    [InlineData(AreYouSureReason.Bomb, false, false, new[] { AreYouSureContentType.HoleBomb, AreYouSureContentType.HoleBombLoseLife })]
    [InlineData(AreYouSureReason.Bomb, true, false, new[] { AreYouSureContentType.HoleBombFree, AreYouSureContentType.HoleBombLoseLife })]
    [InlineData(AreYouSureReason.OutOfTime, false, false, new[] { AreYouSureContentType.OutOfTime, AreYouSureContentType.OutOfTimeLoseLife })]
    [InlineData(AreYouSureReason.OutOfTime, false, true, new[] { AreYouSureContentType.OutOfTime })]
    [InlineData(AreYouSureReason.Quit, false, false, new[] { AreYouSureContentType.QuitLoseLife })]
    [InlineData(AreYouSureReason.Quit, false, true, new[] { AreYouSureContentType.QuitGeneral })]
    public void EachLossIsAskedAboutInItsSteps(AreYouSureReason reason, bool hasFreeBomb, bool hasLimitlessLife, AreYouSureContentType[] steps)
    {
        (_situation.HasFreeBomb, _situation.HasLimitlessLife) = (hasFreeBomb, hasLimitlessLife);
        // A step can hold several kinds of components, so the steps are flattened and only the
        // content ones are compared, in their order.
        var shown = Question(reason).AreYouSureSteps!.SelectMany(step => step.ComponentsData).OfType<AreYouSureContentComponentData>();
        Assert.Equal(steps, shown.Select(content => content.ContentType));
    }

    [Fact]
    public void OnlyAchievementsOfThisModeAreShownByTheirPriority()
    {
        // A lower number comes first: packs 1, tiles 2, coins 3, and the limit of two drops the
        // coins. The daily entry belongs to another game state than the one Question uses, and
        // "unknown" has no entry at all, so neither may appear.
        var config = new AreYouSureConfigData
        {
            MaxAchievementsToShow = 2,
            AchievementPriorities = [new() { Type = "coins", SubType = "", Priority = 3 }, new() { Type = "packs", SubType = "", Priority = 1 },
                new() { Type = "daily", SubType = "", GameState = GameState.DAILYQUEST }, new() { Type = "tiles", SubType = "", Priority = 2 }],
        };
        var question = Question(
            AreYouSureReason.Quit, config, new Achievement("coins"), new Achievement("unknown"),
            new Achievement("packs"), new Achievement("daily"), new Achievement("tiles"));
        var lost = (AreYouSureContentTypeData)question.AreYouSureSteps![0]
            .ComponentsData.OfType<AreYouSureContentComponentData>()
            .Single().ContentData!;
        Assert.Equal(2, lost.ContentItems.Count);
        // The pattern also fixes the order: packs have to be numbered 1 and tiles 2, although the
        // achievements were passed in the other way round, with coins ahead of both.
        Assert.Matches("achievement_1_type\":\"packs\".*achievement_2_type\":\"tiles\"", question.AnalyticsDataWrapper.Achievements);
    }

    [Fact]
    public void ClosingEveryStepGivesTheLevelUpOnceAndTellsItOnce()
    {
        var closed = 0;
        void Count() => closed++;
        SignalBus.Get<AreYouSureV2PopupClosedSignal>().Subscribe(Count);
        using var screens = new ScreenHost();
        var popup = screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.OutOfTime));
        screens.Run(2);
        Assert.True(screens.Shows("Wait!") && screens.Shows("Get 30 more seconds!") && screens.Shows("Hold to see the board"));
        // The cross on the first step only leads on to the warning. Nothing is given up yet, so
        // the Done list is still empty.
        screens.Tap("close");
        screens.Run(1);
        Assert.True(screens.Shows("You will lose a life!") && !screens.Shows("Hold to see the board"));
        Assert.Empty(_situation.Done);
        screens.Tap("Give up");
        // A second close straight after the tap imitates two requests that overlap. The level must
        // still fail once and the closed signal must be sent once.
        popup.CloseAsync();
        screens.Run(1);
        SignalBus.Get<AreYouSureV2PopupClosedSignal>().Unsubscribe(Count);
        Assert.Equal(["fail"], _situation.Done);
        Assert.Equal(1, closed);
    }

    /// <summary>In other popups, such a tap closes them.</summary>
    [Fact]
    public void ATapBesideTheQuestionGivesNothingUp()
    {
        using var screens = new ScreenHost();
        screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.OutOfTime));
        screens.Run(2);
        TapBeside();
        Assert.True(screens.Shows("Get 30 more seconds!"));
        screens.Tap("close");
        screens.Run(1);
        // The tap is repeated on the second step, because closing there would fail the level
        // instead of just leading on.
        TapBeside();
        Assert.True(screens.Shows("You will lose a life!"));
        Assert.Empty(_situation.Done);

        void TapBeside()
        {
            // One percent of the width and half of the height is close to the left edge: on a
            // screen 1000 wide, 10 from the side.
            new Finger(screens.Game).TapAt(screens.Game.Part<CanvasRenderer>().ScreenSize * new Vector2(0.01f, 0.5f));
            screens.Run(1);
        }
    }

    /// <summary>In other popups, the key does the same as the cross. Here it stops at the last question, but leads back to a running level.</summary>
    [Theory]
    [InlineData(AreYouSureReason.OutOfTime, false, "You will lose a life!")]
    [InlineData(AreYouSureReason.OutOfTime, true, "Get 30 more seconds!")]
    [InlineData(AreYouSureReason.Bomb, false, "You will lose a life!")]
    [InlineData(AreYouSureReason.Bomb, true, "Shake the bomb off and play on!")]
    [InlineData(AreYouSureReason.Quit, false, null)]
    public void TheBackKeyGivesNoLevelUp(AreYouSureReason reason, bool hasLimitlessLife, string? last)
    {
        _situation.HasLimitlessLife = hasLimitlessLife;
        using var screens = new ScreenHost();
        screens.Game.World.Add(new SceneObject("keys").With(new EscapeCommandManager()));
        screens.Open<AreYouSurePopupViewController>(Question(reason));
        screens.Run(2);
        // Three presses are more than there are steps. Out of time without limitless life, the
        // first one leads from the offer to the warning and the other two must change nothing.
        for (var i = 0; i < 3; i++)
        {
            screens.Game.Part<KeyInput>().Press(KeyboardKey.Escape);
            screens.Run(1);
        }
        Assert.True(last == null || screens.Shows(last));
        // A null text stands for a popup that went back to the level. That must happen exactly
        // once in spite of three presses; in the other cases no action at all may be recorded.
        Assert.Equal(last == null ? ["continue"] : [], _situation.Done);
    }

    [Fact]
    public void BuyingUnlimitedLivesRemovesTheWarningOfALostLife()
    {
        using var screens = new ScreenHost();
        screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.Quit));
        screens.Run(1);
        Assert.True(screens.Shows("You will lose a life!"));
        // The lives are added while the question is open, and the flag in Situation stays false.
        // The new words can therefore only come from the popup watching the life data itself, and
        // it has to notice within a tenth of a second.
        LifeSystemData.AddToLimitlessLifeAsSeconds(60);
        screens.Run(0.1f);
        Assert.True(screens.Shows("Your progress in this level will be lost."));
    }

    /// <summary>A player who quits before the first touch has collected nothing, but still loses the streak.</summary>
    [Theory]
    [InlineData("You will lose your win streak!", AreYouSureLoss.Streak, AreYouSureLoss.Unnamed)]
    [InlineData("You will lose what you have collected!", AreYouSureLoss.Streak, AreYouSureLoss.Things)]
    [InlineData("Your progress in this level will be lost.", AreYouSureLoss.Unnamed)]
    public void TheWordsNameWhatIsLost(string words, params AreYouSureLoss[] losses)
    {
        using var screens = new ScreenHost();
        GameParts.MakeKnown();
        // The index serves as the type, so that each achievement gets its own entry in the
        // priorities below. The prefab is needed as well: without one there is nothing to show,
        // and the popup would leave the step out as in AStepWithNothingToShowIsLeftOut.
        var atStake = losses.Select(static (loss, i) => new Achievement($"{i}", loss) { ContentPrefab = Templates.Create("AYS_Coins") }).ToArray();
        var config = new AreYouSureConfigData
        {
            MaxAchievementsToShow = 4,
            AchievementPriorities = [.. atStake.Select(static one => new AreYouSureAchievementPriorityData { Type = one.Type, SubType = "" })],
        };
        screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.Quit, config, [.. atStake]));
        screens.Run(1);
        // Collected things outweigh the streak, the streak outweighs a loss without a name, and
        // such a loss alone gives the general words about progress.
        Assert.True(screens.Shows(words));
    }

    [Fact]
    public void TheBoardCanBeSeenWhileItsButtonIsHeld()
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.OutOfTime));
        screens.Run(2);
        var hold = popup.SceneObject.GetInChildren<OnTapViewComponent>()!;
        hold.OnTapDown();
        screens.Run(0.5f);
        // Otherwise the clock would use up the seconds before they are bought.
        List<Graphic> hits = [];
        // While the button is held the content is invisible, yet something in the middle of the
        // screen must still catch touches, so that none of them reaches the board.
        HitTest.FindAll(screens.Game.Part<CanvasRenderer>().ScreenSize / 2, hits);
        Assert.NotEmpty(hits);
        Assert.Equal(0, Placing.RectOf(popup.SceneObject.Child(1)).MotionAlpha);
        // Letting go has to bring the content back to full alpha, and the popup must still close
        // normally after that.
        hold.OnTapUp();
        screens.Run(0.5f);
        Assert.Equal(1, Placing.RectOf(popup.SceneObject.Child(1)).MotionAlpha);
        popup.CloseAsync().Forget();
        screens.Run(0.3f);
        Assert.True(popup.IsClosed);
    }

    /// <summary>
    /// The 15 seconds come from the placement data in Videos, while the offer for coins in the
    /// other tests names the 30 seconds of Situation.
    /// </summary>
    [Theory]
    [InlineData(AreYouSureReason.Bomb, "Play on")]
    [InlineData(AreYouSureReason.OutOfTime, "Add 15 seconds")]
    public void AVideoCanBeWatchedInPlaceOfPaying(AreYouSureReason reason, string button)
    {
        using var screens = new ScreenHost();
        // The video service is put in place before the popup opens, so that the offer is there
        // when the steps are shown.
        ShownAlone.In(screens.Game, new Videos());
        var question = Question(reason);
        screens.Open<AreYouSurePopupViewController>(question);
        screens.Run(2);
        screens.Tap(button);
        // No time has to run after the tap, because ShowAd in Videos returns a task that is
        // already completed.
        Assert.Equal(["video"], _situation.Done);
        Assert.Equal("Rewarded", question.AnalyticsDataWrapper.PlayOnSource);
    }

    [Fact]
    public void AStepWithNothingToShowIsLeftOut()
    {
        using var screens = new ScreenHost();
        // The coins have a priority but no prefab, so the only step of the quit question has
        // nothing to show. With no step left to ask, the level goes on instead of being given up.
        var config = new AreYouSureConfigData { MaxAchievementsToShow = 2, AchievementPriorities = [new() { Type = "coins", SubType = "" }] };
        screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.Quit, config, new Achievement("coins")));
        screens.Run(1);
        Assert.Equal(["continue"], _situation.Done);
    }

    /// <summary>Otherwise the player would be stuck in a lost level.</summary>
    [Fact]
    public async Task AQuestionThatCanNotBeAskedCountsAsClosed()
    {
        // The host has to exist before Known is created, because Known loads the game
        // configuration through the current host.
        using var host = new GameHost();
        var service = new AreYouSureService(
            new NoPopups(), _situation, _situation, _situation,
            new GenericRewardsDataFlowHandler(new GiftManagerWrapper(), null!, null!, null!, null!, null!),
            new FakeAssets(), new FakeToggles(), new Known(), []);
        // NoPopups answers with null in place of a view. The service has to treat this like a
        // question that was closed, which for a bomb means a failed level.
        await service.ShowPopup(GameState.NORMALSEQUENCE, AreYouSureReason.Bomb, LevelDifficulty.Normal);
        Assert.Equal(["fail"], _situation.Done);
    }

    [Fact]
    public void APictureThatComesAfterTheLevelIsGivenBack()
    {
        using var host = new GameHost();
        GameParts.MakeKnown();
        var (assets, packs) = (new SlowTemplates(), new PacksAreYouSureAchievement(_situation));
        var loader = new AreYouSureAchievementAssetLoader(assets);
        loader.PreLoadAchievementItems([packs]);
        // Unloading comes right after the request, while the load still needs a tenth of a second.
        // When the template arrives later it must go back to the asset manager and not into the
        // achievement.
        loader.UnloadAchievementItems();
        host.Run(0.5f);
        Assert.Null(packs.ContentPrefab);
        Assert.Single(assets.Released);
        // A second request after the unloading works normally: the prefab is kept, and the count
        // of released templates stays at the one from before.
        loader.PreLoadAchievementItems([packs]);
        host.Run(0.5f);
        // The clone has to carry the same name as the prefab, with nothing added to it.
        Assert.Equal(packs.ContentPrefab!.Name, packs.ContentPrefab.Clone().Name);
        Assert.Single(assets.Released);
    }

    /// <summary>
    /// Builds the view data the way the popup receives it, with the converter chosen by the reason.
    /// Without a config or achievements the question has no list of losses to draw from, which
    /// suits tests that look only at the steps.
    /// </summary>
    private AreYouSureViewData Question(AreYouSureReason reason, AreYouSureConfigData? config = null, params IAreYouSureAchievement[] achievements) =>
        AreYouSureDataConverterFactory.GetConverter(reason, new AreYouSureSituation(
            GameState.NORMALSEQUENCE, LevelDifficulty.Normal, config, _situation, _situation, [.. achievements], _situation, IsNewDailyPuzzle: true))
                .GetViewData();

    /// <summary>
    /// Has no prefab unless a test sets one, and is always willing to be displayed, so only the
    /// config and the prefab decide whether it is seen.
    /// </summary>
    private sealed record Achievement(string Type, AreYouSureLoss Loss = AreYouSureLoss.Things) : IAreYouSureAchievement
    {
        public string SubType => "";
        public int Amount => 1;
        public IAsset ContentAsset => new AddressableAsset("");
        public SceneObject? ContentPrefab { get; set; }
        public IAreYouSureContentItemData ContentData => new GoldenTilesAreYouSureContentItemData(Amount) { Loss = Loss };
        public bool ShouldDisplay() => true;
    }

    /// <summary>
    /// Prices, seconds and counts are fixed, and the ways to revive without paying are refused or
    /// do nothing. Only the actions that end in a word in Done can be seen by a test, so a method
    /// that has to be checked needs such a word.
    /// </summary>
    private sealed class Situation : IAreYouSureDataProvider, IAreYouSureReviveService, IAreYouSureActions, IInLevelRewardsAreYouSureDataProvider
    {
        public List<string> Done { get; } = [];
        public bool HasFreeBomb { get; set; }
        public bool HasLimitlessLife { get; set; }
        public bool HasJoinedNelvoMaster => false;
        public bool IsExplodedByDynamite => false;
        public int AdsReviveSeconds => 0;
        public int TotalReviveCount => 0;
        public bool IsReviveOwed => false;
        public List<AreYouSureReviveRewardsData>? GetRevivesRewardsConfig => null;
        public int GetAmount(string type) => 1;
        public bool TryUseRevive(AreYouSureReason reason, InventorySpendReason spendReason) => false;
        public int PlayOnPrice => 20;
        public bool TryPlayOnForCoins(AreYouSureReason reason) => false;
        public void PlayOnForVideo(AreYouSureReason reason) { }
        public int GetBombReviveCount() => 0;
        public int GetOutOfTimeReviveCount() => 0;
        public bool PerformBombUndo() => false;
        public void UseRewardedAdPlayOn() { }
        public void PerformFreeNewNelvoPassSuperUndo() { }
        public void OweRevive(bool bringsCompass) { }
        public void PerformOwedRevive() { }
        public void PerformAddTime(bool playOn) { }
        public void UpdateBoosterUI() { }
        /// <summary>
        /// All three video callbacks write the same word, so one test can cover different reasons
        /// with one expected list.
        /// </summary>
        public void OutOfSpaceAdsShown() => Done.Add("video");
        public void OutOfTimeAdsShown() => Done.Add("video");
        public void BombPlayOn() => Done.Add("undo");
        public void BombAdsShown() => Done.Add("video");
        public int GetReviveCost(AreYouSureReason reason) => 20;
        public int GetReviveCount() => 0;
        public int GetReviveSeconds() => 30;
        public GenericRewardsData? GetRevivesRewards(GameState gameState) => null;
        public void PerformFreeBombUndo() { }
        /// <summary>
        /// Answers from the flag and does not use it up, so repeated calls give the same result.
        /// </summary>
        public bool UseFreeBomb() => HasFreeBomb;
        public void OutOfSpacePlayOn() => Done.Add("play on");
        public void OutOfTimePlayOn() => Done.Add("more time");
        public void FreeBomb() => Done.Add("free");
        public void QuitLevel() => Done.Add("quit");
        public void FailLevel() => Done.Add("fail");
        public void Continue() => Done.Add("continue");
    }

    private sealed class NoPopups : IPopupService
    {
        public SceneObject PopupsContainer => new("");
        public void AssignPopupsContainer(IPopupsContainer popupsContainer) { }
        public Task<IPopupView?> ShowAsync<T>(IAsset asset, T data, CancellationToken token = default) => Task.FromResult<IPopupView?>(null);
    }

    private sealed class SlowTemplates : IAssetManager
    {
        public List<object?> Released { get; } = [];

        public async Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class
        {
            // The caller gets control back here, and the rest runs only once the host has moved on
            // by a tenth of a second. This gives a test the gap in which to unload.
            await Wait.Seconds(0.1f);
            return LoadResult<T>.Success((T)(object)Templates.Create($"{asset}"), default);
        }

        public Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null) =>
            throw new NotSupportedException();
        public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
        public bool IsCached(IAsset? asset) => true;
        /// <summary>
        /// Keeps what is given back, so that a test can count the releases.
        /// </summary>
        public void Release(object? obj) => Released.Add(obj);
    }

    private sealed class Videos : IRewardedAdsService
    {
        public bool IsFeatureActive => true;
        public int RewardedAdsCounterPerAttempt => 0;
        public bool CanShow(string placementName) => true;
        /// <summary>
        /// Any name but "outOfTime" gets the reward data, which is how the bomb question comes to
        /// its own offer.
        /// </summary>
        public IRewardedAdsPlacementData GetConfig(string placementName) =>
            placementName == "outOfTime"
                ? new OutOfTimeRewardedAdsPlacementData { TimeInSeconds = 15 }
                : new OutOfSpaceRewardedAdsPlacementData { RewardAmount = 1 };
        public Task<(bool IsShown, RewardedAdsError Error)> ShowAd(string placementName, CancellationToken token) =>
            Task.FromResult((true, RewardedAdsError.NoError));
        public void InitializeConfig(RewardedAdsConfigData? rewardedAdsConfigData) { }
        public RewardedAdsAnalyticsPayload GetAnalyticsPayload() => new();
    }

    private sealed class Known : IReadOnlyConfigurationResolver
    {
        /// <summary>
        /// Read once when the object is created, not at each access, so a current host is needed at
        /// that moment.
        /// </summary>
        public GameConfig? AdminConfiguration { get; } = GameHost.Current.Part<ContentResources>().Load<GameConfig>("configuration/game");
    }
}
