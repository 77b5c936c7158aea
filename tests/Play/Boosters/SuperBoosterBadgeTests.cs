/*
 * Checks where the super booster shows its progress and its loss: as a badge in the lobby and as a
 * warning before giving up. The first test waits for a popup and finds the badge's count while
 * that popup is still open. The second charges the booster with wins and asks the same warning
 * twice, online and offline.
 */
using Data.DataBaseNS;
using Modules.SuperBooster;
using Nelvora.Core.StartUp;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.Tests.Boosters;

public sealed class SuperBoosterBadgeTests
{
    [Fact]
    public void ItsBadgeStandsInTheLobbyBeforeTheFirstPopupIsClosed()
    {
        using var game = new WholeGame(static () => (PlayerData.Progress, PlayerData.SessionCount) = (20, 1)) { HasDailyGifts = true };
        game.OpenLobby();
        game.Until(() => game.Finger.Sees("Gift week"));
        Assert.True(game.Finger.Sees("0/3"));
    }

    [Fact]
    public void OnlyOnlineDoesTheGameWarnThatGivingUpCostsTheSuperBooster()
    {
        using var events = new EventGame(level: 20);
        var booster = events.Get<SuperboosterService>().Handler;
        for (var win = 0; win < 3; win++)
            booster.OnLevelResult(LevelResultKind.Win);
        // Single also fails if the warning is registered twice or not at all.
        var warning = NelvoApplication.RootContainer.ResolveAll<IAreYouSureAchievement>().Single(static one => one.Type == "superBooster");
        Assert.True(warning.ShouldDisplay());
        events.GoOffline();
        Assert.False(warning.ShouldDisplay());
    }
}
