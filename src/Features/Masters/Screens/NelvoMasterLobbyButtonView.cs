/*
 * Shows the player's world rank in the lobby and celebrates with a crown when the progress has
 * grown. Initialize draws the rank, compares the present progress with the one remembered in
 * _round and then stores it. EnterEGTSignal repeats all of that, while LeaderboardsChangedSignal
 * redraws only the rank. The widget is active only for a player who has joined, and a tap leads to
 * the leaderboard page.
 */
using Common.ScenarioEditor.ScenarioActions;
using Levels;
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Engine.Views;
using Nelvora.Features.Masters.Boards;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The player's place in the world, above the masters' lobby. A tap opens the leaderboard.</summary>
public sealed class NelvoMasterLobbyButtonView : LobbyWidget
{
    private const float CrownSeconds = 2, AppearSeconds = 0.35f, SinkSeconds = 0.3f;

    private readonly LocalizedText rankText = Hugging(Label("", Number.At(58), 0), 200);
    /// <summary>
    /// A step inside _won that is kept in a field because ShowCrown sets its length anew before
    /// each run.
    /// </summary>
    private readonly DelayCommand _crownStays = new();
    private readonly ScenarioBase _won;
    private NelvoMasterController _masters = null!;
    private INelvoMasterProgressService _progress = null!;
    private ILobbyAnimationConfigService _timings = null!;
    /// <summary>
    /// -1 means that no progress has been seen yet.
    /// </summary>
    private int _round = -1;

    [Template(Place + "Masters")]
    public NelvoMasterLobbyButtonView()
    {
        SceneObject trophy, crown;
        Pressable(Group(470, 210,
            Ribbon("Hole Master", 470, Orange, 94, tails: 0.4f).Top(0),
            Card(Dark, 330, 92, Row(14, trophy = Icon("trophy", 74), rankText).At(0, 0)).Top(104),
            crown = Icon("crown", 150).At(0, -630).SceneObject.Off()),
                "masters rank", OpenTable)
            .SceneObject.Top(436).With(this);
        _won = [Show(crown), Pop(crown, AppearSeconds), _crownStays, ComeFrom(crown, y: -60, seconds: SinkSeconds), Hide(crown), Pulse(trophy, 1.4f)];
    }

    [Sample("masters")]
    public static SceneObject Sample()
    {
        var place = new NelvoMasterLobbyButtonView();
        place.rankText.SetNonLocalizedText("#136");
        return AreaScenery.Page(
            IslandLook.Masters, AreaScenery.Masters(),
            Group(0, 0, place.SceneObject, LobbyPage.Events(), LobbyPage.Streak()).Fill(), "Round 2");
    }

    [Inject]
    public void Inject(NelvoMasterController masters, INelvoMasterProgressService progress, ILobbyAnimationConfigService timings) =>
        (_masters, _progress, _timings) = (masters, progress, timings);

    public override void Initialize()
    {
        ShowRank();
        var round = _progress.GetProgress();
        // The first call only remembers the progress. Going from 4 to 5 shows the crown; staying
        // at 5 or falling back to 0 does not.
        if (_round >= 0 && round > _round)
            ShowCrown();
        _round = round;
    }

    protected override void OnWake()
    {
        Listen<LeaderboardsChangedSignal>(ShowRank);
        Listen<EnterEGTSignal>(Initialize);
    }

    private void ShowCrown()
    {
        // The speed shortens or stretches the whole show, but the pop and the sinking keep their
        // lengths, so the wait takes up the difference. At speed 1 it is 2 - 0.35 - 0.3 = 1.35
        // seconds; at speed 4 it would be 0.5 - 0.65, and Max makes that 0.
        var seconds = CrownSeconds / _timings.GetNelvoMasterLobbyCrownAnimationConfig().speed;
        _crownStays._secondsToWait = Math.Max(seconds - AppearSeconds - SinkSeconds, 0);
        _won.ExecuteSafe();
    }

    private void ShowRank()
    {
        // Decided on each redraw, so the button can appear after joining as soon as one of the two
        // signals arrives.
        SceneObject.Active = _progress.HasJoined();
        var rank = _masters.LeaderboardState.TryGetPlayerInWorld(out var own) ? own!.Rank.ToLocalizedIntFormatNumber("N0") : "-";
        // The translation has to contain the mark {[RANK]} letter for letter, or the text appears
        // without the number. A player outside the world's table gets a dash.
        rankText.SetNonLocalizedText(LocalizationUtil.GetTranslation("NELVO_MASTERS_RANK_BUTTON").Replace("{[RANK]}", rank));
    }

    private static void OpenTable() =>
        UIContainer.Instance?.screenManager?.ActivateMenuScreenSlowly(NelvoMasterLeaderBoardScreen.ScreenName, args: null);
}
