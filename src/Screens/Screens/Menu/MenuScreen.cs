using Levels;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>The common part of all pages of the lobby: the tab bar and the sky.</summary>
public sealed class MenuScreen : Screen
{
    private readonly SceneObject container, bottomContainer, _sky;
    private IslandLook _area = IslandLook.Garden;

    [Template("MenuScreen")]
    public MenuScreen() => Screen(_sky = Screen(AreaSky(IslandLook.Garden)), container = Group(0, 0, bottomContainer = TabBar()).Fill()).With(this);

    /// <summary>How the bar looks before the last level, after it, and on the way from one to the other.</summary>
    public ScenarioBase? normalProgressScenario { get; set; }
    public ScenarioBase? egtProgressScenario { get; set; }
    public ScenarioBase? enterEgtScenario { get; set; }

    public override string GetName() => nameof(MenuScreen);

    public SceneObject AddButton(SceneObject button, int place, int places)
    {
        AddTab(bottomContainer, button, place, places);
        return button;
    }

    /// <summary>One sky lies behind all pages, and stands still while they move.</summary>
    public void PutSkyBehind(IEnumerable<Screen> pages)
    {
        var sky = _sky.Get<Canvas>()!;
        (sky.OverrideSorting, sky.Layer, sky.Order) = (true, SortingLayers.ScreenSpaceUI, pages.Min(static page => page.canvas.Order) - 1);
    }

    /// <summary>Shows the sky of the player's present area.</summary>
    public void ShowSky(IslandLook area)
    {
        if (_area == area)
            return;
        _area = area;
        while (_sky.ChildCount > 0)
            _sky.Child(0).DestroyNow();
        _sky.Add(AreaSky(area));
    }

    public void ActivateNormalLayout() => normalProgressScenario.ExecuteSafe();
    public void ActivateEgtLayout() => egtProgressScenario.ExecuteSafe();
    public void SetIsInteractable(bool value) => canvasGroup.BlocksRaycasts = value;
    public void ActivateVisual() => container.Active = true;
    public void DeactivateVisual() => container.Active = false;

    protected override void OnEnable() => Listen<EnterEGTSignal>(OnEnterEgt);

    private void OnEnterEgt() => enterEgtScenario.ExecuteSafe();
}
