/*
 * Holds the state of the lobby's strip: which parts are visible, its sorting order, and its
 * reaction to page moves and to EnterEGTSignal. Assigning CurrencyPanelVisibility applies a whole
 * state at once. Initialize connects the strip to the menu, and from then on each move of the
 * pages reaches the animator. Construct has to run before ActivateLayout, which asks the service
 * for the scenario to play.
 */
using Levels;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby.Currencies;

public sealed partial class CurrencyVisualizerContainer : GameView, ICurrencyPanel
{
    private CurrencyPanelVisibility _visibility = CurrencyPanelVisibility.HiddenVisibility();
    private IContentBlockService _contentBlocks = null!;

    [Inject]
    public void Construct(IContentBlockService contentBlocks) => _contentBlocks = contentBlocks;

    /// <summary>The lobby's pages on which the strip stays in place.</summary>
    public (float Min, float Max) minMaxPositionDefault { get; set; } = (1, 2);

    public bool isEnabled { get; private set; }

    /// <summary>How the strip looks before the last level, after it, and on the way from one to the other.</summary>
    public ScenarioBase? normalProgressScenario { get; set; }
    public ScenarioBase? finalProgressScenario { get; set; }
    public ScenarioBase? joinEgtScenario { get; set; }

    public CurrencyPanelVisibility CurrencyPanelVisibility
    {
        // Gives out a new object, so changing it does nothing until it is assigned back and the
        // setter runs.
        get => new(_visibility);
        set
        {
            _visibility = value;
            var shows = value.ShowCoin || value.ShowLife || value.ShowLotus || value.ShowSettings || value.ShowTopBadges;
            // Can only switch off. When parts appear again, isEnabled stays false until
            // ActivateCurrencyContainer is called.
            isEnabled &= shows;
            SceneObject.Active = shows;
            SetSortingOrder(value.SortingOrder);
            ShowParts(value);
        }
    }

    public void Initialize(MenuManager menu)
    {
        menu.onPageMoveAction += OnPageMoved;
        AtEnd(() => menu.onPageMoveAction -= OnPageMoved);
    }

    public void ActivateCurrencyContainer() => isEnabled = true;

    public void ActivateLayout() =>
        (_contentBlocks.IsAlreadyEnteredEGT ? finalProgressScenario : normalProgressScenario).ExecuteSafe();

    public void MakeInteractable() => parentCanvasGroup.Interactable = true;
    public void MakeNotInteractable() => parentCanvasGroup.Interactable = false;

    public void SetSortingOrder(int order)
    {
        // Reuses the canvas if there is one, so the order can be set any number of times.
        var canvas = SceneObject.GetOrAdd<Canvas>();
        canvas.Enabled = true;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.ScreenSpaceUI;
        canvas.Order = order;
    }

    protected override void OnEnable() => Listen<EnterEGTSignal>(OnEnterEgt);

    /// <summary>
    /// Plays the way from one look to the other at the moment of entering, while ActivateLayout
    /// sets the look that already applies.
    /// </summary>
    private void OnEnterEgt() => joinEgtScenario.ExecuteSafe();
    /// <summary>
    /// The constructor makes the range (2, 2), so the strip is in place only at page 2. At 2.5 it
    /// is half a window to the left, at 1 a whole window to the right.
    /// </summary>
    private void OnPageMoved(float position) => animator.SetPosition(minMaxPositionDefault, position);
}
