/*
 * Holds a bar that other code fills and switches. Tabs are added one by one to the bottom
 * container, and the layouts are scenarios set through properties and run on request. While the
 * screen is enabled, EnterEGTSignal plays the scenario that leads from one layout to the other.
 */
using Levels;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>The bar along the lower edge that leads to the lobby's pages.</summary>
public sealed class MenuScreen : Screen
{
    private readonly SceneObject container, bottomContainer;

    [Template("MenuScreen")]
    public MenuScreen() => Screen(container = Group(0, 0, bottomContainer = TabBar()).Fill()).With(this);

    /// <summary>How the bar looks before the last level, after it, and on the way from one to the other.</summary>
    public ScenarioBase? normalProgressScenario { get; set; }
    public ScenarioBase? egtProgressScenario { get; set; }
    public ScenarioBase? enterEgtScenario { get; set; }

    public override string GetName() => nameof(MenuScreen);

    /// <summary>
    /// Returns the button it was given, so that a caller can create, add and keep it in one
    /// expression.
    /// </summary>
    public SceneObject AddButton(SceneObject button, int place, int places)
    {
        AddTab(bottomContainer, button, place, places);
        return button;
    }

    public void ActivateNormalLayout() => normalProgressScenario.ExecuteSafe();
    public void ActivateEgtLayout() => egtProgressScenario.ExecuteSafe();
    /// <summary>
    /// The bar stays visible; with false, touches pass through it to whatever lies beneath.
    /// </summary>
    public void SetIsInteractable(bool value) => canvasGroup.BlocksRaycasts = value;
    /// <summary>
    /// Only the inner container is switched, not the screen, so hiding the bar leaves the signal
    /// subscription in place.
    /// </summary>
    public void ActivateVisual() => container.Active = true;
    public void DeactivateVisual() => container.Active = false;

    protected override void OnEnable() => SignalBus.Get<EnterEGTSignal>().Subscribe(OnEnterEgt);
    protected override void OnDisable() => SignalBus.Get<EnterEGTSignal>().Unsubscribe(OnEnterEgt);

    private void OnEnterEgt() => enterEgtScenario.ExecuteSafe();
}
