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
public sealed class NelvoMasterLeagueLeaderboardPopup : PopUp
{
    public const string ScreenName = "NelvoMasterLeagueLeaderboardPopup";

    private readonly RecyclingList<IBaseLeaderBoardParticipantModel> _list = List<IBaseLeaderBoardParticipantModel>(
        NelvoMasterLeaderBoardPlayerCardView.Width, 1120, NelvoMasterLeaderBoardPlayerCardView.Pitch, static () => new NelvoMasterLeaderBoardPlayerCardView());
    private readonly LocalizedText rankText = Label("", Title.On(Violet), 200), rewardText = Hugging(Label("", LargeInk, 0), 240);
    private readonly AvatarDisplayer _picture = new(170);
    private readonly ScenarioBase ongoingStateScenario, finishedStateScenario, claimStateRewardScenario, claimStateNoRewardScenario;
    private NelvoMasterController? _masters;
    private NelvoMasterStatSender? _statistics;
    private MastersReporter? _reporter;
    private IUserInfo? _user;

    [Template(ScreenName)]
    public NelvoMasterLeagueLeaderboardPopup()
    {
        SceneObject result, reward, noReward, timer;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("League", 1640, OnCloseButtonDown,
                IconButton("info", OnInfoButtonDown, Blue, 90).Corner(new(0, 1), 34, 112),
                timer = new NelvoMasterTimer(isOfEvent: false).Top(110).SceneObject,
                result = Group(860, 230, _picture.Left(20), rankText.At(-90, 0), reward = Row(12, Icon("coin", 96), rewardText).Right(30),
                    noReward = Label("MASTERS_LEAGUE_NO_PRIZE", Ink, 330, lines: 2).Right(10)).Top(90),
                _list.Top(340), Button("OK", OnCloseButtonDown, Green, 460, 140).Bottom(30)))
            .With(this);
        (ongoingStateScenario, finishedStateScenario) = ([Show(timer), Hide(result)], [Hide(timer), Show(result)]);
        (claimStateRewardScenario, claimStateNoRewardScenario) = ([Show(reward), Hide(noReward)], [Hide(reward), Show(noReward)]);
    }

    [Sample("mastersLeague")]
    public static SceneObject Sample()
    {
        var popup = new NelvoMasterLeagueLeaderboardPopup();
        popup._list.SetItems([.. NelvoMasterLeaderBoardScreen.GetDummyLeaderBoardData(20)]);
        popup.ongoingStateScenario.ExecuteSafe();
        return SampleOpening.Open(popup, new ScreenArguments());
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
            ongoingStateScenario.ExecuteSafe();
            _statistics?.SendNelvoMasterLeagueScreenShownStat(rank);
            _reporter?.SendNelvoMasterLeagueScreenShownStat(rank);
        }
        _list.SetItems([.. _masters.State.Participants], fromStart: true);
    }

    private void DisplayClaim(NelvoMasterLeaderBoardParticipantModel player)
    {
        var reward = _masters!.GetReward(_user!.UserId);
        rankText.SetNonLocalizedText($"{player.Rank}");
        rewardText.SetNonLocalizedText($"{reward.amount}");
        (reward.amount >= 1 ? claimStateRewardScenario : claimStateNoRewardScenario).ExecuteSafe();
        _picture.Initialize(player.IconType, player.FrameIndex, player.SocialAvatarUrl);
        finishedStateScenario.ExecuteSafe();
    }

    private void OnCloseButtonDown()
    {
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }

    private static void OnInfoButtonDown() => UIContainer.Instance?.screenManager?.OpenScreen(NelvoMasterLeaderboardInfoPopUp.ScreenName, new ScreenArguments());
}
