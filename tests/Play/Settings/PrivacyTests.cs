/*
 * Checks what an objection to sharing data changes: which outside services hear of the player,
 * what they are told, and what is still counted by the game itself. Some tests object through the
 * settings' popup, others set CCPAToggleDisabled directly and run the game briefly so that it can
 * react. The results are then read from the list of calls that OutsideServices keeps. Restarts
 * show whether a choice lasts and what the services are told at the start.
 */
using Core.Analytics;
using Core.MetricsNS;
using Core.Signal;
using Data.DataBaseNS;
using Logger.Models;
using Logger.Types;
using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Devices;
using Nelvora.Game.Analytics;
using Nelvora.Game.Analytics.Errors;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Outside;
using Nelvora.Game.Outside.Advertising;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings.Consent;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Tests.Settings;

/// <summary>Tests the privacy settings.</summary>
public sealed class PrivacyTests : IDisposable
{
    private readonly EventGame _events = new();

    /// <summary>
    /// The game belongs to the event helper, so only that is disposed of.
    /// </summary>
    private WholeGame Game => _events.Game;

    public void Dispose() => _events.Dispose();

    [Fact]
    public void AnObjectionAppliesAtOnce_AndAfterARestart()
    {
        var consents = _events.Get<IOneTrustService>();
        OpenLegal();
        Tap("Your data");
        Game.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive(PrivacyPreferencesPopUp.ScreenName));
        Game.Host.Run(1);
        // The starting point must be proved first: consent is given and events are shared.
        // Otherwise, the checks after the objection would say nothing.
        Assert.True(consents.GetStatus());
        Assert.True(IsShared());
        // Changing it and back again has no effect.
        Tap("privacy choice");
        Tap("privacy choice");
        Assert.False(PlayerData.CCPAToggleDisabled);
        // This third tap leaves the switch changed, and "OK" then confirms it.
        Tap("privacy choice");
        Tap("OK");
        // The two values are opposites: CCPAToggleDisabled is true once the player objects, and
        // the consent status is then false.
        Assert.Equal((true, false), (PlayerData.CCPAToggleDisabled, consents.GetStatus()));
        Assert.False(IsShared());

        _events.Restart();
        Assert.False(IsShared());
        // In the order gdpr, dataUsage, adsPersonalization, adStorage: the first stays true, and
        // the three uses of data are refused.
        Assert.Equal((true, false, false, false), ConsentTold());

        // Sends one event for all services and one level event, then compares the front entry of
        // the call list with the one before. If neither event went outside, the entry is the same.
        bool IsShared()
        {
            var before = LastCall();
            _events.Get<EventMaker>().CreateEvent("happened", AnalyticsSdkIdFlags.All).Send();
            _events.Get<KVTAnalytics>().LogLevelEvent(10, null, LevelStatus.Success, []);
            return LastCall() != before;
        }

        (bool, bool, bool, bool) ConsentTold()
        {
            // This call's values are JSON. A missing field would make the cast throw, so it can't
            // pass for a refusal.
            var told = JObject.Parse(LastCall(OutsideServices.AppsFlyer, "consent"));
            return ((bool)told["gdpr"]!, (bool)told["dataUsage"]!, (bool)told["adsPersonalization"]!, (bool)told["adStorage"]!);
        }
    }

    /// <summary>The game's own collectors need each purchase and figure. What players turn off is that others get them.</summary>
    [Fact]
    public void APurchaseIsCountedInSpiteOfAnObjectionButNotShared()
    {
        PlayerData.CCPAToggleDisabled = true;
        Game.Host.Run(0.1f);
        // Taken after the objection has been handled, so that calls caused by the objection itself
        // aren't mistaken for sharing the purchase.
        var (shared, figures) = (LastCall(), _events.Get<MetricsTrackerManager>().Count);
        _events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        _events.Get<InAppController>().BuyProduct(new("nelvo.coins1", null, null, null, null, null), "nelvo.coins1");
        Assert.True(_events.Get<MetricsTrackerManager>().Count > figures);
        // Exactly one purchase event is expected, with 1 as its "valid" value.
        Assert.Equal([1], _events.Told("in_app_purchase_client", "valid"));
        // The front entry is still the one from before the purchase, so no outside service was
        // called for it.
        Assert.Equal(shared, LastCall());
    }

    /// <summary>Such as one from another device, that arrives when the player logs in.</summary>
    [Fact]
    public void AnObjectionFromElsewhereOutlivesThePopupThatWasClosedBefore()
    {
        OpenLegal();
        Tap("Your data");
        Game.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive(PrivacyPreferencesPopUp.ScreenName));
        Game.Host.Run(1);
        // Confirms the popup without an objection. If its choice were kept and applied again
        // later, it would overwrite the objection set next.
        Tap("OK");
        PlayerData.CCPAToggleDisabled = true;
        _events.Restart();
        Assert.True(PlayerData.CCPAToggleDisabled);
    }

    /// <summary>Errors must be reported in any case, but without the player's name.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ErrorsNameThePlayerOnlyWithoutAnObjection(bool objects)
    {
        PlayerData.CCPAToggleDisabled = objects;
        Game.Host.Run(0.1f);
        // Only prepares the report, so its text can be read without sending it.
        var report = _events.Get<ErrorReporter>().PrepareReportItem(new LogMessageData("the door is stuck", "Doors", ELogType.Error, null, null));
        var (told, player) = (report.GetMessage(), _events.Get<IUserInfo>());
        // The error's own words must be there in both cases. With an objection, the expected
        // values are (true, false, false), without one (true, true, true).
        Assert.Equal((true, !objects, !objects), (told.Contains("stuck"), told.Contains(player.UserId), told.Contains(player.ClientDeviceId)));
    }

    /// <summary>Outside services also work without the player's name.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OutsideServicesGetThePlayersNameOnlyWithoutAnObjection(bool objects)
    {
        PlayerData.CCPAToggleDisabled = objects;
        Game.Host.Run(0.1f);
        // The services are told who the player is when the game starts, so the choice only shows
        // in these calls after a restart.
        _events.Restart();
        string[] told =
        [
            LastCall(OutsideServices.AppsFlyer, "customer"), LastCall("Crashlytics", "user"), LastCall("analytics", "user id"),
            LastCall(OutsideServices.Firebase, "about the player"), LastCall("ad quality", "starts"),
        ];
        var player = _events.Get<IUserInfo>();
        // Either of the two identifiers counts as naming the player. With an objection, neither
        // may occur in any of the values.
        Assert.All(told, values => Assert.Equal(!objects, values.Contains(player.UserId) || values.Contains(player.ClientDeviceId)));
    }

    [Fact]
    public void OutsideServicesAreUpdatedWhenThePlayerChangesTheChoice()
    {
        // The ad network is told about the player some time after the start. Without this wait,
        // looking up its call could find none and throw.
        Game.Until(() => _events.Get<OutsideServices>().Last.Any(static call => call is { Service: LocalAdNetwork.Service, What: "user" }));
        var player = _events.Get<IUserInfo>();
        // Objects first and then takes it back in the same game, so both directions must reach the
        // services without a restart.
        foreach (var objects in new[] { true, false })
        {
            PlayerData.CCPAToggleDisabled = objects;
            Game.Host.Run(0.1f);
            string[] names =
            [
                LastCall(OutsideServices.AppsFlyer, "customer"), LastCall("Crashlytics", "user"), LastCall("analytics", "user id"),
                LastCall(LocalAdNetwork.Service, "user"),
            ];
            Assert.All(names, values => Assert.Equal(!objects, values.Contains(player.UserId) || values.Contains(player.ClientDeviceId)));
            Assert.Equal(!objects, (bool)JObject.Parse(LastCall(OutsideServices.AppsFlyer, "consent"))["dataUsage"]!);
            // "do not sell" is the opposite of "dataUsage" and is a bare true or false instead of
            // an object, hence JToken.
            Assert.Equal(objects, (bool)JToken.Parse(LastCall(LocalAdNetwork.Service, "do not sell")));
        }
    }

    /// <summary>Players who object still get reminders. But their service gets no data about the game, and deletes what it has.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheReminderServiceGetsGameDataOnlyWithoutAnObjection(bool objects)
    {
        PlayerData.CCPAToggleDisabled = objects;
        Game.Host.Run(0.1f);
        // Tells the game that it is no longer paused, after which the tags are read.
        SignalBus.Get<OnApplicationPauseSignal>().Invoke(false);
        var tags = JObject.Parse(LastCall("push", "tags"));
        // The install date is kept in both cases; only the tags below depend on the choice.
        Assert.NotEqual("", (string?)tags["first_install_date"]);
        // With an objection, each tag must be present and empty. A missing tag gives null, which
        // isn't "", so leaving it out would fail.
        Assert.All(
            ["device_id", "last_purchase_date", "level", "coins", "lives", "lotuses", "nelvo_master_level"],
            tag => Assert.Equal(objects, (string?)tags[tag] == ""));
    }

    /// <summary>
    /// The last case names a popup that must be opened first, since its link isn't on the legal
    /// page itself. The others leave it null.
    /// </summary>
    [Theory]
    [InlineData("Terms", "/legal/terms.html", "Terms of Service")]
    [InlineData("Delete account", "/privacy-request/", "Delete everything")]
    [InlineData("Privacy Policy", "/legal/privacy.html", "Privacy Policy", "Your data")]
    public void EachPageIsThere(string link, string path, string words, string? popup = null)
    {
        OpenLegal();
        if (popup != null)
            Tap(popup);
        Game.Until(() => Game.Finger.Sees(link));
        Game.Host.Run(1);
        Tap(link);
        var opened = Game.Host.Part<DeviceServices>().Opened!;
        Assert.Equal(path, opened.AbsolutePath);
        // The right path alone could still lead to an error page, so the page is also loaded and
        // searched for its words.
        Assert.Contains(words, TextOf(opened));
    }

    private OutsideCall LastCall() => _events.Get<OutsideServices>().Last[0];
    /// <summary>
    /// First throws if there is no such call. A call that was never made therefore fails the test
    /// instead of passing as one without the player's name.
    /// </summary>
    private string LastCall(string service, string what) =>
        _events.Get<OutsideServices>().Last.First(call => (call.Service, call.What) == (service, what)).Values;

    /// <summary>Runs on another thread, since the game's thread is needed for its frames.</summary>
    private static string TextOf(Uri page)
    {
        using var http = new HttpClient();
        return Task.Run(() => http.GetStringAsync(page)).GetAwaiter().GetResult();
    }

    private void OpenLegal()
    {
        Tap("gear");
        Tap("Settings");
        Tap("Legal");
    }

    /// <summary>
    /// Runs the game after each tap, so that the next page is in place before the next words are
    /// looked for.
    /// </summary>
    private void Tap(string words)
    {
        Game.Finger.Tap(words);
        Game.Host.Run(0.7f);
    }
}
