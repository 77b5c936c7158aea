/*
 * Shows the table of a league in one of two states: a running round with podium, timer and list,
 * or a finished one with the player's place and prize. The constructor builds both, and the
 * scenarios show one and hide the other. Activate chooses by LeagueFinished and the player's own
 * row, reports the opening to both statistics services and then fills the lists. At the end of a
 * round, ShowResult first picks the parts for a prize or no prize and then brings in the finished
 * view.
 */
using Nelvora.Engine.Views;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Reports;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The small group against which a master plays for a while, and at its end what the place was worth.</summary>
public sealed class NelvoMasterLeagueLeaderboardPopup : PopUp
{
    public const string ScreenName = "NelvoMasterLeagueLeaderboardPopup";

    private const float PanelHeight = 2020, StageHeight = 840, EndListHeight = 3 * PlayerRow.Pitch + 5;

    private readonly LeaderBoardPodium _podium = new(StageHeight, hasPrizes: true);
    private readonly NelvoMasterTimer _timer = new(isOfEvent: false);
    private readonly PlaceStage _place = new(760, over: null);
    /// <summary>
    /// The height is 2020 - 840 - 284 = 896. As the list begins at 860, it ends at 1756 and leaves
    /// 264 for the button below it.
    /// </summary>
    private readonly RecyclingList<IBaseLeaderBoardParticipantModel> _others = Rows(PanelHeight - StageHeight - 284),
        _all = Rows(EndListHeight).EndingWithARow();
    private readonly LocalizedText rewardText = Hugging(Label("", Number.At(180), 0), 560);
    private readonly ScenarioBase ongoingStateScenario, finishedStateScenario, claimStateRewardScenario, claimStateNoRewardScenario;
    private NelvoMasterController _masters = null!;
    private NelvoMasterStatSender _statistics = null!;
    private MastersReporter _reporter = null!;
    private IUserInfo _user = null!;

    [Template(ScreenName)]
    public NelvoMasterLeagueLeaderboardPopup()
    {
        // These are assigned inside the layout expression and used again by the scenarios, so the
        // layout has to be built before them.
        SceneObject theatre, ongoing, finished, reward, noReward, claim, next, confetti;
        Screen(
            BackGroundImage = Shade(), theatre = Theatre(),
            PopUpContainer = Group(0, 0,
                ongoing = Popup("League", PanelHeight, OnCloseButtonDown,
                    _podium, IconButton("info", OnInfoButtonDown, Blue, 112).Corner(new(0, 1), 34, 92), _timer.Top(72),
                    _others.Top(StageHeight + 20), Button("OK", OnCloseButtonDown).Bottom(64)).At(0, -12),
                finished = Group(0, 0, confetti = Confetti(), Moment(FeastTitle("League").Whole, OnCloseButtonDown,
                    Tag("Round over", 420, Orange, 84).Whole.Top(396), _place.At(0, 102),
                    reward = Group(0, 0, Row(24, Icon("coin", 200), rewardText).At(0, 0)).At(0, 560),
                    noReward = Tag("MASTERS_LEAGUE_NO_PRIZE", 980, Dark, 96, lines: 2).Whole.At(0, 560),
                    _all.At(0, -640), claim = Button("Claim", OnCloseButtonDown).Bottom(80), next = Button("Continue", OnCloseButtonDown).Bottom(80)))
                        .Fill()).Fill())
            .With(this);
        _place.SceneObject.Transform.LocalScale = new(1.25f);
        ongoingStateScenario = [Show(theatre, ongoing), Hide(finished)];
        // The steps of _place.Arrival are spread into this scenario after the finished view is
        // shown, so the arrival is not played while the view is still hidden.
        finishedStateScenario = [Hide(ongoing), Show(theatre, finished), .. _place.Arrival];
        // The prize is hidden at first and pops in after 0.9 seconds. This scenario and the next
        // each hide what the other shows, so the result does not depend on which parts were
        // visible before.
        claimStateRewardScenario = [Show(claim, confetti), Hide(reward, noReward, next), Pause(0.9f), Pop(reward)];
        claimStateNoRewardScenario = [Hide(reward, claim, confetti), Show(noReward, next)];
    }

    [Sample("mastersLeague")]
    public static SceneObject Sample() => Sample(TimeSpan.FromHours(40), static _ => { });

    /// <summary>
    /// The 80 coins are passed straight to ShowResult, so the sample does not need GetReward. It
    /// does need a row of the player among the sample rows.
    /// </summary>
    [Sample("mastersLeagueOver")]
    public static SceneObject SampleOfEnd() =>
        Sample(TimeSpan.Zero, static popup => popup.ShowResult(popup._masters.State.GetPlayerParticipantModel()!, 80));

    private static SceneObject Sample(TimeSpan left, Action<NelvoMasterLeagueLeaderboardPopup> then)
    {
        var popup = new NelvoMasterLeagueLeaderboardPopup().Served();
        // Applied before the popup opens, because Activate reads the state at once. The 40 hours
        // of the first sample become 144000 seconds.
        popup._masters.State.Apply(new() { ErrorType = ErrorType.Empty, LeaderboardSecondsLeft = (long)left.TotalSeconds }, SampleRows());
        return SampleOpening.Open(popup, new ScreenArguments(), then: () => then(popup));
    }

    private static List<NelvoMasterLeaderBoardParticipantModel> SampleRows()
    {
        int[] prizes = [500, 300, 200, 150, 120, 100, 80, 60, 40, 20];
        List<NelvoMasterLeaderBoardParticipantModel> rows = [.. NelvoMasterLeaderBoardScreen.GetDummyLeaderBoardData(15)];
        // There are ten prizes for the fifteen rows asked for. ElementAtOrDefault gives 0 from the
        // eleventh row on, so the sample also shows places that win nothing.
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
        // Read before the choice below, because both branches report the rank.
        _masters.TryGetMyPlayerRank(out var rank);
        // The finished view is about the player's own place, so without a row of their own even a
        // finished league takes the other branch.
        if (_masters.State.LeagueFinished && _masters.State.GetPlayerParticipantModel() is { } own)
        {
            DisplayClaim(own);
            _statistics.SendNelvoMasterEndScreenOpenStat(rank);
            _reporter.SendNelvoMasterEndScreenOpenStat(rank);
        }
        else
        {
            ongoingStateScenario.ExecuteSafe();
            // Only this branch raises the podium, which belongs to the ongoing view and is hidden
            // with it in the other state.
            _podium.Rise();
            _statistics.SendNelvoMasterLeagueScreenShownStat(rank);
            _reporter.SendNelvoMasterLeagueScreenShownStat(rank);
        }
        ShowRows(_masters.State.Participants);
    }

    private static RecyclingList<IBaseLeaderBoardParticipantModel> Rows(float height) => List<IBaseLeaderBoardParticipantModel>(
        PlayerRow.ListWidth, height, PlayerRow.Pitch, static () => new NelvoMasterLeaderBoardPlayerCardView(hasPrizes: true));

    /// <summary>The best three are on the podium, and the others are below it. At the end, all are in one list.</summary>
    private void ShowRows(IReadOnlyList<NelvoMasterLeaderBoardParticipantModel> rows)
    {
        // The views of both states are filled, so this method need not know which one is visible.
        // Of 15 participants, the list below the podium gets 12 and the list of the end all 15.
        _podium.SetPlayers(rows);
        _others.SetItems([.. rows.Skip(LeaderBoardPodium.Places)], fromStart: true);
        _all.SetItems([.. rows], fromStart: true);
    }

    /// <summary>
    /// The amount comes from GetReward for the user's id, not from the CoinReward of the row, which
    /// belongs to the table.
    /// </summary>
    private void DisplayClaim(NelvoMasterLeaderBoardParticipantModel player) =>
        ShowResult(player, _masters.GetReward(_user.UserId).amount);

    private void ShowResult(NelvoMasterLeaderBoardParticipantModel player, int coins)
    {
        // One coin is enough to count as won. The same test chooses the scenario below, so the
        // place and the prize tell the same story.
        _place.Show(player.Rank, isWon: coins >= 1, player.IconType, player.SocialAvatarUrl, player.FrameIndex);
        rewardText.SetNonLocalizedText($"{coins}");
        (coins >= 1 ? claimStateRewardScenario : claimStateNoRewardScenario).ExecuteSafe();
        // Started after the claim scenario, so that the parts for prize or no prize are chosen
        // before the finished view appears.
        finishedStateScenario.ExecuteSafe();
    }

    /// <summary>
    /// Shared by the OK, Claim and Continue buttons. This class sends no claim itself; whatever has
    /// to follow is left to the caller's onCompleteAction, and without one the popup just closes.
    /// </summary>
    private void OnCloseButtonDown()
    {
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }

    private static void OnInfoButtonDown() =>
        UIContainer.Instance?.screenManager?.OpenScreen(NelvoMasterLeaderboardInfoPopUp.ScreenName, new ScreenArguments());
}
