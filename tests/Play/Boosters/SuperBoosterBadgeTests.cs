using Data.DataBaseNS;

namespace Nelvora.Game.Tests.Boosters;

public sealed class SuperBoosterBadgeTests
{
    [Fact]
    public void ItsBadgeStandsInTheLobbyBeforeTheFirstPopupIsClosed()
    {
        using var game = new WholeGame(static () => (PlayerData.Progress, PlayerData.SessionCount) = (13, 1)) { HasDailyGifts = true };
        game.OpenLobby();
        game.Until(() => game.Finger.Sees("Daily gift"));
        Assert.True(game.Finger.Sees("Speed"));
        Assert.True(game.Finger.Sees("0/3"));
    }
}
