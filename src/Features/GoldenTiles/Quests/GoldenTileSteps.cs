using Data.DataBaseNS;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.Gift.Scripts;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>How waiting tiles fill the steps: the same whether the player looks on or not.</summary>
public sealed class GoldenTileSteps(GoldenTileQuestReporter reporter, IGenericRewardsDataFlowHandler rewards)
{
    /// <summary>Counts the waiting tiles. A full step and its prize are saved together, so that a crash can't separate them.</summary>
    /// <param name="onCounted">Called with whether the current step is full now; it must then pay the prize.</param>
    public void Count(IGoldenTileService quest, Action<bool> onCounted) => BaseData.SaveOrUndo(() =>
    {
        // Without a quest there is no step that would take them.
        while (quest.GetGoldenTileQueue() > 0 && quest.GetCurrentGoldenTileQuestStepIndex() >= 0)
        {
            reporter.SendGoldenBarOnLobby(quest);
            var missing = quest.GetRemainingGoldenTileToCompleteStep();
            var isFull = quest.GetGoldenTileQueue() >= missing;
            quest.GetFromGoldenTileQueue(missing);
            onCounted(isFull);
            if (isFull)
                quest.CompleteCurrentGoldenTileQuestStep();
        }
    });

    /// <summary>For a player who doesn't look on. Packs open by themselves, too.</summary>
    public void PayUnseen(List<IGenericRewardData> prize, InventoryUpdatePayload reason)
    {
        rewards.ProcessClaimImmediateRewards(prize, reason);
        if (RewardsUtil.GetPackRewards(RewardsUtil.GetAggregateRewards(prize)).Count > 0)
            SignalBus.Get<CardsSilentClaimStartSignal>().Invoke();
    }
}
