/*
 * Feeds experience to HoleGamePlayerXpController and checks the level, the progress and the
 * signals that come out. The fixture supplies the catalogue and the state; a test starts the
 * controller, then adds points directly or by swallowing items. The expected numbers rest on one
 * table of thresholds, which is static and can be replaced for a while.
 */
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.Tests.HoleGame.Rules;

public sealed class ExperienceTests : RulesFixture
{
    /// <summary>
    /// Level 1 starts at 20 points, level 2 at 70 and level 3 at 240. So 25 points are 5 of the 50
    /// towards level 2, or 0.1, and 300 points are 60 of the 380 after level 3.
    /// </summary>
    [Theory]
    [InlineData(25, "1", 0.1f)]
    [InlineData(300, "1 2 3", 60f / 380)]
    [InlineData(9000, "1 2 3 4 5 6 7 8 9 10 11 12 13 14", 1)]
    public void EachThresholdIsCrossedOnce(int xp, string levels, float progress)
    {
        var controller = Start(new HoleGamePlayerXpController(Catalogue, Logger));
        var heard = Hear<HoleGamePlayerLevelUpSignal, int>();
        controller.AddXp(xp, false, null, false);
        Assert.Equal(levels, string.Join(' ', heard));
        Assert.Equal(progress, State.PlayerXp.Value, 1e-5);
    }

    /// <summary>The table in use decides the last size. With the longer table, the hole would never reach it.</summary>
    [Fact]
    public void BalancingCanMakeTheTableShorter()
    {
        // The table is set before the controller starts. Its last entry is level 2, so 500 points
        // end there with full progress.
        HoleGameXpUtility.SetTreatedXpValues([0, 10, 30]);
        var controller = Start(new HoleGamePlayerXpController(Catalogue, Logger));
        controller.AddXp(500, false, null, false);
        Assert.Equal((2, 1f), (State.PlayerLevel.Value, State.PlayerXp.Value));
        HoleGameXpUtility.ClearTreatedXpValues();
    }

    /// <summary>The saved progress within a size is rounded.</summary>
    [Theory]
    [InlineData(2, 85, 170, 155)]
    [InlineData(3, 30, 380, 270)]
    public void ALevelThatWasBrokenOffGoesOnWithItsExperience(int level, int xp, int ofNext, int expected)
    {
        (State.IsRecoveryMode, State.PlayerLevel.Value, State.PlayerXp.Value) = (true, level, (float)xp / ofNext);
        // The total is the start of the level plus the saved share: 70 + 85 = 155, and 240 + 30 =
        // 270.
        Assert.Equal(expected, Start(new HoleGamePlayerXpController(Catalogue, Logger)).TotalXp);
    }

    [Fact]
    public void TheBonusCountsForItemsThatTakeIt()
    {
        Know("cake", XpGrantClass.Xp8);
        // The config is changed after Know has registered it, so the test relies on this very
        // object being read later.
        Know("plain", XpGrantClass.Xp8).XpGrantCapability.applyExtraXpBonus = false;
        Put("cake");
        Put("plain");
        Start(new HoleGamePlayerXpController(Catalogue, Logger));
        var heard = Hear<HoleGamePlayerXpAddedSignal, HoleGamePlayerXpAddedPayload>();
        Core.Signals.SignalBus.Get<HoleGameExtraXPPreBoosterActivatedSignal>().Invoke(2.5f);
        Swallow(0, 1);
        Assert.Equal([new("cake", 10, true), new("plain", 8, false)], heard);
    }
}
