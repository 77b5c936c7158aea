/*
 * Forwards the drags of a page to the menu, together with the number of that page.
 * InitializeScreenPageIndex has to run first, because it finds the number by the screen's name,
 * and the drag methods send whatever number is stored. The binding is transient, so each resolved
 * service holds its own number.
 */
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>A page whose content takes the drags itself.</summary>
public enum ScreenType { SeasonalAlbum = 0 }

/// <summary>Takes the drags across that such a page's content doesn't need. Each page has its own.</summary>
public interface IMenuSwipeService
{
    void InitializeScreenPageIndex(ScreenType screenType);
    void OnBeginDrag(Vector2 position);
    void OnDrag(Vector2 position);
    void OnEndDrag(Vector2 position);
}

public sealed class MenuSwipeService(ILogger logger) : IMenuSwipeService
{
    private readonly Dictionary<ScreenType, string> _screensNamesMapping = new() { [ScreenType.SeasonalAlbum] = "AlbumScreen" };
    private int _albumScreenPageIndex;

    /// <summary>
    /// Looked up anew at each use: while there is no menu, drags are dropped without an error.
    /// </summary>
    private static MenuManager? Menu => UIContainer.Instance?.menuManager;

    public void InitializeScreenPageIndex(ScreenType screenType)
    {
        // An unmapped type is logged and keeps the old number. A new ScreenType therefore needs an
        // entry in the dictionary.
        if (!_screensNamesMapping.TryGetValue(screenType, out var name))
            logger.Error($"[{GetType().FullName}] Tried to access screen type without mapping, please make sure to update mapping");
        else if (Menu is { } menu)
            _albumScreenPageIndex = menu.GetPageNumberByName(name);
    }

    public void OnBeginDrag(Vector2 position) => Menu?.OnBeginDrag(position, _albumScreenPageIndex);
    public void OnDrag(Vector2 position) => Menu?.OnDrag(position, _albumScreenPageIndex);
    public void OnEndDrag(Vector2 position) => Menu?.OnEndDrag(position, _albumScreenPageIndex);
}

[RootInstaller]
public sealed class MenuSwipeInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MenuSwipeService>().AsInterfaces().Transient();
}
