/*
 * Makes a tab of the bar react to touches and show whether its page is chosen. The static
 * templates create the tabs, and Initialize then has to supply the page number and the action
 * before a touch can open anything. A press runs through OnPointerDown to Open, which calls that
 * action. The selected look isn't set here but comes back through Select, once the lobby has
 * changed its page.
 */
using Levels;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>A button of the bar: leads to its page as soon as it is touched.</summary>
public sealed class NavigationMenuItem : Component, IPressTarget
{
    private readonly ScenarioBase selectedScenario, deselectedScenario, inactiveClickScenario;
    private Action<int>? _open;

    private NavigationMenuItem(string icon, string text) : this(Tab(icon, text))
    {
    }

    private NavigationMenuItem(TabView tab)
    {
        tab.SceneObject.With(this);
        selectedScenario = [Call(() => tab.IsSelected = true)];
        deselectedScenario = [Call(() => tab.IsSelected = false)];
        // A sound and a short shake tell the player that the tap was noticed although no page
        // opens.
        inactiveClickScenario =
            [Sound(SoundFxType.ButtonDown), Shift(tab, x: -12, seconds: 0.06f), Shift(tab, x: 12, seconds: 0.08f), Shift(tab, seconds: 0.06f)];
    }

    public int PageIndex { get; private set; }

    /// <summary>If false, a tap is only answered, and the page stays closed.</summary>
    public bool isClickActive { get; set; } = true;
    /// <summary>
    /// If false, a touch gets no answer at all, not even the shake that isClickActive leaves.
    /// </summary>
    public bool IsEnabled { get; set; } = true;

    [Template("CollectionTab")]
    public static SceneObject Collection()
    {
        var tab = Tab("map", "Collection");
        // The constructor attaches the item to the tab's own object, so the badge view added next
        // sits on that same object.
        SceneObject item = new NavigationMenuItem(tab);
        item.Add(new CollectionNavigationItemView(tab));
        return item;
    }

    [Template("AlbumTab")] public static SceneObject Album() => new NavigationMenuItem("cards", "Album");
    [Template("HomeTab")] public static SceneObject Home() => new NavigationMenuItem("home", "Home");
    [Template("DailyPuzzleTab")] public static SceneObject DailyPuzzle() => new NavigationMenuItem("puzzle", "Daily");
    [Template("LeagueTab")] public static SceneObject League() => new NavigationMenuItem("crown", "League");

    public void Initialize(int pageIndex, Action<int> open)
    {
        PageIndex = pageIndex;
        _open = open;
        // Starts unselected; the bar's manager marks the chosen tab with its next Select.
        Select(false);
    }

    public void Select(bool isSelected) => (isSelected ? selectedScenario : deselectedScenario).ExecuteSafe();

    public void OnPointerDown(PointerEvent pointer)
    {
        if (IsEnabled)
            Open();
    }

    /// <summary>
    /// Doesn't look at IsEnabled, so callers check it first, as OnPointerDown and WaitingTap do.
    /// </summary>
    public void Open()
    {
        if (!isClickActive)
        {
            inactiveClickScenario.ExecuteSafe();
            return;
        }
        SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);
        _open?.Invoke(PageIndex);
    }

    /// <summary>
    /// The press has already done its work, so lifting the finger changes nothing.
    /// </summary>
    public void OnPointerUp(PointerEvent pointer) { }
}

/// <summary>Tells of a new prize that waits in the collection.</summary>
public sealed class CollectionNavigationItemView(TabView notificationBadge) : GameView
{
    /// <summary>
    /// A false signal empties the badge again.
    /// </summary>
    protected override void OnWake() => Listen<CollectionNotificationUpdateSignal>(Show);

    private void Show(bool isThere) => notificationBadge.Notice(isThere ? "!" : "");
}
