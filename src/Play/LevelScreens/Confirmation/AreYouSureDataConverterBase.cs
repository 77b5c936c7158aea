/*
 * Builds the steps of the question from one AreYouSureSituation and leaves the choice of content
 * to the derived converters. A derived GetViewData calls the Add methods in the order in which the
 * player meets the steps, since each appends to the shared Steps list. AnalyticsDataWrapper is
 * filled along the way: the constructor sets the attempts and the cost, GetAvailableAchievements
 * the losses, and the derived class the reason. Both objects go into the view data uncopied, so a
 * converter serves one popup.
 */
using Nelvora.Core;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>All that the questions are made from.</summary>
public sealed record AreYouSureSituation(
    GameState GameState, LevelDifficulty LevelDifficulty, AreYouSureConfigData? Config, IAreYouSureDataProvider Data, IAreYouSureActions Actions,
    List<IAreYouSureAchievement> Achievements, IAreYouSureReviveService Revive, bool IsNewDailyPuzzle);

public interface IAreYouSureDataConverter
{
    /// <summary>Called once for each converter.</summary>
    AreYouSureViewData GetViewData();
}

/// <summary>Turns what happened into the steps of the question.</summary>
public abstract class AreYouSureDataConverterBase : IAreYouSureDataConverter
{
    protected AreYouSureDataConverterBase(AreYouSureSituation situation)
    {
        // Set before the wrapper is made, because ReviveCost reads it. ReviveCost also calls the
        // derived Reason from here, so an override must not rely on anything that a derived
        // constructor body sets.
        Situation = situation;
        AnalyticsDataWrapper =
            new AreYouSureAnalyticsDataWrapper { CurrentAttemptsAmount = situation.Revive.GetReviveCount(), ReviveCost = ReviveCost };
    }

    public abstract AreYouSureReason Reason { get; }

    protected AreYouSureSituation Situation { get; }
    protected List<AreYouSureStepData> Steps { get; } = [];
    protected AreYouSureAnalyticsDataWrapper AnalyticsDataWrapper { get; }
    /// <summary>
    /// A daily quest without the new puzzle fails this test and is treated as a level that costs a
    /// life.
    /// </summary>
    protected bool IsDailyPuzzleState => Situation is { GameState: GameState.DAILYQUEST, IsNewDailyPuzzle: true };

    private int ReviveCost => Situation.Revive.GetReviveCost(Reason);
    /// <summary>
    /// Without a configuration no achievement has a rule, so none is shown, whatever the limit.
    /// </summary>
    private int MaxAchievements => Situation.Config?.MaxAchievementsToShow ?? AreYouSureConst.MaxAchievementsToShow;

    public abstract AreYouSureViewData GetViewData();

    protected void AddStripComponent(string stripLocalizationKey, string stripDefaultText) =>
        Steps.Add(new AreYouSureStepData([new AreYouSureStripComponentData(stripLocalizationKey, stripDefaultText)]));

    protected void AddPopupComponents(
        AreYouSureContentType type, PopupWords words, IAreYouSureContentTypeData? content, bool isOffer, bool shouldShowAdButton)
    {
        // The popup shows the components in list order. The button comes before the content
        // because ShowWayOut, which runs once the content is set up, asks the button component
        // whether it has a video.
        var step = new AreYouSureStepData(
        [
            new AreYouSureButtonComponentData(ReviveCost, Reason, words.ButtonKey, words.ButtonText, Situation.GameState, type, shouldShowAdButton),
            new AreYouSurePopupComponentData(
                Situation.Data.HasJoinedNelvoMaster, Reason, words.HeaderKey, words.HeaderText, Situation.LevelDifficulty),
            new AreYouSureContentComponentData(type, content),
        ]);
        if (isOffer)
            step.ComponentsData.AddRange([new AreYouSureBannerComponentData(), new AreYouSureTapToSeeTheBoardComponentData()]);
        Steps.Add(step);
    }

    /// <summary>Adds the step that says what the player loses by giving up. If nothing is lost, there is no such step.</summary>
    protected void AddLossStep(AreYouSureContentType achievements, AreYouSureContentType life, PopupWords words, bool shouldShowAdButton)
    {
        // The first loss that applies wins: achievements, then the daily puzzle, then a life. With
        // limitless lives and no achievements nothing is added, and declining the offer ends the
        // sequence at once.
        if (GetAvailableAchievements() is { } lost)
            AddPopupComponents(achievements, words, lost, isOffer: false, shouldShowAdButton);
        else if (IsDailyPuzzleState)
            AddPopupComponents(AreYouSureContentType.DailyPuzzleLoseLife, words, content: null, isOffer: false, shouldShowAdButton);
        else if (!Situation.Data.HasLimitlessLife)
            AddPopupComponents(life, words, content: null, isOffer: false, shouldShowAdButton);
    }

    /// <summary>
    /// Returns null when there is nothing to show, so callers can choose the content by a null
    /// test. It also writes the reported achievements, except when the situation has none at all:
    /// then the wrapper is left untouched.
    /// </summary>
    protected AreYouSureContentTypeData? GetAvailableAchievements()
    {
        if (Situation.Achievements.Count == 0)
            return null;
        // Lower priority numbers come first, and the limit is applied after sorting. Priorities 3,
        // 1 and 2 with a limit of 2 show the achievements with 1 and 2.
        var shown = Situation.Achievements.Where(ShouldDisplayAchievement).OrderBy(GetPriority).Take(MaxAchievements).ToList();
        AnalyticsDataWrapper.Achievements = shown.Count == 0 ? "null" : AchievementsToJson(shown);
        // The content data is read now, but the prefab only when the view calls the function.
        return shown.Count == 0
            ? null
            : new AreYouSureContentTypeData(
                [.. shown.Select(static achievement => new AreYouSureContentItem(achievement.ContentData, () => achievement.ContentPrefab))]);
    }

    private bool ShouldDisplayAchievement(IAreYouSureAchievement achievement) =>
        IsAchievementSupportGameState(achievement) && achievement.ShouldDisplay();
    private bool IsAchievementSupportGameState(IAreYouSureAchievement achievement) => RuleOf(achievement)?.GameState == Situation.GameState;
    /// <summary>
    /// Only for achievements that passed ShouldDisplayAchievement: one without a rule fails the
    /// game state test there, so the rule can't be null here.
    /// </summary>
    private int GetPriority(IAreYouSureAchievement achievement) => RuleOf(achievement)!.Priority;

    /// <summary>Uses the first rule for its kind.</summary>
    private AreYouSureAchievementPriorityData? RuleOf(IAreYouSureAchievement achievement) =>
        Situation.Config?.AchievementPriorities?.Find(rule => rule.Type == achievement.Type && rule.SubType == achievement.SubType);

    /// <summary>
    /// Numbers the keys from 1 in the order shown: two achievements give achievement_1_type up to
    /// achievement_2_amount, all in one flat object on a single line.
    /// </summary>
    private static string AchievementsToJson(List<IAreYouSureAchievement> achievements)
    {
        var json = new JObject();
        foreach (var (i, achievement) in achievements.Index())
        {
            json[$"achievement_{i + 1}_type"] = achievement.Type;
            json[$"achievement_{i + 1}_subtype"] = achievement.SubType;
            json[$"achievement_{i + 1}_amount"] = achievement.Amount;
        }
        return json.ToString(Formatting.None);
    }

    protected sealed record PopupWords(string HeaderKey, string HeaderText, string ButtonKey, string ButtonText)
    {
        public static readonly PopupWords PlayOn = AreYouSure(AreYouSureConst.PlayOnKey, AreYouSureConst.PlayOnDefault);
        public static readonly PopupWords MoreTime = AreYouSure(AreYouSureConst.MoreTimeKey, AreYouSureConst.MoreTimeDefault);
        public static readonly PopupWords Quit = AreYouSure(AreYouSureConst.QuitKey, AreYouSureConst.QuitDefault);
        public static readonly PopupWords FreeBomb = new(
            AreYouSureConst.FreeBombHeaderKey, AreYouSureConst.FreeBombHeaderDefault, AreYouSureConst.ContinueKey, AreYouSureConst.ContinueDefault);

        private static PopupWords AreYouSure(string buttonKey, string buttonText) =>
            new(AreYouSureConst.HeaderKey, AreYouSureConst.HeaderDefault, buttonKey, buttonText);
    }
}
