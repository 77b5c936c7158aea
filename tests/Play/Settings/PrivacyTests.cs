using Core.Analytics;
using Data.DataBaseNS;
using Nelvora.Engine.Devices;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings.Consent;

namespace Nelvora.Game.Tests.Settings;

/// <summary>What the settings offer somebody who cares for his data.</summary>
public sealed class PrivacyTests : IDisposable
{
    private readonly EventGame _events = new();

    private WholeGame Game => _events.Game;

    public void Dispose() => _events.Dispose();

    [Fact]
    public void WhoObjectsIsHeardAtOnce_AndStillAfterARestart()
    {
        var consents = _events.Get<IOneTrustService>();
        OpenLegal();
        Tap("Your data");
        Game.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive(PrivacyPreferencesPopUp.ScreenName));
        Game.Host.Run(1);
        Assert.True(consents.GetStatus());
        Assert.True(IsCounted());
        // To and fro changes nothing.
        Tap("privacy choice");
        Tap("privacy choice");
        Assert.False(PlayerData.CCPAToggleDisabled);
        Tap("privacy choice");
        Tap("OK");
        Assert.Equal((true, false), (PlayerData.CCPAToggleDisabled, consents.GetStatus()));
        Assert.False(IsCounted());

        _events.Restart();
        Assert.False(IsCounted());

        bool IsCounted()
        {
            var waiting = _events.Get<QZLog>().Count;
            _events.Get<EventMaker>().CreateEvent("happened").Send();
            return _events.Get<QZLog>().Count > waiting;
        }
    }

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
        Assert.Contains(words, TextOf(opened));
    }

    /// <summary>Off this thread: its waits belong to the game.</summary>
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

    private void Tap(string words)
    {
        Game.Finger.Tap(words);
        Game.Host.Run(0.7f);
    }
}
