/*
 * Builds the question asked before a level is given up and checks its steps, the achievements it
 * lists and the effect of closing it. Question passes a reason to the converter factory along with
 * an AreYouSureSituation, in which the one Situation object fills three places: data, revives and
 * actions. Two tests read the resulting view data directly. The last one opens it as a popup in a
 * ScreenHost, taps through it and reads from Situation.Done which action was performed.
 */
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.Gallery;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class AreYouSureTests
{
    private readonly Situation _situation = new();

    /// <summary>
    /// A free bomb changes only the first step. A limitless life removes the step about the lost
    /// life; for Quit that is the only step, so QuitGeneral takes its place.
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
        // Flattens the steps to their content components in order and drops other components, so a
        // missing, extra or swapped step fails the comparison.
        var shown = Question(reason).AreYouSureSteps.SelectMany(step => step.ComponentsData).OfType<AreYouSureContentComponentData>();
        Assert.Equal(steps, shown.Select(content => content.ContentType));
    }

    [Fact]
    public void OnlyAchievementsOfThisModeAreShownByTheirPriority()
    {
        // Two of five achievements remain. The entry for daily belongs to another game state than
        // the NORMALSEQUENCE that Question uses, and unknown has no entry. Of the rest, packs (1)
        // and tiles (2) come before coins (3), which the maximum of 2 cuts off.
        var config = new AreYouSureConfigData
        {
            MaxAchievementsToShow = 2,
            AchievementPriorities = [new() { Type = "coins", SubType = "", Priority = 3 }, new() { Type = "packs", SubType = "", Priority = 1 },
                new() { Type = "daily", SubType = "", GameState = GameState.DAILYQUEST }, new() { Type = "tiles", SubType = "", Priority = 2 }],
        };
        var question = Question(AreYouSureReason.Quit, config, new Achievement("coins"), new Achievement("unknown"), new Achievement("packs"), new Achievement("daily"), new Achievement("tiles"));
        var lost = (AreYouSureContentTypeData)question.AreYouSureSteps[0].ComponentsData.OfType<AreYouSureContentComponentData>().Single().ContentData!;
        Assert.Equal(["packs", "tiles"], lost.ContentItems.Select(item => item.Type));
        Assert.StartsWith("{\"achievement_1_type\":\"packs\",", question.AnalyticsDataWrapper.Achievements);
    }

    [Fact]
    public void ClosingEveryStepGivesTheLevelUpOnceAndTellsItOnce()
    {
        var closed = 0;
        // A named local function, so that the same handler can be unsubscribed further down.
        void Count() => closed++;
        SignalBus.Get<AreYouSureV2PopupClosedSignal>().Subscribe(Count);
        using var screens = new ScreenHost();
        var popup = screens.Open<AreYouSurePopupViewController>(Question(AreYouSureReason.OutOfTime));
        screens.Run(2);
        Assert.True(screens.Shows("More time"));
        screens.Tap("close");
        screens.Run(1);
        // The first close only leads from the offer of more time to the step about the lost life,
        // so no action may have run yet.
        Assert.Empty(_situation.Done);
        screens.Tap("close");
        // The second tap has already ended the question. Closing the popup once more by code must
        // add neither another "fail" nor another signal.
        popup.CloseAsync();
        screens.Run(1);
        SignalBus.Get<AreYouSureV2PopupClosedSignal>().Unsubscribe(Count);
        Assert.Equal(["fail"], _situation.Done);
        Assert.Equal(1, closed);
    }

    /// <summary>
    /// The free bomb and the limitless life come from _situation, so a test has to set them before
    /// this call. Without a config, null is passed on.
    /// </summary>
    private AreYouSureViewData Question(AreYouSureReason reason, AreYouSureConfigData? config = null, params IAreYouSureAchievement[] achievements) =>
        AreYouSureDataConverterFactory.GetConverter(reason, new AreYouSureSituation(
            GameState.NORMALSEQUENCE, LevelDifficulty.Normal, config, _situation, _situation, [.. achievements], _situation, IsNewDailyPuzzle: true)).GetViewData();

    private sealed record Achievement(string Type) : IAreYouSureAchievement
    {
        public string SubType => "";
        public int Amount => 1;
        public bool ShouldDisplay() => true;
    }

    /// <summary>
    /// The outcome methods only write a word to Done, in the order of the calls, so a test can
    /// compare the whole sequence.
    /// </summary>
    private sealed class Situation : IAreYouSureDataProvider, IAreYouSureReviveService, IAreYouSureActions
    {
        public List<string> Done { get; } = [];
        public bool HasFreeBomb { get; set; }
        public bool HasLimitlessLife { get; set; }
        public bool HasJoinedNelvoMaster => false;
        public bool IsExplodedByDynamite => false;
        public bool TryUseRevive(AreYouSureReason reason) => false;
        public int GetReviveCost(AreYouSureReason reason) => 20;
        public int GetReviveCount() => 0;
        public int GetReviveSeconds() => 30;
        public GenericRewardsData? GetRevivesRewards(GameState gameState) => null;
        public void PerformFreeBombUndo() { }
        /// <summary>
        /// Reports the flag without using it up: the free bomb is still there afterwards.
        /// </summary>
        public bool UseFreeBomb() => HasFreeBomb;
        public void OutOfSpacePlayOn() => Done.Add("play on");
        public void OutOfTimePlayOn() => Done.Add("more time");
        public void FreeBomb() => Done.Add("free");
        public void QuitLevel() => Done.Add("quit");
        public void FailLevel() => Done.Add("fail");
        public void Continue() => Done.Add("continue");
    }
}
