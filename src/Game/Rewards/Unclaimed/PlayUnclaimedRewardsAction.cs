/*
 * Shows the popup for unclaimed rewards as one step of an action sequence, and ends the step when
 * the popup closes. Run starts Show without waiting; Show opens the popup and then awaits a task
 * that OnPopUpClosed completes. Its finally block calls Complete on each way out, so a missing
 * asset or an exception is logged and doesn't hold up the sequence.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Shows what was left behind, until the player goes on.</summary>
public sealed class PlayUnclaimedRewardsAction(IAsset? _unclaimedRewardsAsset, UnclaimedRewardsViewData _data) : GameAction(0)
{
    private const string Tag = "generic-rewards";

    private IPopupService _popupService = null!;
    private UnclaimedRewardsPopUpView? _activePopUpView;
    private TaskCompletionSource<bool>? _popUpActionTcs;

    [Inject]
    public void Inject(IPopupService popupService) => _popupService = popupService;

    public override void Run() => Show().Forget();

    public override void Complete()
    {
        Unsubscribe();
        base.Complete();
    }

    public override void Cancel()
    {
        Unsubscribe();
        base.Cancel();
    }

    private async Task Show()
    {
        try
        {
            if (_unclaimedRewardsAsset == null)
            {
                Logger?.Error("UnclaimedRewardsPrefab is null", Tag);
                return;
            }
            _activePopUpView = await _popupService.ShowAsync(_unclaimedRewardsAsset, _data) as UnclaimedRewardsPopUpView;
            if (_activePopUpView == null)
            {
                Logger?.Error("Instantiated of UnclaimedRewardsPrefab was failed!", Tag);
                return;
            }
            // The popup may have closed while ShowAsync was pending. Its OnClosed would then have
            // been missed, and the wait below would not end.
            if (_activePopUpView.IsClosed)
                return;
            // Must exist before the subscription, since OnPopUpClosed does nothing without it.
            _popUpActionTcs = new TaskCompletionSource<bool>();
            _activePopUpView.OnClosed += OnPopUpClosed;
            await _popUpActionTcs.Task;
        }
        catch (Exception error)
        {
            Logger?.Error(
                $"Error occurred while executing {nameof(PlayUnclaimedRewardsAction)} during showing unclaimed rewards popup: {error}",
                Tag);
        }
        finally
        {
            Complete();
        }
    }

    private void OnPopUpClosed() => _popUpActionTcs?.TrySetResult(true);

    private void Unsubscribe()
    {
        _activePopUpView?.OnClosed -= OnPopUpClosed;
        // Releases Show if it still waits. After a normal close the task already has its result,
        // and this changes nothing.
        _popUpActionTcs?.TrySetCanceled();
    }
}
