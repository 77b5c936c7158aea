using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Features.Picnic;

namespace Nelvora.Features.Tests.Picnic;

public sealed class PicnicTests() : FeatureTests(typeof(PicnicLiveOp).Assembly)
{
    private const string Icon = "apple";

    [Fact]
    public void WhoJoinsAndWinsThreeLevelsIsPaidOnce()
    {
        using var events = new EventGame();
        var (finger, coins) = (events.Game.Finger, PlayerData.Coin);
        events.Change("picnic", "begin");
        events.Until(() => finger.TryTap("Join"));
        events.Until(() => finger.Sees(Icon) && !finger.Sees("!"));
        WinLevel();
        events.Restart();
        events.Until(() => finger.TryTap(Icon));
        events.Until(() => finger.Sees("1/3") && finger.TryTap("OK"));
        WinLevel();
        WinLevel();
        Assert.Equal(coins + 150, PlayerData.Coin);
        events.Until(() => !finger.Sees(Icon));

        events.Restart();
        WinLevel();
        Assert.False(finger.Sees(Icon));
        Assert.Equal(coins + 150, PlayerData.Coin);
    }

    [Fact]
    public void ItIsGoneWhenItsTimeIsUp()
    {
        using var events = new EventGame();
        events.Change("picnic", "begin");
        events.Until(() => events.Game.Finger.Sees("Join"));
        events.LetPass(TimeSpan.FromDays(2));
        events.Until(() => !events.Game.Finger.Sees("Join") && !events.Game.Finger.Sees(Icon));
    }

    private static void WinLevel() => BaseData.SaveTogether(static () => SignalBus.Get<PreLevelWinSignal>().Invoke(4, 5, LevelDifficulty.Normal));
}
