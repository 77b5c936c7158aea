/*
 * Plays complete games with a simulated finger to check how friends, card gifts and the partners'
 * prizes work together. GoOnUntil is the motor: it taps through whatever the game puts in the way
 * until a condition holds, and GoOnUntilQuiet uses it to wait until nothing more comes up. The
 * helpers for albums, cards and partners are built on these two. PlayerData and GameHost.Current
 * are static and belong to the game that is running, so with two players one game is ended before
 * the other is started or opened again.
 */
using Data.DataBaseNS;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.InviteFriends;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Friends;
using Nelvora.Game.Friends.Gifts;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using RealtimeNotification.Runtime.DeliveryGuarantee;

namespace Nelvora.Features.Tests.TwoGames;

/// <summary>Friends, cards and partners together, as players have them.</summary>
public sealed class TwoGamesTests
{
    private const int FirstPrize = 60;
    private const string Partners = "Better together", Received = "For you!";

    /// <summary>Ends the album's tutorial, with the next touch or after some seconds.</summary>
    private const string LastWordOnAlbum = "Complete every set to win the grand prize!";

    /// <summary>Buttons that lead through the tutorials and gifts of other features.</summary>
    private static readonly string[] WaysOn =
        ["Tap to go on", "Continue", "Open", "Tap to open", "Tap to collect", "Claim", "Collect", "Let's go!", "close"];

    [Fact]
    public void LessonsLeadToThePartnersWhoPayOnceForEachLevel()
    {
        using var events = new EventGame(level: 51);
        // This tutorial also waits for a visit with little other news.
        for (var visits = 1; !GoOnUntilQuiet(events, "A place for a friend"); visits++)
        {
            // Keeps a tutorial that doesn't come from looping forever: five restarts are allowed,
            // and a sixth visit without it fails.
            Assert.InRange(visits, 1, 5);
            events.Restart();
        }
        events.Until(() => events.Finger.Sees("Tap to go on"));
        events.TapUntil(() => !events.Finger.Sees("Tap to go on"), "Tap to go on");
        var learned = GameHost.Current.Clock.Now;
        events.Tap("Invite friends");
        // The invitation must be within reach almost at once after the last touch, which shows
        // that the tutorial itself leads there.
        Assert.InRange(GameHost.Current.Clock.Now - learned, 0, 1);
        events.Befriend("join");
        OpenPartners(events, "Luna");
        events.LetPass(TimeSpan.FromHours(2.5));
        events.Restart();
        CollectFromPartner(events, "Luna", FirstPrize);
    }

    [Fact]
    public void FriendsCanInviteSendCardsAndReachAGoalWithoutBeingOnlineTogether()
    {
        using var anna = new EventGame(level: 51);
        var link = "";
        // The condition also stores the link as a side effect. It holds only when the data is
        // there and its address isn't empty, since Ben's game is created with this link.
        GoOnUntil(anna, () =>
            anna.Get<IInviteFriendsService>().TryGetInviteFriendsData(out var data) && (link = data!.InviteFriendsMergedInfo.InviteUrl).Length > 0);
        LearnAlbum(anna);
        var annas = CardsOf(anna);
        anna.Game.End();

        using var ben = new EventGame(anna, level: 8, link);
        GoOnUntil(ben, () => FriendsOf(ben).Count == 1);
        // Ben starts at level 8 and wins six times; Anna later finds him among her partners as
        // "Level 15".
        for (var i = 0; i < 6; i++)
        {
            GoOnUntilQuiet(ben);
            ben.WinLevel();
        }
        LearnAlbum(ben);
        var bens = CardsOf(ben);
        SendCardToLastFriend(ben);
        ben.Game.End();

        anna.Game.OpenLobby();
        ReceiveCard(anna);
        CollectFromPartner(anna, "Level 15", FirstPrize);
        // CollectFromPartner has restarted the game since the card came, so this also shows that
        // the card was kept and not added a second time.
        Assert.Equal(annas + 1, CardsOf(anna));
        SendCardToLastFriend(anna);
        anna.Game.End();

        ben.Game.OpenLobby();
        ReceiveCard(ben);
        ben.Restart();
        GoOnUntilQuiet(ben);
        Assert.Equal(bens + 1, CardsOf(ben));
    }

    [Fact]
    public void TheAlbumsListOfFriendsLeadsToThePlayersLink()
    {
        using var events = new EventGame();
        events.Befriend("join");
        events.Until(() => FriendsOf(events).Count > 0);
        // Opened directly, with a callback that sends nothing, because only the way from the list
        // to the link matters here.
        events.Get<IPopupService>()
            .ShowAsync(new AddressableAsset("AlbumFriendsPopup"), new SendSelectFriendsPopupViewData((_, _, _) => Task.CompletedTask))
            .Forget();
        events.TapUntil(() => events.Finger.Sees("Your link"), "Invite friends");
    }

    private static List<FriendDataModel> FriendsOf(EventGame events) => events.Get<IFriendsService>().FriendsDataModels;
    private static int CardsOf(EventGame events) => events.Get<CardsActiveEvent>().TotalCardsCollected;

    /// <summary>
    /// An active album isn't enough: its tutorial must have been shown for this very event, or it
    /// could still come up later and get in the way.
    /// </summary>
    private static bool HasAlbum(EventGame events) =>
        events.Get<CardsActiveEvent>() is { IsActive: true, ActiveEvent: { } album }
        && events.Get<ICardsTutorialService>().IsFtueShown(album.EventKey);

    /// <summary>The tutorial waits for a visit with little other news.</summary>
    private static void LearnAlbum(EventGame events)
    {
        for (var visits = 1; ; visits++)
        {
            GoOnUntilQuiet(events);
            if (HasAlbum(events))
                return;
            Assert.InRange(visits, 1, 5);
            events.Restart();
        }
    }

    private static void SendCardToLastFriend(EventGame events)
    {
        var card = new SendGiftData(long.MaxValue, "card", $"{Guid.NewGuid()}", "guitar", 1);
        // Takes the last friend, so the list must not be empty. The card's new Guid keeps the two
        // cards of one test apart.
        Assert.True(events.Get<IGiftsService>().Send(FriendsOf(events)[^1].HashedUserId, "cards", [card]));
        // Unsent messages are sent only when their player returns.
        events.Until(() => !events.Get<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());
    }

    private static void ReceiveCard(EventGame events)
    {
        // The first wait is needed because the second condition also holds before the card has
        // come.
        GoOnUntil(events, () => events.Finger.Sees(Received));
        GoOnUntil(events, () => !events.Finger.Sees(Received));
    }

    private static void CollectFromPartner(EventGame events, string partner, int prize)
    {
        OpenPartners(events, partner);
        var coins = PlayerData.Coin;
        events.TapUntil(() => PlayerData.Coin == coins + prize, "Collect");
        // After the restart the prize could be offered again. Going on would then tap "Collect"
        // too, and the sum would exceed one prize.
        events.Restart();
        OpenPartners(events, partner);
        events.Game.Host.Run(2);
        Assert.Equal(coins + prize, PlayerData.Coin);
    }

    /// <summary>On the album's page, they would wait until the player leaves it.</summary>
    private static void OpenPartners(EventGame events, string partner)
    {
        GoOnUntilQuiet(events);
        // Goes back to the main screen first, so that the page is opened anew from there and not
        // found still open.
        GoOnUntil(
            events, () => !events.Finger.Sees(Partners) && UIContainer.Instance!.menuManager.IsInScreen(MenuManager.MainScreenIndex), "Home");
        GoOnUntil(events, () => events.Finger.Sees(Partners) && events.Finger.Sees(partner), "Play with a partner", "gear");
    }

    private static bool GoOnUntilQuiet(EventGame events, string sight = "no such thing")
    {
        var last = GameHost.Current.Clock.Now;
        GoOnUntil(events, () =>
        {
            var now = GameHost.Current.Clock.Now;
            // Each sight of a button, the hand or the album's last word starts the waiting time
            // again. If the last one was seen at 10, the wait ends just after 12. The default
            // sight is meant to match nothing, so that only quiet ends the wait and the result is
            // false.
            if (Array.Exists(WaysOn, events.Finger.Sees) || events.Finger.Sees("hand") || events.Finger.Sees(LastWordOnAlbum))
                last = now;
            return events.Finger.Sees(sight) || now > last + 2;
        });
        return events.Finger.Sees(sight);
    }

    /// <summary>Taps once at a time, as a person does. If there is nothing to tap, it returns to the lobby.</summary>
    private static void GoOnUntil(EventGame events, Func<bool> isDone, params string[] first)
    {
        const double patience = 6;
        var (next, last) = (0.0, GameHost.Current.Clock.Now);
        events.Until(() =>
        {
            if (isDone())
                return true;
            var now = GameHost.Current.Clock.Now;
            if (now < next)
                return false;
            // The conditions stop at the first success, so one round taps once: the caller's
            // labels come first, then the general ones, the hand and at last "Home". After a tap
            // at 10, the next can follow at 10.7, and "Home" only after 16 if nothing else could
            // be tapped. The goal is checked before this, even during the pause, so no tap follows
            // once it is reached.
            if (Array.Exists(first, events.TryTap) || Array.Exists(WaysOn, events.TryTap) || events.Finger.TryFollow("hand")
                || (now > last + patience && events.TryTap("Home")))
                (next, last) = (now + 0.7, now);
            return false;
        });
    }
}
