/*
 * Hides the registered popups while a promotion or a store is open and brings them back
 * afterwards. Promotion views arrive by signal, stores are only counted by their callers, and
 * popups are added through TryAddPopupToList. LateTick turns the views and the count into one
 * state and calls the popups only when it changes. While the toggle is off, nothing is added and
 * no state is worked out, but stores are still counted.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using UI.PopUpNs;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Popups step out of the way while a promotion or a store can be seen.</summary>
public sealed class PromotionPopupOrderController(IConfigDefaultsService configDefaultsService) : GameService, ILateTickable
{
    private enum PromotionStackState { AnyPromotionActive = 0, NoActivePromotion = 1 }

    /// <summary>
    /// Popups stay in the list until a game restart clears it.
    /// </summary>
    private readonly List<IPopupVisibility> _popups = [];
    private readonly List<SceneObject> _activatedPromotionViewObjectList = [];
    private PromotionStackState _currentState = PromotionStackState.NoActivePromotion;
    private int _activeStoreCount;

    private bool _isPopupOrderingToggleOn => configDefaultsService.GetToggle("order_popup_and_promotion");

    public override Task InitializeAsync()
    {
        Listen<GameRestartSignal>(OnGameRestartedSignal);
        Listen<PromotionViewInitializedSignal>(OnPromotionViewInitialized);
        return Task.CompletedTask;
    }

    public void TryAddPopupToList(IPopupVisibility popup)
    {
        // A popup that stood in the list twice would play its scenario twice at each change.
        if (_isPopupOrderingToggleOn && !_popups.Contains(popup))
            _popups.Add(popup);
    }

    public void IncreaseActiveStoreCount() => _activeStoreCount++;
    /// <summary>
    /// Stops at 0. At -1, the next store to open would only bring the count back to 0 and go
    /// unnoticed.
    /// </summary>
    public void DecreaseActiveStoreCount() => _activeStoreCount = Math.Max(_activeStoreCount - 1, 0);

    public void LateTick()
    {
        if (!_isPopupOrderingToggleOn)
            return;
        // No signal tells that a promotion has gone, so views that are no longer alive are dropped
        // here, before they are counted.
        _activatedPromotionViewObjectList.RemoveAll(static view => !view.Alive());
        var state = _activatedPromotionViewObjectList.Count > 0 || _activeStoreCount > 0
            ? PromotionStackState.AnyPromotionActive : PromotionStackState.NoActivePromotion;
        // If a store opens over a promotion, the state stays the same and nothing is called; the
        // popups come back when both are gone.
        if (state != _currentState)
            OnStateChanged(state);
    }

    private void OnStateChanged(PromotionStackState next)
    {
        _currentState = next;
        foreach (var popup in _popups)
        {
            if (next == PromotionStackState.NoActivePromotion)
                popup.DoVisibleAsync();
            else
                popup.DoInvisibleAsync();
        }
    }

    private void OnPromotionViewInitialized(SceneObject view)
    {
        if (_isPopupOrderingToggleOn && !_activatedPromotionViewObjectList.Contains(view))
            _activatedPromotionViewObjectList.Add(view);
    }

    private void OnGameRestartedSignal()
    {
        _popups.Clear();
        _activatedPromotionViewObjectList.Clear();
    }
}
