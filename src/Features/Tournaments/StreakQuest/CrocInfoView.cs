/*
 * Explains the quest in three rows below a prize chest. The constructor lays out the sentences
 * with open placeholders, and ShowInfo fills them from Data each time, after the base class has
 * run.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Explains a streak quest.</summary>
public sealed class CrocInfoView : TournamentInfoComponent
{
    /// <summary>The room for the prize, which stands above the explanations.</summary>
    private const float PrizeRoom = CrocGrandPrizeView.Height + 10, First = ExplanationTop + PrizeRoom;

    private readonly CrocGrandPrizeView grandPrizeView = new();
    private readonly LocalizedText competitorsAmountText, stepsAmountText, prizeDescriptionText;

    /// <summary>
    /// PrizeRoom goes into both the total height and First, so the panel grows by as much as the
    /// rows move down. A fourth row would also need a higher number in HeightExplaining.
    /// </summary>
    [Template("QuestInfo")]
    public CrocInfoView() : base(null) => Build(HeightExplaining(3) + PrizeRoom, BeanstalkFoot(400, Reader("stalk")),
        grandPrizeView.Top(ExplanationTop),
        Explanation(Icon("team", 170).SceneObject, competitorsAmountText = ExplainingWords("{0} players start at the foot of the stalk.")).Top(First),
        Explanation(
            Icon("stalk", 170).SceneObject,
            stepsAmountText = ExplainingWords("Win {0} levels in a row to reach the top. Lose one, and you fall!"))
            .Top(First + ExplanationHeight),
        Explanation(Icon("coinPile", 170).SceneObject, prizeDescriptionText = ExplainingWords("All who get there share {0} coins."))
            .Top(First + 2 * ExplanationHeight));

    public override void ShowInfo(string source)
    {
        base.ShowInfo(source);
        grandPrizeView.ShowPrize(Data.InfoGrandPrizeAmount);
        Fill(competitorsAmountText, Data.LeaderboardSize);
        Fill(stepsAmountText, Data.TargetGoal);
        Fill(prizeDescriptionText, Data.InfoGrandPrizeAmount.ToLocalizedIntFormatNumber("N0"));
    }

    /// <summary>
    /// Passing the text's own key back keeps its sentence and changes only the value, so ShowInfo
    /// can run again with other numbers.
    /// </summary>
    private static void Fill(LocalizedText text, object value) => text.SetLocalization(text.LocalizedKey, text.LocalizedKey, value);
}
