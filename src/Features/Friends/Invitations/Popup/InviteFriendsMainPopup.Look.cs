/*
 * Builds the popup's layout and wires up the jobs that animate it, and supplies sample data for
 * showing it alone. The scheduler's jobs work on the same _stage that is placed in the panel, so
 * what one job leaves there is what the next one finds. The samples get their data from At, which
 * derives the open missions from a number of points, and change single properties where they need
 * more.
 */
using Modules.Gift.Scripts;
using Modules.InviteFriends.PopupJobs;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

public sealed partial class InviteFriendsMainPopup
{
    public const string Address = "InviteFriendsMainPopup";

    private readonly InvitationStage _stage = new();
    private readonly InviteFriendsFacebookButton _facebookButton = new();
    private readonly InviteFriendsJobScheduler _inviteFriendsJobScheduler;
    private readonly RewardsHolderView _facebookRewardsHolderView = new() { PictureSize = 76, HasAmountsBeside = true };
    private readonly SceneObject _extraRewardHolder;
    private readonly TimerView _timer = Timer(300, TimeFormatterKind.LegacyDurationFormatter);

    [Template(Address)]
    public InviteFriendsMainPopup()
    {
        // Both are assigned inside the Screen call and used after it: the panel by the opening
        // scenario, the blocker by the scheduler, which switches it on while its jobs run. The
        // layout therefore has to be built first.
        SceneObject panel, blocker;
        var gift = new FacebookGift();
        _extraRewardHolder = Group(
            860, 136, Label("For each friend who connects Facebook:", SmallInk, 860).Top(0), _facebookRewardsHolderView.Bottom(0));
        Screen(
            Shade(),
            panel = Popup(ForFree, "Invite friends", height: 1800, ClosePopup,
                _stage.Top(0),
                _timer.Top(96),
                Column(28, Button("Invite", Share, Green, 700, 176, icon: "share"), _facebookButton, _extraRewardHolder).Bottom(52),
                gift.Top(306)),
            blocker = Glass())
            .With(this);
        // One instance goes to both the friends-joined job and the tutorial job.
        var rewards = new ProgressRewardAnimationsJob(_stage);
        _inviteFriendsJobScheduler = SceneObject.Add(new InviteFriendsJobScheduler(
            new IdleJob(_stage), new FriendsJoinedJob(_stage, rewards), new FacebookFriendJoinedJob(_stage, gift, new()),
            new InviteFriendsMainPopupTutorialJob(_stage, rewards), blocker));
        // Opening pops only the panel, while closing fades the whole popup, shade included.
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("inviteFriends")]
    public static InviteFriendsMainPopupData InTheMiddle() => At(points: 3, friends: 0);

    /// <summary>
    /// One point and two waiting friends make 3, exactly what the mission with index 1 asks for,
    /// while the one at 6 points stays ahead.
    /// </summary>
    [Sample("inviteFriendsJoined")]
    public static InviteFriendsMainPopupData TwoHaveJoined() => At(points: 1, friends: 2);

    /// <summary>
    /// Replaces the open missions, at 3 and 6 points, with a single one that adds two boosters to
    /// its 200 coins.
    /// </summary>
    [Sample("inviteFriendsBonus")]
    public static InviteFriendsMainPopupData WithBonus() =>
        At(points: 1, friends: 0) with { Missions = [MissionOf(1, 3, 200) with { BonusRewards = Rewards((int)GiftType.Booster, 2) }] };

    /// <summary>
    /// The one connection makes the scheduler put the Facebook job before the others, unless the
    /// tutorial takes the popup over.
    /// </summary>
    [Sample("inviteFriendsFacebook")]
    public static InviteFriendsMainPopupData OneHasConnected() => At(points: 3, friends: 0) with { FbConnections = ["friend"] };

    [Sample("inviteFriendsOver")]
    public static InviteFriendsMainPopupData AllWon() => At(points: 20, friends: 0);

    private static InviteFriendsMainPopupData At(int points, int friends)
    {
        var services = GameHost.Current.Part<ShownAlone>().Services;
        // Binds the controller only if nothing provides the service yet, so several samples can be
        // shown in the same host.
        if (!services.IsBound<IInviteFriendsService>())
            services.Bind<InviteFriendsController>().AsInterfaces().Single();
        List<PermanentAndBonusPairedData> all = [MissionOf(0, 1, 100), MissionOf(1, 3, 200), MissionOf(2, 6, 300)];
        // Keeps the missions that ask for strictly more than the given points. With 1 point those
        // at 3 and 6 remain, with 3 only the one at 6, and with 20 none, which leaves
        // InitializeMission null.
        var missions = all.FindAll(mission => mission.Points > points);
        return new InviteFriendsMainPopupData
        {
            Points = points,
            PendingPoints = friends,
            PendingInvitees = [.. Enumerable.Range(0, friends).Select(static friend => $"{friend}")],
            Missions = missions,
            InitializeMission = missions.FirstOrDefault(),
            FacebookRewardsData = Rewards((int)GiftType.Coin, 50),
            SharingUrl = "http://127.0.0.1:5000/invite/picnic",
            InviteeGoalLevel = 10,
        };
    }

    private static PermanentAndBonusPairedData MissionOf(int index, int points, int coins) =>
        new(index, points, Rewards((int)GiftType.Coin, coins), BonusRewards: null);
    private static GenericRewardsData Rewards(int kind, int amount) => new([new GenericRewardData(GenericRewardData.Basic, 0, kind, amount)]);
}
