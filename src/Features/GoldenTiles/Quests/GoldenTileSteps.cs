using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>How waiting tiles fill the steps, and which of its prizes a step pays: the same whether the player looks on or not.</summary>
public sealed class GoldenTileSteps(GoldenTileQuestReporter reporter, IConfigDefaultsService toggles)
{
    /// <summary>If allowed, a set of rewards is used instead of the gifts.</summary>
    public GenericRewardsData? SetToPay(GenericRewardsData? set) =>
        set is { Rewards.Count: > 0 } && toggles.GetToggle("allow_use_generic_rewards_in_gae") ? set : null;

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
}
