/*
 * Holds what the strip shows and applies it: assigning CurrencyPanelVisibility switches the
 * object, its sorting order and its parts in one go. Follow connects it to a swipe menu, whose
 * moves go on to the animator until other pages are followed or the strip is destroyed. Initialize
 * has to run before the interactable switches have an effect.
 */
using Levels;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby;

/// <summary>The strip with coins and lives at the top: one for the whole game, shown by whichever screen is in front.</summary>
public partial class CurrencyVisualizerContainer : Component
{
    private CurrencyPanelVisibility _visibility = CurrencyPanelVisibility.HiddenVisibility();
    private CanvasGroup? _interaction;
    private SwipeMenuManager? _pages;

    /// <summary>The lobby's pages on which the strip stays in place.</summary>
    public (float Min, float Max) minMaxPositionDefault { get; set; } = (1, 2);

    public bool isEnabled { get; private set; }
    public ScenarioBase? normalProgressScenario, finalProgressScenario;

    public CurrencyPanelVisibility CurrencyPanelVisibility
    {
        // Callers get a new object, so changing it does nothing to the strip until it is assigned
        // back.
        get => new(_visibility);
        set
        {
            _visibility = value;
            var shows = value.ShowCoin || value.ShowLife || value.ShowLotus || value.ShowSettings || value.ShowTopBadges;
            // Hiding everything clears the flag, but showing something never sets it: only
            // ActivateCurrencyContainer does.
            isEnabled &= shows;
            SceneObject.Active = shows;
            SetSortingOrder(value.SortingOrder);
            ShowParts(value);
        }
    }

    public virtual void Initialize() => _interaction = SceneObject.GetOrAdd<CanvasGroup>();

    /// <summary>From now on the strip leaves together with pages that don't show it.</summary>
    public void Follow(SwipeMenuManager pages)
    {
        // Without this, the earlier pages would go on moving the strip as well.
        StopFollowing();
        (_pages = pages).PageMoved += OnPageMoved;
    }

    public void ActivateCurrencyContainer() => isEnabled = true;

    public virtual void ActivateLayout() =>
        (ServiceLocator.Get<IContentBlockService>()?.IsAlreadyEnteredEGT == true ? finalProgressScenario : normalProgressScenario).ExecuteSafe();

    public void MakeInteractable() => SetInteractable(true);
    public void MakeNotInteractable() => SetInteractable(false);

    /// <summary>
    /// The visibility setter calls this too, so an order set directly lasts only until the next
    /// assignment.
    /// </summary>
    public void SetSortingOrder(int order)
    {
        var canvas = SceneObject.GetOrAdd<Canvas>();
        (canvas.Enabled, canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, true, SortingLayers.ScreenSpaceUI, order);
    }

    protected override void OnDestroy() => StopFollowing();

    /// <summary>
    /// With the default pages 1 to 2, position 1.5 gives no offset, 0.5 half a screen to the right,
    /// and 3 a whole screen to the left.
    /// </summary>
    private void OnPageMoved(float position) => animator.SetPosition(minMaxPositionDefault, position);

    private void StopFollowing()
    {
        if (_pages != null)
            _pages.PageMoved -= OnPageMoved;
    }

    private void SetInteractable(bool value)
    {
        if (_interaction != null)
            _interaction.Interactable = value;
    }
}
