/*
 * Connects the rules for stuck players to the running game. When loading has finished, Begin lets
 * the service mark a reward as due and then plans or cancels the reminder; each level result and
 * each lost level repeats the planning. A flow that can hand out the reward calls Give with its
 * own condition, which books the chest first and then plays its opening and the claim animation.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.NotifyRewardSystem.Scripts;
using Modules.UI.Chest.Scripts;
using Nelvora.Game.Levels;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Reminders;

/// <summary>Reminds players who left after a level that was too hard, and gives them a chest when they return.</summary>
public sealed class StuckAtOneLevelReminder(
    IStuckAtOneLevelNotifyRewardService stuck, Lazy<INotificationContainer> definitions, ILevelResultService results) : GameService
{
    private NotificationDataModel Reminder => new(definitions.Value.GetNotificationById(stuck.GetNotificationTextId()));

    public override Task InitializeAsync()
    {
        Listen<LoadingFinishedSignal>(Begin);
        results.Register(OnLevelResult);
        EventManager.LevelFailEvent += OnLost;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        results.Unregister(OnLevelResult);
        EventManager.LevelFailEvent -= OnLost;
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// A missing chest, a missing gift list and an empty one all count as not due, which is why
    /// Give can use the list without another check.
    /// </summary>
    public bool IsDue(NotifySystemRewardCondition condition) => stuck.ShouldGiveRewards(condition) && stuck.GetRewards()?.giftList is { Count: > 0 };

    /// <summary>The player gets it before seeing it.</summary>
    public async Task Give(NotifySystemRewardCondition condition)
    {
        if (!IsDue(condition) || CollectibleAnimationManager.Instance is not { } collectibles)
            return;
        // Both steps belong in one action: a reward marked as given without its chest would be
        // lost, and a chest without the mark could be given again.
        BaseData.SaveOrUndo(() =>
        {
            stuck.MarkRewardGiven();
            GiftManager.QueueChest(
                stuck.GetRewards()!.giftList,
                ChestType.ChestGold,
                InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.NotifyRewardSystem, isWithCachedDefaults: false));
        });
        // Turns the callback of GiveNextChest into a task, so that the claim animation waits for
        // the chest. The callback may come only once, since a second SetResult throws.
        var claimed = new TaskCompletionSource();
        collectibles.collectibleChestManager.GiveNextChest(claimed.SetResult, autoPlayCollectedCurrencies: true);
        await claimed.Task;
        await collectibles.PlayClaimAnimation();
    }

    private void Begin()
    {
        // Must come first: once the reward is marked as due, ShouldSendNotification is false, and
        // PlanOrCancel clears the reminder instead of planning another.
        stuck.TryMarkIsNotificationReceived();
        PlanOrCancel();
    }

    private void OnLevelResult(IReadonlyLevelResultData result) => PlanOrCancel();

    /// <summary>Many close the game here, and never say that they give up.</summary>
    private void OnLost(LevelLostEventParams lost) => PlanOrCancel();

    private void PlanOrCancel()
    {
        var sender = new NotificationSenderWithModel(Reminder);
        if (NotificationManager.NotificationsEnabled && stuck.ShouldSendNotification())
            sender.SendNotification(stuck.GetRemainingSecondsToSendNotification());
        else
            sender.ClearNotification();
    }
}
