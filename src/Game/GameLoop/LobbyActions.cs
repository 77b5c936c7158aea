using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Why something wants to be shown.</summary>
public enum RequestFrom { None, SessionStart, ReturnToLobby, UserClick, Cheat }

/// <summary>Shows in the lobby what the player has been given. Each ends when all of it has arrived.</summary>
public interface IRewardShow
{
    Task OpenChests();

    /// <summary>Shows the pay from levels.</summary>
    Task ShowEarnings();

    /// <summary>Shows everything else.</summary>
    Task ShowGifts();
}

public abstract class RewardGameAction(int priority, Func<Task> show) : RunTaskGameAction(show, priority)
{
    public override bool ShouldBlockFlow => false;
}

public sealed class GiveChestGameAction(int priority, IRewardShow rewards) : RewardGameAction(priority, rewards.OpenChests);

public sealed class GiveAllRewardGameAction(int priority, RequestFrom requestFrom, IRewardShow rewards) : RewardGameAction(
    priority, requestFrom is RequestFrom.SessionStart or RequestFrom.ReturnToLobby ? rewards.ShowEarnings : static () => Task.CompletedTask);

public sealed class CollectAnimationGameAction(int priority, IRewardShow rewards) : RewardGameAction(priority, rewards.ShowGifts);
