using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Reports;
using Nelvora.Game.Friends;
using Nelvora.Game.Lobby.Players;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The small group against which a master plays for a while, and at its end what the place was worth.</summary>
public sealed class NelvoMasterLeagueLeaderboardPopup : PopUp, IEachFrame
{
    public const string ScreenName = "NelvoMasterLeagueLeaderboardPopup";

    private const float PanelHeight = 1960, StageHeight = 796, ListTop = StageHeight + 20;
    private const int RowsInSight = 5;

    private readonly LeaderBoardPodium _podium = new(StageHeight, hasPrizes: true);
    private readonly RecyclingList<IBaseLeaderBoardParticipantModel> _list = List<IBaseLeaderBoardParticipantModel>(
        PlayerRow.ListWidth, PanelHeight - ListTop - 236, PlayerRow.Pitch, static () => new NelvoMasterLeaderBoardPlayerCardView(hasPrizes: true));
    private readonly LocalizedText rankText = Label("", PlayerRow.OwnInk.At(64), 110), rewardText = Hugging(Label("", Number.On(Orange).At(62), 0), 170);
    private readonly AvatarDisplayer _picture = new(78);
    private readonly SceneObject _result;
    private readonly ScenarioBase ongoingStateScenario, finishedStateScenario, claimStateRewardScenario, claimStateNoRewardScenario;
    private NelvoMasterController? _masters;
    private NelvoMasterStatSender? _statistics;
    private MastersReporter? _reporter;
    private IUserInfo? _user;
    private bool _isWon;

    /// <summary>The own row's place in the list; none on the podium.</summary>
    private int _ownIndex = -1;

    [Template(ScreenName)]
    public NelvoMasterLeagueLeaderboardPopup()
    {
        SceneObject reward, noReward, timer;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("League", PanelHeight, OnCloseButtonDown,
                _podium, IconButton("info", OnInfoButtonDown, Blue, 104).Corner(new(0, 1), 34, 92),
                timer = new NelvoMasterTimer(isOfEvent: false).Top(72).SceneObject,
                _result = OwnRow(560, 108, rankText.Left(16, 6), _picture.Left(132, 6), reward = Row(8, Icon("coin", 76), rewardText).Right(34, 6),
                    noReward = Label("MASTERS_LEAGUE_NO_PRIZE", Ink, 300, lines: 2).Right(24, 6)).Top(66),
                _list.Top(ListTop), Button("OK", OnCloseButtonDown).Bottom(36)).At(0, -12))
            .With(this);
        (ongoingStateScenario, finishedStateScenario) = ([Show(timer), Hide(_result)], [Hide(timer), Show(_result)]);
        (claimStateRewardScenario, claimStateNoRewardScenario) = ([Show(reward), Hide(noReward)], [Hide(reward), Show(noReward)]);
    }

    [Sample("mastersLeague")]
    public static SceneObject Sample()
    {
        var popup = new NelvoMasterLeagueLeaderboardPopup();
        popup.ShowRows(SampleRows());
        popup.ongoingStateScenario.ExecuteSafe();
        return SampleOpening.Open(popup, new ScreenArguments());
    }

    [Sample("mastersLeagueOver")]
    public static SceneObject SampleOfEnd()
    {
        var (popup, rows) = (new NelvoMasterLeagueLeaderboardPopup(), SampleRows());
        popup.ShowRows(rows);
        popup.ShowResult(rows.Find(static row => row.IsPlayer)!, 80);
        return SampleOpening.Open(popup, new ScreenArguments());
    }

    private static List<NelvoMasterLeaderBoardParticipantModel> SampleRows()
    {
        int[] prizes = [500, 300, 200, 150, 120, 100, 80, 60, 40, 20];
        List<NelvoMasterLeaderBoardParticipantModel> rows = [.. NelvoMasterLeaderBoardScreen.GetDummyLeaderBoardData(15)];
        foreach (var (place, row) in rows.Index())
            row.CoinReward = prizes.ElementAtOrDefault(place);
        return rows;
    }

    [Inject]
    public void Inject(NelvoMasterController masters, NelvoMasterStatSender statistics, MastersReporter reporter, IUserInfo user) =>
        (_masters, _statistics, _reporter, _user) = (masters, statistics, reporter, user);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        if (_masters == null)
            return;
        _masters.TryGetMyPlayerRank(out var rank);
        if (_masters.State.LeagueFinished && _masters.State.GetPlayerParticipantModel() is { } own)
        {
            DisplayClaim(own);
            _statistics?.SendNelvoMasterEndScreenOpenStat(rank);
            _reporter?.SendNelvoMasterEndScreenOpenStat(rank);
        }
        else
        {
            _isWon = false;
            ongoingStateScenario.ExecuteSafe();
            _statistics?.SendNelvoMasterLeagueScreenShownStat(rank);
            _reporter?.SendNelvoMasterLeagueScreenShownStat(rank);
        }
        ShowRows(_masters.State.Participants);
    }

    /// <summary>What was won stands in the own row: above it is told again only while that is out of sight.</summary>
    public void EachFrame()
    {
        if (_isWon)
            _result.Active = _ownIndex >= 0 && _list.RowAt(_ownIndex) == null;
    }

    /// <summary>The best three stand on the podium, the others below it, with the player in sight.</summary>
    private void ShowRows(IReadOnlyList<NelvoMasterLeaderBoardParticipantModel> rows)
    {
        _podium.SetPlayers(rows);
        _podium.Rise();
        _list.SetItems([.. rows.Skip(LeaderBoardPodium.Places)], fromStart: true);
        _ownIndex = rows.ToList().FindIndex(static row => row.IsPlayer) - LeaderBoardPodium.Places;
        if (_ownIndex >= RowsInSight)
            _list.ScrollTo(_ownIndex);
    }

    private void DisplayClaim(NelvoMasterLeaderBoardParticipantModel player) =>
        ShowResult(player, _masters!.GetReward(_user!.UserId).amount);

    private void ShowResult(NelvoMasterLeaderBoardParticipantModel player, int coins)
    {
        rankText.SetNonLocalizedText($"{player.Rank}");
        rewardText.SetNonLocalizedText($"{coins}");
        (coins >= 1 ? claimStateRewardScenario : claimStateNoRewardScenario).ExecuteSafe();
        _picture.Initialize(player.IconType, player.FrameIndex, player.SocialAvatarUrl);
        finishedStateScenario.ExecuteSafe();
        _isWon = coins >= 1;
    }

    private void OnCloseButtonDown()
    {
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }

    private static void OnInfoButtonDown() => UIContainer.Instance?.screenManager?.OpenScreen(NelvoMasterLeaderboardInfoPopUp.ScreenName, new ScreenArguments());
}
