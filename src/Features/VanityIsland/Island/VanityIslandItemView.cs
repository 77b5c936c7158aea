/*
 * Plays the scenarios of one item and turns the purchase tooltip into a task that can be awaited.
 * ShowPurchasePopup sends the open signal with the place for the tooltip, and the closing signal
 * completes the task with true or false.
 */
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>One thing of the island: its empty place, how it is built, and how it stands there afterwards.</summary>
public sealed class VanityIslandItemView(string _itemLocalizationKey, SceneObject _purchaseTooltipHolder) : GameView
{
    private readonly Listeners _signals = new();
    private TaskCompletionSource<bool>? _purchasePopupCompletionSource;

    public required ScenarioBase _disabledScenario { get; init; }
    public required ScenarioBase _previewScenario { get; init; }
    public required ScenarioBase _buildScenario { get; init; }
    public required ScenarioBase _idleScenario { get; init; }

    /// <summary>
    /// Started without waiting, unlike the three below, whose tasks let the holder go on when the
    /// scenario has ended.
    /// </summary>
    public void PlayIdle() => _idleScenario.Execute();
    public Task PlayDisabled() => _disabledScenario.ExecuteCommands();
    public Task PlayPreview() => _previewScenario.ExecuteCommands();
    public Task PlayBuild() => _buildScenario.ExecuteCommands();

    /// <summary>True when the player has bought it.</summary>
    public Task<bool> ShowPurchasePopup(VanityIslandViewData islandViewData, VanityIslandItemViewData itemViewData)
    {
        _purchasePopupCompletionSource = new();
        _signals.End();
        // Listens before the open signal is sent, so that even an answer given at once is caught.
        _signals.Listen<VanityIslandItemPurchasePopupClosedSignal>(OnPurchaseViewClosed);
        SignalBus.Get<VanityIslandOpenItemPurchasePopupSignal>().Invoke(
            new(_purchaseTooltipHolder, _itemLocalizationKey, islandViewData, itemViewData));
        return _purchasePopupCompletionSource.Task;
    }

    protected override void OnDestroy()
    {
        // Without an answer here, a holder that awaits the purchase would wait on for ever.
        // TrySetResult leaves an answer already given as it is, where SetResult would throw.
        _signals.End();
        // The item can't be bought any more.
        _purchasePopupCompletionSource?.TrySetResult(false);
    }

    private void OnPurchaseViewClosed(ItemPurchasePopupClosedSignalPayload payload)
    {
        _signals.End();
        _purchasePopupCompletionSource?.TrySetResult(payload.IsItemPurchased);
    }
}
