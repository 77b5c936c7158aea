using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.HoleGame.Prizes;

/// <summary>Opens in the lobby what was won on a board.</summary>
public sealed class InLevelRewardsGameAction(Func<Task> claimFn, int priority) : GameAction(priority)
{
    public override void Run() => RunToTheEnd(claimFn);
}
