using Modules.Reward.Scripts.Animations.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Why something wants to be shown.</summary>
public enum RequestFrom { None, SessionStart, ReturnToLobby, UserClick, Cheat }

/// <summary>What the player has earned flies to its counters.</summary>
public sealed class GiveAllRewardGameAction(int priority, RequestFrom requestFrom) : GameAction(priority)
{
    public override void Run()
    {
        base.Run();
        if (requestFrom is RequestFrom.SessionStart or RequestFrom.ReturnToLobby && ServiceLocator.Get<ILobbyRewardAnimationService>() is { } rewards)
            rewards.GiveAllGiftsRecursive(Complete).Forget();
        else
            Complete();
    }
}
