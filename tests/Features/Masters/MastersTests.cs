using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Balance;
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
        events.Until(() => events.Finger.TryTap("Continue") && !events.Finger.Sees("Continue"));
        events.Until(() => events.Finger.TryTap("Hole Master") && events.Finger.Sees("Enter"));
        events.Until(() => events.Finger.TryTap("Enter") && progress.HasJoined());
        events.Until(() => events.Finger.Sees("Welcome, Hole Master!"));
        Assert.True(progress.HasJoined());
        events.Until(() => events.Finger.Sees("Round 1"));

        events.Until(() => masters.LeaderboardState.TryGetPlayerInWorld(out _) && masters.LeaderboardState.TryGetPlayerInCountry(out _));
        Assert.InRange(masters.LeaderboardState.WorldPlayers.Count, 201, 201);
    }
}
