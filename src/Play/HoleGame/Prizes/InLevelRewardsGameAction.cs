using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.HoleGame.Prizes;

/// <summary>Opens in the lobby what was won on a board.</summary>
public sealed class InLevelRewardsGameAction(Func<Task> claimFn, Func<bool> hasPacks, int priority) : GameAction(priority)
{
    public override bool ShouldBlockFlow => hasPacks();

    public override void Run()
    {
        base.Run();
        Claim().Forget();
    }

    /// <summary>The lobby goes on, whatever becomes of the show.</summary>
    private async Task Claim()
    {
        try
        {
            await claimFn();
        }
        finally
        {
            Complete();
        }
    }
}
