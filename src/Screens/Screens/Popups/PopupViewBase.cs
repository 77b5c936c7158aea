using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The base of nearly every popup. It plays the animations for opening and closing.</summary>
public abstract class PopupViewBase : GameView, IPopupView
{
    protected ScenarioBase? _showScenario, _hideScenario;
    protected Canvas? canvas;

    private Task? _closing;

    public virtual event Action? OnClosed;

    public virtual bool IsClosed { get; private set; }

    /// <summary>True from the moment when it begins to close.</summary>
    public bool IsLeaving => _closing != null;

    public virtual void Close() => CloseOnce().Forget();
    public virtual Task CloseAsync() => CloseOnce();
    public virtual Task ShowAsync() => _showScenario.ExecuteCommandsSafe();

    public virtual void SetCanvasOrder(int sortingOrder)
    {
        if (IsDestroyed || (canvas ??= SceneObject.Get<Canvas>()) is not { } found)
            return;
        found.OverrideSorting = true;
        found.Layer = PopupConst.SortingLayerName;
        found.Order = sortingOrder;
    }

    /// <summary>Whether a point of the screen lies on what can be touched here.</summary>
    public virtual bool PressedWithinBounds(Vector2 position) => false;

    /// <summary>A second tap joins the closing that runs already.</summary>
    private Task CloseOnce() => _closing is { IsCompleted: false } ? _closing : _closing = CloseInOrder();

    private async Task CloseInOrder()
    {
        // While it leaves it still lies under the finger: a second tap must not do the same again.
        if (!IsDestroyed)
            SceneObject.GetOrAdd<CanvasGroup>().Interactable = false;
        _showScenario.CancelExecutionSafe();
        var windows = IsDestroyed ? [] : SceneObject.GetAllInChildren<OneWindowAtATime>();
        windows.ForEach(static window => window.Leave());
        try
        {
            await _hideScenario.ExecuteCommandsSafe();
            windows.FindAll(static window => window.Alive()).ForEach(static window => window.StandReady());
        }
        catch (Exception error)
        {
            // A popup that can't play itself out must not stay in the way.
            Log.Exception(error);
        }
        // Set it before the event: a listener may call UntilClosed again.
        IsClosed = true;
        OnClosed?.Invoke();
    }
}

public static class PopupConst
{
    public const string SortingLayerName = SortingLayers.PopupsContainer, RewardsSortingLayerName = SortingLayers.Rewards;
}
