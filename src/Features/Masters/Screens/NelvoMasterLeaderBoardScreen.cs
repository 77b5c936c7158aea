/*
 * Shows one ranking table at a time, of the world, the country or friends, as a podium, a
 * scrolling list and a separate row for the player. Activate subscribes to news and draws the
 * default tab without reporting it; OnPageSelected draws it again with a source and sends the
 * opening statistics. Both, like a tap on another tab, go through Choose, which stores the tab
 * before ShowRows reads it. News from the backend takes the shorter way through Redraw, which
 * keeps the tab and reports no impression.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Reports;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The lobby's page with the best players of the world, of the country and among friends.</summary>
public sealed partial class NelvoMasterLeaderBoardScreen : Screen
{
    public const string ScreenName = "NelvoMasterLeaderBoardScreen";
    private const string Friends = "friends";

    private NelvoMasterController _masters = null!;
    private INelvoMasterProgressService _progress = null!;
    private NelvoMasterStatSender _reports = null!;
    private IConfigDefaultsService _toggles = null!;
    private ILeaderboardService _leaderboards = null!;
    private IAuthService _accounts = null!;
    private IInvitations? _invitations;
    private LeaderboardToggleType _leaderboardToggleType;
    /// <summary>
    /// Both flags last for one stay on the page: OnPageSelected and OnPageMoveCompleted set them,
    /// and OnPageDeselected clears them.
    /// </summary>
    private bool _isShown, _isMoveCompletedSentOncePerFocus;

    [Inject]
    public void Construct(
        NelvoMasterController masters, INelvoMasterProgressService progress, NelvoMasterStatSender reports, IConfigDefaultsService toggles,
        ILeaderboardService leaderboards, IAuthService accounts, IInvitations? invitations = null) =>
        (_masters, _progress, _reports, _toggles, _leaderboards, _accounts, _invitations) =
            (masters, progress, reports, toggles, leaderboards, accounts, invitations);

    /// <summary>
    /// Without an invitations service the left side is null, which does not equal true, so
    /// IsUnlocked is asked only when the service exists.
    /// </summary>
    private bool IsInviteFriendsActive => _invitations?.IsFeatureFlagActive() == true && _invitations.IsUnlocked();
    private bool IsConnectedToFacebook => _accounts.HasState && _accounts.Provider == AuthProviders.Facebook;
    private bool IsFriendsLeaderboardActive => _toggles.GetToggle("friends_leaderboard_tab");

    /// <summary>
    /// Reads the same toggle that Activate hands to the tab bar, so the page opens on friends only
    /// where that tab is offered.
    /// </summary>
    private LeaderboardToggleType DefaultTab => IsFriendsLeaderboardActive ? LeaderboardToggleType.Friends : LeaderboardToggleType.Global;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        ListenWhileOpen<LeaderboardsChangedSignal>(Redraw);
        ListenWhileOpen<FriendsLeaderboardUpdatedSignal>(Redraw);
        // Comes before Choose, which marks one of the tabs offered here.
        _tabs.Offer(IsFriendsLeaderboardActive);
        _masters.RefreshLeaderboard();
        // The empty source makes Choose stop before the impression signal; the counted impression
        // comes from OnPageSelected.
        Choose(DefaultTab, source: "");
    }

    /// <summary>Also called when the player stays, after half a swipe or a tap on the page's own tab.</summary>
    public override void OnPageSelected(string impressionSource)
    {
        // Repeated calls during one stay end here, so they do not throw the player back to the
        // default tab, raise the podium again or send the statistics twice.
        if (_isShown)
            return;
        _isShown = true;
        _masters.RefreshLeaderboard();
        Choose(DefaultTab, "navigation_bar");
        _podium.Rise();
        _masters.LeaderboardState.TryGetPlayerInWorld(out var own);
        // A player who is not in the world's table is reported with rank -1, and the entry
        // statistic below is left out.
        _reports.SendNelvoMasterGeneralLeaderBoardShownStat(own?.Rank ?? -1);
        if (own != null)
            NelvoMasterGeneralStats.OnPlayerEnteredLeaderBoard();
        SignalBus.Get<OnNelvoMasterLeaderBoardOpenSignal>().Invoke();
    }

    public override void OnPageDeselected()
    {
        _isShown = false;
        _isMoveCompletedSentOncePerFocus = false;
        SignalBus.Get<OnNelvoMasterLeaderBoardClosedSignal>().Invoke();
    }

    public override void OnPageMoveCompleted()
    {
        // Later completions in the same stay send nothing; leaving the page makes the signal
        // possible again.
        if (_isMoveCompletedSentOncePerFocus)
            return;
        _isMoveCompletedSentOncePerFocus = true;
        SignalBus.Get<EnterLeaderboardSignal>().Invoke();
    }

    public void OnLeaderBoardInfoButtonDown()
    {
        UIContainer.Instance?.screenManager?.OpenScreen(NelvoMasterInfoPopUp.ScreenName);
        SignalBus.Get<SendFeatureInfoPopupImpressionSignal>().Invoke(_leaderboardToggleType);
    }

    private void OnToggleChange(LeaderboardToggleType tab)
    {
        // A tap on the open tab is ignored, because Choose would scroll its list back to the start
        // and report another impression.
        if (tab != _leaderboardToggleType)
            Choose(tab, "user_click");
    }

    private void Choose(LeaderboardToggleType tab, string source)
    {
        // Must be set before ShowRows, which decides by this field whether the friends' panel is
        // needed.
        _leaderboardToggleType = tab;
        _tabs.Activate(tab);
        (_progress.HasJoined() ? _nelvoMastersLeaderboardScenario : _normalLeaderboardScenario).ExecuteSafe();
        var rows = RowsOf(tab);
        ShowRows(rows, fromStart: true);
        if (source.Length == 0)
            return;
        // The rank is that of the first row marked as the player, or -1 if there is none. For the
        // friends' tab, 5 rows mean 4 friends; the other tabs send -1.
        SignalBus.Get<LeaderboardImpressionSignal>().Invoke(new(tab, source)
        {
            Rank = rows.Find(static row => row.IsPlayer)?.Rank ?? -1,
            // The list also contains the player.
            Friends = tab == LeaderboardToggleType.Friends ? rows.Count - 1 : -1,
        });
    }

    /// <summary>
    /// Each arm copies its source into a new list and turns null into an empty one, so callers can
    /// count and search without a null check. There is no default arm, so a new tab type throws
    /// until it gets an arm here.
    /// </summary>
    private List<IBaseLeaderBoardParticipantModel> RowsOf(LeaderboardToggleType tab) => tab switch
    {
        LeaderboardToggleType.Global => [.. _masters.LeaderboardState.WorldPlayers ?? []],
        LeaderboardToggleType.Country => [.. _masters.LeaderboardState.CountryPlayers ?? []],
        LeaderboardToggleType.Friends => [.. _leaderboards.GetLeaderboardPlayers(Friends) ?? []],
    };

    /// <summary>News from the backend leave the list where the player has scrolled it.</summary>
    private void Redraw() => ShowRows(RowsOf(_leaderboardToggleType), fromStart: false);

    private void ShowRows(List<IBaseLeaderBoardParticipantModel> rows, bool fromStart)
    {
        if (_leaderboardToggleType == LeaderboardToggleType.Friends)
            _friends.Activate(hasFriends: rows.Count > 1, IsInviteFriendsActive, IsConnectedToFacebook);
        else
            _friends.Deactivate();
        // The panel's height is read after it was activated or deactivated above, so the list
        // gives up just the room that the panel now takes.
        Placing.RectOf(_list).SizeDelta = new(PlayerRow.ListWidth, ListHeight - _friends.Height);
        // Without the world's table there is none. The gallery has only rows.
        var hasTable = _masters.HasWorldPlayers;
        (hasTable ? showLeaderboardComponentsScenario : noLeaderboardPopupScenario).ExecuteSafe();
        _podium.SetPlayers(rows);
        // The rows on the podium are skipped here, so nobody stands in both places.
        _list.SetItems([.. rows.Skip(LeaderBoardPodium.Places)], fromStart);
        // FindIndex gives -1 for a missing player. That is below Places too, so a missing player
        // and one on the podium both get null, hence no row of their own.
        var own = rows.FindIndex(static row => row.IsPlayer);
        // The second argument is the position within the list, which starts after the podium: with
        // 3 places, index 7 among all rows is index 4 in the list.
        _ownRow.Initialize(own < LeaderBoardPodium.Places ? null : rows[own], own - LeaderBoardPodium.Places);
    }
}
