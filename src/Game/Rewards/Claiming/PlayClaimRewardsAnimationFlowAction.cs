using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>
/// Shows rewards that the player has already. The lobby can't be touched meanwhile. It never counts as running: when it is cancelled, the next
/// step comes at once, and this one plays on.
/// </summary>
public sealed class PlayClaimRewardsAnimationFlowAction(
    List<IGenericRewardData> _rewards, int priority, InventoryUpdatePayload? _inventoryUpdatePayload)
    : GameAction(priority)
{
    /// <summary>Priority for rewards that the player has just taken: nothing else opens before they have arrived.</summary>
    public const int AtOnce = 0;

    /// <summary>Priority for all packs from a level, whatever their source: nothing else opens between them.</summary>
    public const int PacksPriority = 920;

    private IGenericRewardsDataFlowHandler _rewardsDataFlowHandler = null!;
    private IUIContainerService _uiContainerService = null!;

    private bool _hasBegun;

    /// <summary>Queues it for the lobby, and again if the player leaves before: packs are only opened here.</summary>
    public static void Queue(
        IActionSequencerService sequencer, List<IGenericRewardData> rewards, int priority, InventoryUpdatePayload? inventoryUpdatePayload)
    {
        PlayClaimRewardsAnimationFlowAction? claim = null;
        sequencer.AddPrize(
            SequenceKind.Lobby,
            () => claim is { _hasBegun: true } ? null : claim = new PlayClaimRewardsAnimationFlowAction(rewards, priority, inventoryUpdatePayload));
    }

    [Inject]
    public void Construct(IGenericRewardsDataFlowHandler rewardsDataFlowHandler, IUIContainerService uiContainerService) =>
        (_rewardsDataFlowHandler, _uiContainerService) = (rewardsDataFlowHandler, uiContainerService);

    public override void Run() => Play().Forget();

    public override void Complete()
    {
        _uiContainerService.MakeUiInteractable(this);
        base.Complete();
    }

    public override void OnInterrupted()
    {
        _uiContainerService.MakeUiInteractable(this);
        base.OnInterrupted();
    }

    private async Task Play()
    {
        _hasBegun = true;
        _uiContainerService.MakeUiNotInteractable(this);
        try
        {
            await _rewardsDataFlowHandler.PlayRewardsClaim(_rewards, _inventoryUpdatePayload, claimChestSilently: false);
        }
        finally
        {
            Complete();
        }
    }
}
