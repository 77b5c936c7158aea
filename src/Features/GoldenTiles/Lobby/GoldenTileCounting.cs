using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Nelvora.Features.GoldenTiles.Quests;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using ChestType = Modules.GoldenTileQuest.Scripts.ChestType;

namespace Nelvora.Features.GoldenTiles.Lobby;

/// <summary>How the bar goes on.</summary>
/// <param name="Rewards">The prize of the step.</param>
public sealed record GoldenTileFilling(int From, int To, int Target, GenericRewardsData Rewards)
{
    public bool IsFull => To >= Target;

    /// <summary>The contents of a chest are paid. The player has just seen it fill, and is on the way to the next level.</summary>
    public List<IGenericRewardData> Paid { get; } =
        [.. Rewards.Rewards.SelectMany(static reward => reward is GenericRewardChestData chest ? chest.RewardItems : [reward])];
}

/// <summary>Counts what levels have brought, and pays each step that it fills.</summary>
public sealed class GoldenTileCounting(
    IGoldenTileService quest, IGenericRewardsDataFlowHandler rewards, GoldenTileQuestReporter reporter,
    GoldenTileSteps steps, IActionSequencerService sequencer, IConfigDefaultsService toggles, ILogger logger)
{
    private const string Tag = "Rewards";

    /// <summary>True if the step pays a set of rewards, false if it pays gifts.</summary>
    public bool PaysSet => SetOfStep != null;

    /// <summary>If allowed, a set of rewards is used instead of the gifts. The lobby only pays the first reward of a set.</summary>
    private GenericRewardsData? SetOfStep =>
        quest.GetCurrentGoldenTileQuestStepGenericRewardsData() is { Rewards: [var first, ..] }
        && toggles.GetToggle("allow_use_generic_rewards_in_gae") ? new([first]) : null;

    public GenericRewardsData RewardsOfStep() => SetOfStep ?? GiftsOfStep();

    /// <summary>Gives all rewards at once, so that the player has them even if the game ends during the animation.</summary>
    /// <param name="isReturnToLobby">If false, the player goes straight on: the rewards count at once, so that there is nothing to show.</param>
    public List<GoldenTileFilling> ClaimGoldenTileWithOutVisual(bool isReturnToLobby)
    {
        var (fillings, before) = (new List<GoldenTileFilling>(), quest.GetGoldenTile());
        steps.Count(quest, isFull =>
        {
            var filling = new GoldenTileFilling(before, quest.GetGoldenTile(), quest.GetCurrentStepTargetGoldenTileCount(), RewardsOfStep());
            fillings.Add(filling);
            reporter.SendGoldenBarOnLobby(quest);
            if (isFull)
                Pay(filling, isReturnToLobby);
            before = 0;
        });
        if (!isReturnToLobby && fillings is [.., { IsFull: true }])
            reporter.SendGoldenBarOnLobby(quest);
        return fillings;
    }

    private GenericRewardsData GiftsOfStep()
    {
        var step = quest.GetCurrentGoldenTileQuestStepGiftData();
        List<IGenericRewardData> gifts = [.. RewardsUtil.CreateGenericRewardsListFromGiftsList(step.giftDataList)];
        return new(step.chestType == ChestType.None || gifts.Count == 0 ? gifts : [new GenericRewardChestData("chest", $"{step.chestType}", gifts)]);
    }

    /// <summary>Without opening a chest.</summary>
    public async Task PlayPendingPlayableRewardAnimations(List<GoldenTileFilling> fillings)
    {
        try
        {
            await rewards.ClaimQueuedRewardsImmediately(
                [.. fillings.Where(static filling => filling.IsFull).SelectMany(static filling => filling.Paid)]);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Warning($"[GoldTileProgress] PlayPendingPlayableRewardAnimations failed: {error}", Tag);
        }
    }

    /// <summary>Packs open as soon as the bar has counted. Everything else flies while it still fills.</summary>
    public Task Show(GoldenTileFilling filling)
    {
        var packs = RewardsUtil.GetImmediatePlayableRewards(filling.Paid, aggregate: true);
        if (packs.Count > 0)
            PlayClaimRewardsAnimationFlowAction.Queue(sequencer, packs, PlayClaimRewardsAnimationFlowAction.AtOnce, Reason(isOfLevel: false));
        List<IGenericRewardData> others = [.. filling.Paid.Where(static reward => reward is not GenericRewardPackData)];
        return others.Count == 0 ? Task.CompletedTask : rewards.PlayRewardsClaim(others, Reason(isOfLevel: false), claimChestSilently: false);
    }

    /// <param name="isOfLevel">If true, reports also include the won level.</param>
    private static InventoryUpdatePayload Reason(bool isOfLevel) =>
        InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GoldenCollection, isOfLevel);

    private void Pay(GoldenTileFilling filling, bool isShown)
    {
        var reason = Reason(isOfLevel: !PaysSet);
        if (filling.Paid.Count == 0)
            logger.Error(
                "Attempted to grant golden tile rewards, but an error occured: rewards count is 0. No user flow affected but user is not granted with any rewards.",
                Tag);
        if (isShown)
            rewards.QueueRewards(filling.Paid, reason, clientRewardId: null);
        else
            steps.PayUnseen(filling.Paid, reason);
    }
}
