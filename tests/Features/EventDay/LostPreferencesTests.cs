/*
 * Sends a player's state to the backend, makes the local preferences unreadable while the game is
 * closed, and checks that the next start brings back the same user, level and coins.
 */
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;

namespace Nelvora.Features.Tests.EventDay;

public sealed class LostPreferencesTests
{
    [Fact]
    public void ThePlayerIsFoundAgainAtTheBackend()
    {
        using var events = new EventGame(level: 26);
        var user = events.Get<IUserInfo>().UserId;
        PlayerData.Coin = 4711;
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        // The game must run on for the state to be sent before it ends.
        events.Game.Host.Run(3);
        events.Game.End();
        // The star also matches longer names, so that copies beside the file become unreadable
        // too.
        foreach (var file in Directory.GetFiles(events.Game.PathOf(""), "preferences.json*"))
            File.WriteAllText(file, "no longer readable");

        events.Game.Start();
        events.TapUntil(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true, "Accept");
        Assert.Equal((user, 26, 4711), (events.Get<IUserInfo>().UserId, PlayerData.Progress, PlayerData.Coin));
    }
}
