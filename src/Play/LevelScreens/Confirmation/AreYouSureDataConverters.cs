/*
 * Decides, for each reason, which steps the player sees and what the buttons do. The factory picks
 * a converter, whose GetViewData fills the inherited Steps and wraps them with the actions. For a
 * lost level the steps are a strip, an offer and, if something is lost, a warning; running out of
 * steps fails the level. For quitting there is a single step, and running out of steps goes on
 * with the level.
 */
namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public static class AreYouSureDataConverterFactory
{
    /// <summary>
    /// Makes a new converter on each call, as GetViewData may run only once on each. There is no
    /// default arm, so a new reason needs its own; a value without one throws at run time.
    /// </summary>
    public static IAreYouSureDataConverter GetConverter(AreYouSureReason reason, AreYouSureSituation situation) => reason switch
    {
        AreYouSureReason.OutOfTime => new OutOfTimeAreYouSureDataConverter(situation),
        AreYouSureReason.Bomb => new HoleBombAreYouSureDataConverter(situation),
        AreYouSureReason.Quit => new QuitAreYouSureDataConverter(situation),
        AreYouSureReason.OutOfSpace => throw new ArgumentOutOfRangeException(nameof(reason), reason, "there is no popup for this loss"),
    };
}

/// <summary>The hole has swallowed a bomb. Its price is that of playing on, not of the undo booster.</summary>
public sealed class HoleBombAreYouSureDataConverter(AreYouSureSituation situation) : AreYouSureDataConverterBase(situation)
{
    /// <summary>
    /// Goes to the price lookup and into the button and popup data; the reports get Bomb instead,
    /// set below.
    /// </summary>
    public override AreYouSureReason Reason => AreYouSureReason.OutOfSpace;

    public override AreYouSureViewData GetViewData()
    {
        AddStripComponent(AreYouSureConst.BombStripKey, AreYouSureConst.BombStripDefault);
        // Asked once and kept, because the words, the rewards, the content, the video button and
        // the main action must all agree on it.
        var isFree = Situation.Revive.UseFreeBomb();
        var words = isFree ? PopupWords.FreeBomb : PopupWords.PlayOn;
        // May be null or empty. Either way the player sees the plain bomb or dynamite offer, and
        // the value is still passed on to the view data and the reports.
        var rewards = isFree ? null : Situation.Revive.GetRevivesRewards(Situation.GameState);
        if (isFree)
            AddPopupComponents(AreYouSureContentType.HoleBombFree, words, content: null, isOffer: false, shouldShowAdButton: false);
        else if (rewards is { Rewards.Count: > 0 })
            AddPopupComponents(
                AreYouSureContentType.HoleBombReviveReward, words,
                new AreYouSureRewardsContentViewData(rewards), isOffer: true, shouldShowAdButton: true);
        else
            AddPopupComponents(
                Situation.Data.IsExplodedByDynamite ? AreYouSureContentType.Dynamite : AreYouSureContentType.HoleBomb,
                words, content: null, isOffer: true, shouldShowAdButton: true);
        // Takes the same words as the offer, because the main button has one action for all steps.
        AddLossStep(AreYouSureContentType.HoleBombAchievement, AreYouSureContentType.HoleBombLoseLife, words, shouldShowAdButton: !isFree);
        // The popup controller compares this with Bomb to wait 0.6 seconds before the first step.
        // With the value of Reason the strip would cover the explosion.
        AnalyticsDataWrapper.Reason = AreYouSureReason.Bomb;
        AnalyticsDataWrapper.AvailableReviveRewards = rewards;
        return new AreYouSureViewData
        {
            AreYouSureSteps = Steps,
            MainButtonAction = isFree ? Situation.Actions.FreeBomb : Situation.Actions.OutOfSpacePlayOn,
            SequenceEndedAction = Situation.Actions.FailLevel,
            AdsShownAction = Situation.Actions.OutOfSpaceAdsShown,
            RewardsData = rewards,
            AnalyticsDataWrapper = AnalyticsDataWrapper,
        };
    }
}

public sealed class OutOfTimeAreYouSureDataConverter(AreYouSureSituation situation) : AreYouSureDataConverterBase(situation)
{
    public override AreYouSureReason Reason => AreYouSureReason.OutOfTime;

    public override AreYouSureViewData GetViewData()
    {
        AddStripComponent(AreYouSureConst.OutOfTimeStripKey, AreYouSureConst.OutOfTimeStripDefault);
        var words = PopupWords.MoreTime;
        // Read once, so that the popup and the reports name the same number of seconds.
        var seconds = Situation.Revive.GetReviveSeconds();
        AddPopupComponents(
            AreYouSureContentType.OutOfTime, words, new OutOfTimeContentTypeData(seconds, Situation.GameState),
            isOffer: true, shouldShowAdButton: true);
        AddLossStep(AreYouSureContentType.OutOfTimeAchievement, AreYouSureContentType.OutOfTimeLoseLife, words, shouldShowAdButton: true);
        AnalyticsDataWrapper.Reason = Reason;
        AnalyticsDataWrapper.ReviveSeconds = seconds;
        return new AreYouSureViewData
        {
            AreYouSureSteps = Steps,
            MainButtonAction = Situation.Actions.OutOfTimePlayOn,
            SequenceEndedAction = Situation.Actions.FailLevel,
            AdsShownAction = Situation.Actions.OutOfTimeAdsShown,
            AnalyticsDataWrapper = AnalyticsDataWrapper,
        };
    }
}

/// <summary>The player wants to leave; closing the question goes on with the level.</summary>
public sealed class QuitAreYouSureDataConverter(AreYouSureSituation situation) : AreYouSureDataConverterBase(situation)
{
    public override AreYouSureReason Reason => AreYouSureReason.Quit;

    public override AreYouSureViewData GetViewData()
    {
        var words = PopupWords.Quit;
        var lost = GetAvailableAchievements();
        // Follows the order of AddLossStep, but ends in QuitGeneral where that method adds
        // nothing: the player must be asked even when only the progress is lost.
        var type = lost != null ? AreYouSureContentType.QuitAchievement
            : IsDailyPuzzleState ? AreYouSureContentType.QuitDailyPuzzle
            : Situation.Data.HasLimitlessLife ? AreYouSureContentType.QuitGeneral
            : AreYouSureContentType.QuitLoseLife;
        AddPopupComponents(type, words, lost, isOffer: false, shouldShowAdButton: true);
        AnalyticsDataWrapper.Reason = Reason;
        // Replaces the cost that the base constructor looked up, since quitting revives nobody.
        AnalyticsDataWrapper.ReviveCost = 0;
        // The roles are turned round compared with a lost level: here the main button leaves, and
        // the cross, with no step after this one, runs Continue.
        return new AreYouSureViewData
        {
            AreYouSureSteps = Steps,
            MainButtonAction = Situation.Actions.QuitLevel,
            SequenceEndedAction = Situation.Actions.Continue,
            AnalyticsDataWrapper = AnalyticsDataWrapper,
        };
    }
}
