using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Explains a streak quest.</summary>
public sealed class CrocInfoView : TournamentInfoComponent
{
    private readonly CrocGrandPrizeView grandPrizeView = new();
    private readonly LocalizedText competitorsAmountText, stepsAmountText, prizeDescriptionText;

    [Template("QuestInfo")]
    public CrocInfoView() : base(null) => Build("How it works", 1400,
        grandPrizeView.Top(110),
        Row(24, Icon("team", 170), competitorsAmountText = Label("{0} players start at the foot of the stalk.", LargeInk, 640, align: -1, lines: 2)).Top(290),
        Row(24, Icon("beanLeaf", 170), stepsAmountText = Label("Win {0} levels in a row to reach the top. Lose one, and you fall!", LargeInk, 640, align: -1, lines: 3)).Top(510),
        Row(24, Icon("coinPile", 170), prizeDescriptionText = Label("All who get there share {0} coins.", LargeInk, 640, align: -1, lines: 2)).Top(750));

    public override void ShowInfo(string source)
    {
        base.ShowInfo(source);
        grandPrizeView.ShowPrize(Data.InfoGrandPrizeAmount);
        Fill(competitorsAmountText, Data.LeaderboardSize);
        Fill(stepsAmountText, Data.TargetGoal);
        Fill(prizeDescriptionText, Data.InfoGrandPrizeAmount.ToLocalizedIntFormatNumber("N0"));
    }

    private static void Fill(LocalizedText text, object value) => text.SetLocalization(text.LocalizedKey, text.LocalizedKey, value);
}
