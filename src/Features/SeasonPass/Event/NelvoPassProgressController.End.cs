using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Ends a pass: tells the player, and pays all unclaimed rewards. None of this depends on a popup that might fail to open.</summary>
public sealed partial class NelvoPassProgressController
{
    /// <param name="isEligibleForEndFlow">False if the event was only withdrawn.</param>
    public async Task<bool> TryEndAsync(bool isEligibleForEndFlow)
    {
        try
        {
            await End(isEligibleForEndFlow);
            return true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error(
                $"Attempt for the ending of the Nelvo Pass V2 progress controller was not successful. Error: {error}",
                NelvoPassLiveOpConst.Tag);
            return false;
        }
    }

    private async Task End(bool isEligibleForEndFlow)
    {
        _pushes.End();
        sale.IsEndOfEventInProgress = true;
        icon.HideIcon().Forget();
        SignalBus.Get<LiveOpAbortSignal>().Invoke(Id);
        if (isEligibleForEndFlow)
            await ShowEndFlow();
        OnEndCompleted();
    }

    private async Task ShowEndFlow()
    {
        await TryStep(ShowEnd);
        await TryStep(CollectBonusVault);
        await TryStep(CollectUnclaimedRewards);
        // The next start must still hear of it from the backend: only then the golden road pays.
        if (sale.IsOnItsWay)
            SignalBus.Get<EndLiveOpSentSignal>().Invoke(Id);
        else
            activation.DeactivateLiveOps(Id, Data.ParentEventId, completed: true);
        SignalBus.Get<NelvoPassCompletedMetricSignal>().Invoke(time.ServerTimeInMilliseconds > Data.EndDate);
    }

    private void OnEndCompleted()
    {
        assets.UnloadSpriteAssets();
        Unsubscribe();
    }

    /// <summary>If one step fails, the next ones still pay.</summary>
    private async Task TryStep(Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Error executing Nelvo Pass V2 command: {error.Message}", NelvoPassLiveOpConst.Tag);
        }
    }

    private Task ShowEnd()
    {
        var shown = popups.ShowEnd(NelvoPassLiveOpConst.EventEnd);
        KeepTimeUntil(shown).Forget();
        return shown;
    }

    /// <summary>An event that ends has no more ticks, but its popup still counts down to the end of the season.</summary>
    private async Task KeepTimeUntil(Task closed)
    {
        while (!closed.IsCompleted)
        {
            UpdateTimer();
            await Wait.NextFrame();
        }
    }

    private async Task CollectBonusVault()
    {
        var vault = rewards.GetBonusVaultReward();
        if (!rewards.IsPurchased || rewards.IsRewardAlreadyClaimed(vault.Id) || NelvoPassUtils.GetAccumulatedBonusVault(Data) == 0
            || !(NelvoPassUtils.IsNelvoPassCompleted(Data) || NelvoPassUtils.IsPartialBonusVaultCollectionAllowed(Data)))
            return;
        await popups.ShowVault(NelvoPassLiveOpConst.EventEnd, Pay);
        Pay();

        void Pay()
        {
            if (rewards.ClaimImmediateRewards(vault, autoClaimed: true))
                SignalBus.Get<NelvoPassRewardClaimedMetricSignal>().Invoke(new(vault.RewardClaimType, 1, isFinalClaim: true));
        }
    }

    private async Task CollectUnclaimedRewards()
    {
        var unclaimed = rewards.GetUnclaimedRewards();
        if (unclaimed.Count == 0)
            return;
        await popups.ShowEndEventRewards(NelvoPassLiveOpConst.EventEnd, unclaimed, () => Pay(unclaimed));
        Pay(unclaimed);
    }

    /// <summary>The number for reports: chests and packs count one by one, all other rewards once for their step.</summary>
    private static int CountOf(NelvoPassRewardData reward) =>
        reward.RewardsData is { Rewards: var rewards } && rewards.TrueForAll(static item => item is GenericRewardChestData or GenericRewardPackData)
            ? rewards.Count : 1;

    /// <summary>From now on, the player has the rewards, and sees them arrive.</summary>
    private void Pay(List<NelvoPassRewardData> due)
    {
        var paid = due.FindAll(reward => rewards.Queue(reward, autoClaimed: true));
        if (paid.Count == 0)
            return;
        // The album may have ended with the season: the player hears of that before its packs open into the next one.
        foreach (var prizes in RewardsUtil.ExtractGenericRewardData(paid.Select(static reward => reward.RewardsData))
            .ToLookup(static prize => prize is GenericRewardPackData))
            PlayClaimRewardsAnimationFlowAction.Queue(
                sequencer, [.. prizes], prizes.Key ? PlayClaimRewardsAnimationFlowAction.PacksPriority : 0, null);
        foreach (var ofOneType in paid.GroupBy(static reward => reward.RewardClaimType))
            SignalBus.Get<NelvoPassRewardClaimedMetricSignal>().Invoke(new(ofOneType.Key, ofOneType.Sum(CountOf), isFinalClaim: true));
    }
}
