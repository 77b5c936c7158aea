using Nelvora.Features.Masters.Boards;
using Nelvora.Game.Masters;

namespace Nelvora.Features.Tests.Masters;

/// <summary>From the last level to the table of the world, in the whole game.</summary>
public sealed class MastersTests() : FeatureTests(typeof(NelvoMasterController).Assembly)
{
    private const int LastLevel = 60;

    [Fact]
    public void BehindTheLastLevelTheGateOpens_AndTheTablesKnowThePlayer()
    {
        using var events = new EventGame(LastLevel);
        var (masters, progress) = (events.Get<NelvoMasterController>(), events.Get<INelvoMasterProgressService>());
        TapWhenOpen(events, "Continue");
        TapWhenOpen(events, "Hole Master");
        TapWhenOpen(events, "Enter");
        events.Until(() => events.Finger.Sees("Welcome, Hole Master!"));
        Assert.True(progress.HasJoined());
        events.Until(() => events.Finger.Sees("Round 1"));

        events.Until(() => masters.LeaderboardState.TryGetPlayerInWorld(out _) && masters.LeaderboardState.TryGetPlayerInCountry(out _));
        Assert.InRange(masters.LeaderboardState.WorldPlayers.Count, 201, 201);
    }

    /// <summary>Popups can't be touched while they come.</summary>
    private static void TapWhenOpen(EventGame events, string text)
    {
        events.Until(() => events.Finger.Sees(text));
        events.Game.Host.Run(2);
        events.Until(() => events.Finger.TryTap(text));
        events.Game.Host.Run(1);
    }
}
