using Nelvora.Core.StartUp;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Why something wants to be shown.</summary>
public enum RequestFrom { None, SessionStart, ReturnToLobby, UserClick, Cheat }

/// <summary>Shows in the lobby what the player has been given. Each ends when all of it has arrived.</summary>
public interface IRewardShow
{
    bool HasChests { get; }
    Task OpenChests();

    /// <summary>What levels have paid.</summary>
    Task ShowEarnings();

    /// <summary>Everything else.</summary>
    Task ShowGifts();
}

public abstract class RewardGameAction(int priority, Func<IRewardShow, Task> show) : RunTaskGameAction(() => Show(show), priority)
{
    public override bool ShouldBlockFlow => false;

    private static Task Show(Func<IRewardShow, Task> show) => ServiceLocator.Get<IRewardShow>() is { } rewards ? show(rewards) : Task.CompletedTask;
}

public sealed class GiveChestGameAction(int priority) : RewardGameAction(priority, static rewards => rewards.OpenChests())
{
    public override bool ShouldBlockFlow => ServiceLocator.Get<IRewardShow>()?.HasChests == true;
}

public sealed class GiveAllRewardGameAction(int priority, RequestFrom requestFrom) : RewardGameAction(
    priority, rewards => requestFrom is RequestFrom.SessionStart or RequestFrom.ReturnToLobby ? rewards.ShowEarnings() : Task.CompletedTask);

public sealed class CollectAnimationGameAction(int priority) : RewardGameAction(priority, static rewards => rewards.ShowGifts());
