/*
 * Plays the invitations through in whole games, with taps, waits, restarts and days that are made
 * to pass, and compares coins and boosters with the amounts noted before. Tests that need the
 * introduction out of the way call MeetInvitations first. Friends then come by a link or through
 * Befriend, DataOf tells what the client knows of them, and the popups settle their prizes.
 * PlayerData is static, so a balance belongs to the game that is running and has to be read before
 * that game ends.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.InviteFriends;
using Modules.InviteFriends.PopupJobs;
using Modules.InviteFriends.View;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Boosters;
using Nelvora.Game.Friends;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Nelvora.Features.Tests.Friends.Invitations;

public sealed class InvitationTests
{
    private const string Joined = "invite_friends_popup_1_friend", Gift = "Welcome gift!",
        Lesson = "Invite friends here whenever you like!", Step = "invite_friends_popup_step_2";
    /// <summary>
    /// Paid for the first friend. The next mission, at three friends, adds 300, and the third needs
    /// six, hence the 1/3 and 4/6 on the screen.
    /// </summary>
    private const int FirstPrize = 200;

    [Fact]
    public void AFriendWhoHasComeByTheLinkCountsAndBothArePaidOnce()
    {
        using var inviter = new EventGame(level: 42);
        MeetInvitations(inviter);
        // Both must be read while the inviter's game runs, since the friend's game takes over the
        // static player data after it.
        var (link, coins) = (LinkOf(inviter), PlayerData.Coin);
        inviter.Game.End();

        using (var friend = new EventGame(inviter, level: 8, link))
        {
            friend.TapUntil(() => friend.Finger.Sees("invite_friends_invitee_welcome_challenge_body_2"));
            friend.Game.Host.Run(1);
            friend.Finger.Tap("invite_friends_invitee_welcome_cta");
            friend.WinLevel();
            friend.Until(() => friend.Finger.Sees(Gift));
            friend.Game.Host.Run(1);
            var before = PlayerData.Coin;
            // Two taps in a row must pay one gift; a second payment would raise the balance by
            // 400.
            friend.Finger.Tap("Claim");
            friend.Finger.Tap("Claim");
            friend.Until(() => !friend.Finger.Sees(Gift));
            friend.Game.Host.Run(2);
            Assert.Equal(before + 200, PlayerData.Coin);
            // The claim has to be saved, not just held in memory, or the gift would be offered
            // again now.
            friend.Restart();
            Assert.False(friend.Finger.Sees(Gift));
            friend.WinLevel();
        }

        inviter.Game.OpenLobby();
        inviter.Until(() => inviter.Finger.Sees("1/3"));
        Assert.Equal(coins + FirstPrize, PlayerData.Coin);
        inviter.Restart();
        Assert.False(inviter.Finger.Sees("Invite"));
        Assert.Equal(coins + FirstPrize, PlayerData.Coin);
    }

    [Fact]
    public void APlayerInTheLobbyIsToldAtOnceThatAFriendHasJoined()
    {
        using var events = new EventGame(level: 42);
        MeetInvitations(events);
        events.Change("friendsWeek", "begin");
        // The client must know of the week before the friend joins, or the booster expected below
        // could be missing.
        events.Until(() => DataOf(events).LiveOpEventId != null);
        var (coins, boosters) = (PlayerData.Coin, BoostersOf(events));
        events.Befriend("join");
        events.Until(() => events.Finger.Sees(Joined));
        Assert.Equal((coins + FirstPrize, boosters + 1), (PlayerData.Coin, BoostersOf(events)));
        events.Until(() => events.Finger.Sees("0/3"));
        events.TapUntil(() => !events.Finger.Sees("Invite"), "close");

        // Three more friends complete the second mission and begin the third.
        for (var i = 0; i < 3; i++)
            events.Befriend("join");
        // The first of them may already be shown alone.
        for (var popups = 0; popups < 4 && !events.Finger.Sees("4/6"); popups++)
        {
            // There may be nothing to close yet, as the next popup can take its time, so each
            // round lets eight seconds pass.
            events.TryTap("close");
            events.Game.Host.Run(8);
        }
        Assert.True(events.Finger.Sees("4/6"));
        // Four friends pass the mission at three but not the one at six, which makes 200 + 300 in
        // all.
        Assert.Equal(coins + FirstPrize + 300, PlayerData.Coin);
    }

    [Fact]
    public void TheFriendsWeeksBonusIsPaidAfterItsEnd()
    {
        using var events = new EventGame(level: 42);
        MeetInvitations(events);
        events.Change("friendsWeek", "begin");
        events.Until(() => DataOf(events).LiveOpEventId != null);
        var (coins, boosters) = (PlayerData.Coin, BoostersOf(events));
        // While the settings are open, nothing opens by itself.
        events.TapUntil(() => events.Finger.Sees("Invite friends"), "gear");
        events.Befriend("join");
        // The friend is known but not yet paid when the game ends, so the prize has to outlast the
        // week.
        events.Until(() => DataOf(events).InviteFriendsMergedInfo.Progress.PendingPoints == 1);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(8));
        events.Game.OpenLobby();
        events.TapUntil(() => PlayerData.Coin >= coins + FirstPrize, "close");
        // The week is gone for the client, yet the friend who came during it must still bring the
        // booster.
        Assert.Null(DataOf(events).LiveOpEventId);
        Assert.Equal((coins + FirstPrize, boosters + 1), (PlayerData.Coin, BoostersOf(events)));

        // Friends who join now bring only the usual prize.
        for (var i = 0; i < 2; i++)
            events.Befriend("join");
        // The first friend and these two make three, which pays the second mission; the number of
        // boosters must stay.
        events.TapUntil(() => PlayerData.Coin >= coins + FirstPrize + 300, "close");
        Assert.Equal(boosters + 1, BoostersOf(events));
    }

    [Fact]
    public void AnEventThatBeginsDuringALostConnectionIsAnnouncedAfterwards()
    {
        using var events = new EventGame(level: 42);
        events.Until(() => events.Get<IInviteFriendsService>().IsFeatureAvailable());
        events.CutLines();
        events.Change("friendsWeek", "begin");
        // The week began while the lines were cut, so the client has to find out about it later.
        // This wait is the test's check.
        events.Until(() => DataOf(events).LiveOpEventId != null);
    }

    [Fact]
    public void AFriendWhoJoinsWhileAnOlderListIsReadCounts()
    {
        using var events = new EventGame(level: 42);
        events.Until(() => events.Get<IInviteFriendsService>().IsFeatureAvailable());
        // Taken before the friend joins, so this copy knows of no pending one.
        var older = events.Game.Host.Finish(events.Get<ILiveOpsDataFetcherService>().GetCachedEventAsync(DataOf(events).PermanentEventId))!;
        // The order makes the race: the older list starts its registration, and the friend is
        // reported before the test waits for its end.
        SignalBus.Get<LiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(new LiveOpsResponse { events = [older] });
        SignalBus.Get<InviteFriendsServerStateDataUpdateSignal>().Invoke(
            new() { InviteFriendsInfo = new() { Missions = [], Progress = new() { PendingPoints = 1 } } });
        // Until the registries are done, the older list could still overwrite the progress, so an
        // earlier check would prove nothing.
        events.Until(() => Array.TrueForAll(events.Get<ILiveOpRegistry[]>(), static registry => !registry.DuringRegistration));
        Assert.Equal(1, DataOf(events).InviteFriendsMergedInfo.Progress.PendingPoints);
    }

    [Fact]
    public void PrizesClaimedOnAnOutdatedDeviceCanBeClaimedAgain()
    {
        using var events = new EventGame(level: 42);
        MeetInvitations(events);
        var coins = PlayerData.Coin;
        // From here on this device is behind another, so the prize it pays next belongs to a state
        // that will be given up.
        events.GoOnElsewhere();
        events.Befriend("join");
        events.Until(() => PlayerData.Coin == coins + FirstPrize);
        events.Until(() => events.Finger.Sees("Welcome back!"));
        // The first restart must bring the prize again, and the second must not add another. The
        // two seconds leave time for a double payment to show.
        for (var i = 0; i < 2; i++)
        {
            events.Restart();
            events.TapUntil(() => PlayerData.Coin == coins + FirstPrize, "close");
            events.Game.Host.Run(2);
            Assert.Equal(coins + FirstPrize, PlayerData.Coin);
        }
    }

    /// <summary>The other device doesn't have the coins yet, so the player must be told of them there, too.</summary>
    [Fact]
    public void AFriendsPrizeIsntLost_IfThePlayerContinuesOnAnotherDevice()
    {
        using var events = new EventGame(level: 42);
        MeetInvitations(events);
        var coins = PlayerData.Coin;
        events.Game.Host.Run(2);
        events.Befriend("join");
        events.Until(() => PlayerData.Coin == coins + FirstPrize);
        events.GoOnElsewhere();
        events.Restart();
        events.TapUntil(() => PlayerData.Coin == coins + FirstPrize, "close");
    }

    [Fact]
    public void AFriendWhoJoinsDuringThePopupOfAnotherIsPaidLater()
    {
        using var events = new EventGame(level: 42);
        MeetInvitations(events);
        var coins = PlayerData.Coin;
        // While the settings are open, nothing opens by itself.
        events.TapUntil(() => events.Finger.Sees("Invite friends"), "gear");
        events.Befriend("join");
        events.Until(() => DataOf(events).InviteFriendsMergedInfo.Progress.PendingPoints == 1);
        // Made while one friend is pending, so it holds what a popup that opened now would tell.
        var told = events.Get<IInviteFriendsController>().CreatePopupData(default, "")!;
        events.Befriend("join");
        events.Befriend("join");
        events.Until(() => DataOf(events).InviteFriendsMergedInfo.Progress.PendingPoints == 3);
        // Saves the older data although three are pending by now. It may settle the first friend
        // alone; the other two must stay pending and bring the 300 after the restart, which makes
        // 500 in all.
        new InviteFriendsNewsKeeper(events.Get<ILiveOpModelProvider<InviteFriendsLocalModel>>(), events.Get<IInviteFriendsAcknowledgeService>())
            .SaveProgressState(told);
        events.Game.Host.Run(2);
        events.Restart();
        events.TapUntil(() => PlayerData.Coin == coins + FirstPrize + 300, "close");
    }

    /// <summary>Its menu has them, too, while the lobby's news wait.</summary>
    [Fact]
    public void InvitationsOpenOnTheAlbumsPage()
    {
        using var events = new EventGame(level: 42);
        MeetInvitations(events);
        // Turns from the lobby's sequence to the album's, so the command has to open the popup
        // there.
        events.Get<IActionSequencerService>().ChangeSequenceKind(SequenceKind.Album);
        events.Get<IShowInviteFriendsMainPopupCommand>().Execute();
        events.Until(() => events.Finger.Sees(nameof(InviteFriendsMainPopup)));
    }

    /// <summary>The table of friends only offers them when they are, but the backend may take them back meanwhile.</summary>
    [Fact]
    public void ABeginnerIsToldThatInvitationsAreNotReady()
    {
        using var events = new EventGame();
        events.Until(() => events.Get<IInviteFriendsService>().IsFeatureAvailable());
        events.Get<IShowInviteFriendsMainPopupCommand>().Execute();
        events.Until(() => events.Finger.Sees("Something went wrong. Please try again."));
    }

    [Fact]
    public void TheGearTurnsBeforeTheShadeOfALevelsSettings()
    {
        using var events = new EventGame();
        events.EnterLevel();
        var screens = UIContainer.Instance!.screenManager!;
        var gear = screens.GetScreen("HoleGamePlayScreen")!
            .SceneObject.GetInChildren<SettingsPopupSignalResponder>(includeInactive: true)!.SceneObject;
        events.TapUntil(() => events.Finger.Sees("Paused"), "Tap to go on", "gear");
        events.Game.Host.Run(1);
        // The gear must lie above the topmost screen, or the shade would cover it.
        Assert.True(gear.Get<Canvas>()!.OverrideSorting && gear.Get<Canvas>()!.Order > screens.Peek()!.SceneObject.Get<Canvas>()!.Order);
        // The remainder brings equal angles to one value: 270 and -90 both give -90, and a full
        // turn of 360 gives 0 in the check below.
        Assert.Equal(-90, MathF.IEEERemainder(gear.Transform.LocalAngles.Z, 360), 0.1f);
        events.Finger.Tap("Continue");
        events.Game.Host.Run(1);
        Assert.False(gear.Get<Canvas>()!.OverrideSorting);
        Assert.Equal(0, MathF.IEEERemainder(gear.Transform.LocalAngles.Z, 360), 0.1f);
    }

    /// <summary>A player who has just closed the invitations isn't taken back to them, unless the configuration says so.</summary>
    [Fact]
    public void TheWayBackIsOnlyShownOnDemand()
    {
        using var events = new EventGame(level: 42);
        events.Configure("featureToggles.invite_friends_ftue", true);
        events.Restart();
        events.TapUntil(() => events.Finger.Sees(Lesson), "close");
        events.TapUntil(() => !events.Finger.Sees(Lesson), "gear");
        events.TapUntil(() => events.Finger.Sees(Step), "Invite friends");
    }

    /// <summary>Plays the first visit of the invitations.</summary>
    private static void MeetInvitations(EventGame events)
    {
        // Both waits are needed: the step isn't there at first, so waiting for its absence alone
        // would end at once.
        events.TapUntil(() => events.Finger.Sees(Step), "close");
        events.TapUntil(() => !events.Finger.Sees(Step), "close");
        events.Game.Host.Run(1);
    }

    private static string LinkOf(EventGame events) => DataOf(events).InviteFriendsMergedInfo.InviteUrl;

    /// <summary>
    /// Asks the service anew at each call, so it can serve in the conditions of Until. If there is
    /// no data, the assertion fails the test at once instead of waiting for it.
    /// </summary>
    private static InviteFriendsCommonData DataOf(EventGame events)
    {
        Assert.True(events.Get<IInviteFriendsService>().TryGetInviteFriendsData(out var data));
        return data!;
    }

    /// <summary>The bonus of the friends' week.</summary>
    private static int BoostersOf(EventGame events) =>
        events.Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.SizeIncrease).BoosterViewData.Amount.Value;
}
