/*
 * Builds example questions with fixed data, so that the popup can be looked at without losing a
 * level. All lists them, and Of wraps each one into a Sample for AreYouSurePopupViewController.
 * The view data comes from Question, which puts button, popup and content components into a single
 * step.
 */
using Nelvora.Core;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Every question, for the gallery.</summary>
public static class AreYouSureSamples
{
    /// <summary>
    /// The reason and the content type are paired by hand, and nothing here checks that they fit.
    /// The type picks the header and the board component, the reason usually the button text.
    /// </summary>
    [Sample]
    public static IEnumerable<Sample> All() =>
    [
        Of("failTime", AreYouSureReason.OutOfTime, AreYouSureContentType.OutOfTime, new OutOfTimeContentTypeData(30, GameState.NORMALSEQUENCE)),
        Of("failBomb", AreYouSureReason.OutOfSpace, AreYouSureContentType.HoleBomb, content: null, LevelDifficulty.Hard),
        Of("failForgiven", AreYouSureReason.OutOfSpace, AreYouSureContentType.HoleBombFree, content: null),
        Of("failDynamite", AreYouSureReason.OutOfSpace, AreYouSureContentType.Dynamite, content: null, LevelDifficulty.SuperHard),
        Of(
            "failPresent", AreYouSureReason.OutOfSpace, AreYouSureContentType.HoleBombReviveReward,
            new AreYouSureRewardsContentViewData(new GenericRewardsData(
                [new GenericRewardData(GenericRewardData.Basic, 1, 0, 1), new GenericRewardData(GenericRewardData.Basic, 0, 4, 20)]))),
        Of("loseLife", AreYouSureReason.OutOfTime, AreYouSureContentType.OutOfTimeLoseLife, content: null),
        Of("quit", AreYouSureReason.Quit, AreYouSureContentType.QuitLoseLife, content: null),
        Of("quitCollected", AreYouSureReason.Quit, AreYouSureContentType.QuitAchievement, new AreYouSureContentTypeData(
        [
            Item(new LevelWinStreakAreYouSureContentItemData(2), LevelWinStreakAreYouSureAchievement.Template + "3"),
            Item(new GoldenTilesAreYouSureContentItemData(7), GoldenTilesAreYouSureAchievement.Template),
            Item(new GoldenTilesAreYouSureContentItemData(25), "AYS_Coins"),
        ])),
    ];

    /// <summary>
    /// Question runs inside the lambda, so each call makes new view data, though around the same
    /// content object.
    /// </summary>
    private static Sample Of(
        string name, AreYouSureReason reason, AreYouSureContentType type,
        IAreYouSureContentTypeData? content, LevelDifficulty difficulty = LevelDifficulty.Normal) =>
        new(name, () => Question(reason, type, content, difficulty), typeof(AreYouSurePopupViewController));

    private static AreYouSureViewData Question(
        AreYouSureReason reason, AreYouSureContentType type, IAreYouSureContentTypeData? content, LevelDifficulty difficulty)
    {
        // The free bomb is tested before the reason: "failForgiven" has the reason OutOfSpace, yet
        // gets the continue text. The switch has no default arm, so a new reason needs its own, or
        // it throws at run time.
        var (key, text) = type == AreYouSureContentType.HoleBombFree ? (AreYouSureConst.ContinueKey, AreYouSureConst.ContinueDefault) : reason switch
        {
            AreYouSureReason.OutOfTime => (AreYouSureConst.MoreTimeKey, AreYouSureConst.MoreTimeDefault),
            AreYouSureReason.Quit => (AreYouSureConst.QuitKey, AreYouSureConst.QuitDefault),
            AreYouSureReason.OutOfSpace or AreYouSureReason.Bomb => (AreYouSureConst.PlayOnKey, AreYouSureConst.PlayOnDefault),
        };
        var (headerKey, header) = type == AreYouSureContentType.HoleBombFree
            ? (AreYouSureConst.FreeBombHeaderKey, AreYouSureConst.FreeBombHeaderDefault)
            : (AreYouSureConst.HeaderKey, AreYouSureConst.HeaderDefault);
        // The cost of 40 and the game state are the same in every sample, whatever its reason.
        List<AreYouSureBaseComponentData> step =
        [
            new AreYouSureButtonComponentData(ReviveCost: 40, reason, key, text, GameState.NORMALSEQUENCE, type, ShouldShowAdButton: false),
            new AreYouSurePopupComponentData(IsInNelvoMasters: false, reason, headerKey, header, difficulty),
            new AreYouSureContentComponentData(type, content),
        ];
        // Only these four types let the board be seen: "failDynamite" ends up with four
        // components, "quit" with three.
        if (type is AreYouSureContentType.OutOfTime or AreYouSureContentType.HoleBomb or AreYouSureContentType.Dynamite
            or AreYouSureContentType.HoleBombReviveReward)
            step.Add(new AreYouSureTapToSeeTheBoardComponentData());
        // No actions are set, so the main button and the end of the steps have nothing to call.
        return new AreYouSureViewData { AreYouSureSteps = [new(step)] };
    }

    /// <summary>
    /// The template is created by a function, so it is made when the item's Template is read, and
    /// anew at each read.
    /// </summary>
    private static AreYouSureContentItem Item(IAreYouSureContentItemData data, string template) => new(data, () => Templates.Create(template));
}
