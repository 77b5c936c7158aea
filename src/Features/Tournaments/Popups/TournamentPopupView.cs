using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A tournament's board, below the prizes of the first three.</summary>
public sealed class TournamentPopupView : TournamentBasePopupView
{
    private const float PanelHeight = 2040, HeaderHeight = 664, ListHeight = PanelHeight - HeaderHeight - 440;

    private readonly PrizePodium _podium = new();
    private readonly LeaderboardView _leaderboardView = new(ListHeight) { _smallestItemAmountDuration = 1.3f };
    private readonly TournamentPopupMultiplierBarComponent _bar = new();
    private readonly GenericProgressViewController multiplierViewController;

    [Template("TournamentPopup")]
    public TournamentPopupView()
    {
        SceneObject shade, panel;
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        Screen(
            shade = Shade(),
            panel = Popup("Star Cup", PanelHeight, OnXButtonDown,
                Header(HeaderHeight, StageLights(PopupWidth - 24, HeaderHeight).At(0, 0), Twinkles(900, 360).Top(260), timer.Whole.Top(66), InfoButton(108).Corner(new(0, 1), 34, 72), _podium.Bottom(0)),
                _leaderboardView.Top(HeaderHeight + 24), _bar.Bottom(276), Play.Bottom(57)).At(0, -40))
            .With(this);
        multiplierViewController = new() { barComponent = _bar };
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    public override void Initialize(TournamentLeaderboardViewData data)
    {
        base.Initialize(data);
        _podium.Show(rank => data.TournamentViewData?.Board?.GetRoundRewardsForRank(rank));
        _tournamentLeaderboardController = new(_leaderboardView);
    }

    public override void ShowProgress(GenericProgressViewData viewData) =>
        MultiplierProgress.Show(multiplierViewController, viewData, Data.ViewData.Id, "leaderboard", Logger, Token).Forget();
}
