/*
 * Lets earned rewards fly to their counters as a queued action, when a session starts or the
 * player comes back to the lobby.
 */
using Modules.Reward.Scripts.Animations.Service;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Why something wants to be shown.</summary>
public enum RequestFrom { None, SessionStart, ReturnToLobby, UserClick, Cheat }

/// <summary>What the player has earned flies to its counters.</summary>
public sealed class GiveAllRewardGameAction(int priority, RequestFrom requestFrom) : RunTaskGameAction(() => Give(requestFrom), priority)
{
    public override bool ShouldBlockFlow => false;

    /// <summary>
    /// Looked up when the action runs, not when it is queued. Any other origin, such as UserClick,
    /// or a missing service gives a finished task, so the queue just goes on.
    /// </summary>
    private static Task Give(RequestFrom requestFrom) =>
        requestFrom is RequestFrom.SessionStart or RequestFrom.ReturnToLobby && ServiceLocator.Get<ILobbyRewardAnimationService>() is { } rewards
            ? rewards.GiveAllGiftsRecursive(null)
            : Task.CompletedTask;
}
