/*
 * Lays out the tournament popup: a header with ribbon and timer, the podium, and a panel with the
 * leaderboard above the multiplier bar. The constructor builds the scene and its show and hide
 * scenarios, Initialize fills in one tournament's data, and ShowProgress passes progress on to the
 * bar through its controller.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A tournament's board, before the stage with the prizes of the first three.</summary>
public sealed class TournamentPopupView : TournamentBasePopupView
{
    /// <summary>
    /// The 211 taken from the list are its top margin of 14, the bar's 124 and bottom margin of 57,
    /// and 16 between list and bar.
    /// </summary>
    private const float PanelTop = 880, PanelHeight = 1500, ListHeight = PanelHeight - 211;

    private readonly PrizePodium _podium = new(below: 80, hidden: 60);
    private readonly LeaderboardView _leaderboardView = new(ListHeight) { _smallestItemAmountDuration = 1.3f };
    private readonly TournamentPopupMultiplierBarComponent _bar = new();
    private readonly GenericProgressViewController multiplierViewController;

    [Template("TournamentPopup")]
    public TournamentPopupView()
    {
        SceneObject header, stage, panel;
        // Has to exist before the screen is put together, because the header places its scene
        // object.
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        _podium.SceneObject.Transform.LocalScale = new(1.06f);
        Screen(
            Theatre(),
            stage = Group(0, 0, Twinkles(1000, 420).Top(300), _podium.Top(PanelTop - 30 - PrizePodium.Height)).Fill(),
            panel = Panel(PopupWidth, PanelHeight, _leaderboardView.Top(14), _bar.Bottom(57)).Top(PanelTop),
            header = Group(
                0, 0, Ribbon("Star Cup", 800, EventLooks.StarCup).Top(44), timer.Whole.Top(210),
                Sides(InfoButton(112).Corner(System.Numerics.Vector2.UnitY, 40, 60), PageCross(OnXButtonDown))).Fill())
            .With(this);
        multiplierViewController = new() { barComponent = _bar };
        _showScenario = [Meanwhile(ComeFrom(header, y: 400)), Meanwhile(Pop(stage)), Meanwhile(Arrive(SceneObject)), ComeFrom(panel, y: -1600)];
        _hideScenario = [Sink(SceneObject)];
    }

    public override void Initialize(TournamentLeaderboardViewData data)
    {
        base.Initialize(data);
        // The podium asks for rewards by rank; without tournament data or a board the answer is
        // null.
        _podium.Show(rank => data.TournamentViewData?.Board?.GetRoundRewardsForRank(rank));
        _tournamentLeaderboardController = new(_leaderboardView);
    }

    /// <summary>
    /// Not awaited, so the caller goes on at once. Data is read without a null check and must be
    /// set by then.
    /// </summary>
    public override void ShowProgress(GenericProgressViewData viewData) =>
        MultiplierProgress.Show(multiplierViewController, viewData, Data.ViewData.Id, "leaderboard", Logger, Token).Forget();
}
