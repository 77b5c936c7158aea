/*
 * Plays one queued step that hands held rewards to the popup handler and then reports itself
 * complete. Run completes at once for a null or empty list; otherwise it starts an async flow that
 * blocks the UI and shows either one common popup or one popup per reward, in list order.
 * ShowAlone turns the handler's OnCompleteFlow event into a task, so that each popup waits for the
 * one before.
 */
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Shows rewards that the backend holds, together or one after the other. The lobby can't be touched until the last has arrived.</summary>
public sealed class AccumulatedRewardsViewGameAction(
    int priority, List<GenericRewardsPayloadData>? _rewardsPayloadsData, bool _rewardsHasShouldUnion, string _popupName) : GameAction(priority)
{
    private IAccumulatedRewardsViewHandler _accumulatedRewardsViewHandler = null!;
    private IUIContainerService _uiContainerService = null!;

    [Inject]
    public void Inject(IAccumulatedRewardsViewHandler accumulatedRewardsViewHandler, IUIContainerService uiContainerService) =>
        (_accumulatedRewardsViewHandler, _uiContainerService) = (accumulatedRewardsViewHandler, uiContainerService);

    public override void Run()
    {
        base.Run();
        if (_rewardsPayloadsData is { Count: > 0 } rewards)
            ProcessAccumulatedRewardsViewFlow(rewards).Forget();
        else
            Complete();
    }

    private async Task ProcessAccumulatedRewardsViewFlow(List<GenericRewardsPayloadData> rewards)
    {
        _uiContainerService.MakeUiNotInteractable(this);
        try
        {
            if (_rewardsHasShouldUnion)
                await _accumulatedRewardsViewHandler.StartAccumulatedRewardsPopupFlow(rewards, _popupName);
            else
                foreach (var reward in rewards)
                    await ShowAlone(reward);
        }
        finally
        {
            // In a finally, so that an exception from a popup can neither leave the UI blocked nor
            // keep this action from completing.
            _uiContainerService.MakeUiInteractable(this);
            Complete();
        }
    }

    private async Task ShowAlone(GenericRewardsPayloadData reward)
    {
        var end = new TaskCompletionSource();
        // Must be added before the start, since the flow may end during it.
        _accumulatedRewardsViewHandler.OnCompleteFlow += end.SetResult;
        _accumulatedRewardsViewHandler.StartAccumulatedRewardsPopupFlow(reward, _popupName);
        await end.Task;
        // This new delegate equals the added one, as both have the same target and method. If it
        // stayed, the next reward's end would call SetResult on a finished task, which throws.
        _accumulatedRewardsViewHandler.OnCompleteFlow -= end.SetResult;
    }
}
