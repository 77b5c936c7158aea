/*
 * Lays out the leaderboard page and fills it with made-up players for the samples. The constructor
 * puts two views in one panel, the table with podium, list, own row and friends, and a sleeping
 * owl for when there is no table; scenarios switch between them and show or hide the crown. The
 * samples go through InLobby, which opens a page and hands it to a callback that feeds it data.
 */
using Nelvora.Engine.Views;
using Nelvora.Features.Masters.Boards;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using QRX_Ordino.Scripts;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

public sealed partial class NelvoMasterLeaderBoardScreen
{
    private static readonly string[] SampleNames = ["Mimi", "Otto", "Captain Pepper", "Theo", "Bruno", "Luna", "Emil"];
    /// <summary>
    /// The list takes what the stage leaves of the panel: it begins at 686 + 22 = 708 and is 1650 -
    /// 708 - 56 = 886 high. StageHeight equals the height of the podium's first place, 384 - 22 +
    /// 214 + 110, so the two should change together.
    /// </summary>
    private const float PanelTop = 476, PanelHeight = 1650, StageHeight = 686,
        ListTop = StageHeight + 22, BelowList = 56, ListHeight = PanelHeight - ListTop - BelowList;

    private readonly NelvoMasterLeaderBoardToggleGroupView _tabs;
    private readonly LeaderBoardPodium _podium = new(StageHeight);
    private readonly RecyclingList<IBaseLeaderBoardParticipantModel> _list = List<IBaseLeaderBoardParticipantModel>(
        PlayerRow.ListWidth, ListHeight, PlayerRow.Pitch, static () => new NelvoMasterLeaderBoardPlayerCardView());
    private readonly LeaderBoardPlayerFloating _ownRow;
    private readonly FriendsLeaderboardView _friends = new(ListHeight);
    private readonly ScenarioBase showLeaderboardComponentsScenario, noLeaderboardPopupScenario,
        _nelvoMastersLeaderboardScenario, _normalLeaderboardScenario;

    [Template(ScreenName)]
    public NelvoMasterLeaderBoardScreen()
    {
        SceneObject table, nothing, crown;
        // Made here because a field initializer may not refer to _list.
        _ownRow = new(_list, BelowList - 24);
        Screen(
            Glass(),
            new PageStrip(),
            Ribbon("League", 760, Orange, 130).Top(PageStrip.Below),
            crown = Icon("crown", 124).Top(PageStrip.Below - 26, -342).Turn(14),
            IconButton("info", OnLeaderBoardInfoButtonDown, Blue, 112).Top(PageStrip.Below + 14, PageStrip.Menu),
            (_tabs = new(OnToggleChange)).Top(338),
            Panel(PopupWidth, PanelHeight,
                table = Group(PopupWidth, PanelHeight, _podium, _list.Top(ListTop), _ownRow.Top(ListTop), _friends.Bottom(50)),
                nothing = Group(PopupWidth, PanelHeight,
                    LeaderBoardPodium.Empty(StageHeight),
                    Asleep("owl", 380).Top(StageHeight + 150),
                    Label("NO_LEADERBOARD_YET", LargeInk.At(66), 840, lines: 3).Top(StageHeight + 580))
                        .At(0, 0)).Top(PanelTop))
            .With(this);
        // The table and the empty view share one panel, so these two scenarios each leave just one
        // of them visible.
        showLeaderboardComponentsScenario = [Only(table)];
        noLeaderboardPopupScenario = [Only(nothing)];
        _nelvoMastersLeaderboardScenario = [Show(crown)];
        _normalLeaderboardScenario = [Hide(crown)];
        // The page begins with neither the friends' tab nor their view; to show them, both have to
        // be turned on, as AmongFriends does.
        _tabs.Offer(withFriends: false);
        _friends.Deactivate();
    }

    [Sample("league")]
    public static SceneObject League() => InLobby(static page =>
    {
        page._masters.UpdateWorld(SamplePlayers(60));
        page._podium.Rise();
    });

    [Sample("leagueOfFriends")]
    public static SceneObject OfFriends() => AmongFriends(7);

    [Sample("leagueWithoutFriends")]
    public static SceneObject Alone() => AmongFriends(1);

    [Sample("leagueWithoutTable")]
    public static SceneObject Empty() => InLobby(static _ => { });

    /// <summary>
    /// The world's table gets one player before the friends' rows come. The toggle type is set in
    /// the same step as the tab, so page and tabs agree when the rows arrive.
    /// </summary>
    private static SceneObject AmongFriends(int count) => InLobby(page =>
    {
        page._masters.UpdateWorld(SamplePlayers(1));
        page._tabs.Offer(withFriends: true);
        page._tabs.Activate(page._leaderboardToggleType = LeaderboardToggleType.Friends);
        // Scores fall by whole division: 300, 150, 100, 75, 60, 50, 42. The player is fifth, or
        // last among fewer than five: a count of 7 gives place 4, Bruno, and a count of 1 gives
        // Mimi.
        page.ShowRows([.. SampleNames.Take(count).Select((name, place) => new FriendsLeaderBoardParticipantModel
        {
            Rank = place + 1,
            TotalScore = 300 / (place + 1),
            Name = name,
            IconType = place,
            IsPlayer = place == Math.Min(count, 5) - 1,
            RelationType = [place % 2 == 0 ? "FB" : ""],
        })], fromStart: true);
        page._friends.Activate(hasFriends: count > 1, isInviteFriendsActive: true, isConnectedToFacebook: false);
    });

    /// <summary>
    /// Fill is passed on as a callback and not called here, so the page is handed to SampleOpening
    /// before it gets its data.
    /// </summary>
    private static SceneObject InLobby(Action<NelvoMasterLeaderBoardScreen> fill)
    {
        var page = new NelvoMasterLeaderBoardScreen();
        return SampleOpening.InLobby(SampleOpening.Open(page, new ScreenArguments(), then: () => fill(page)), place: 4);
    }

    /// <summary>As the backend sends them. The player is the one without an id.</summary>
    private static List<NelvoMastersPlayerData> SamplePlayers(int count) =>
    [
        .. GetDummyLeaderBoardData(count).Select(static row => new NelvoMastersPlayerData
        {
            HashUserId = row.IsPlayer ? "" : row.Name,
            Nickname = row.Name,
            TotalScore = row.TotalScore,
            IconType = row.IconType,
            FrameIndex = row.FrameIndex,
        }),
    ];

    /// <summary>Players who don't exist.</summary>
    public static IEnumerable<NelvoMasterLeaderBoardParticipantModel> GetDummyLeaderBoardData(int count)
    {
        var names = NameListUtils.GetRandomNames(count);
        // The player is ninth from the end: 60 rows put them at index 51, rank 52, with 137 * 9 =
        // 1233 points. With fewer than nine rows nobody is the player. The sequence is lazy and
        // makes new models each time it is read.
        return names.Select((name, i) =>
            new NelvoMasterLeaderBoardParticipantModel(name, 137 * (count - i), isPlayer: i == count - 9, i % 12, i % 3) { Rank = i + 1 });
    }
}
