/*
 * Forwards calls made through IMenuNavigationService to the MenuManager that UIContainer holds at
 * that moment. The installer binds a single MenuNavigationService under its interfaces.
 */
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Lets other code control the lobby's pages. While there is no lobby, the calls do nothing.</summary>
public interface IMenuNavigationService
{
    void EnableSwipe();
    void DisableSwipe();
    void EnableMenuItems();
    void DisableMenuItems();
    bool IsInScreen(int index);
}

public sealed class MenuNavigationService : IMenuNavigationService
{
    /// <summary>
    /// Looked up anew for each call, so the service keeps no reference to a lobby that has gone.
    /// </summary>
    private static MenuManager? Menu => UIContainer.Instance?.menuManager;

    public void EnableSwipe() => Menu?.EnableSwipe();
    public void DisableSwipe() => Menu?.DisableSwipe();
    public void EnableMenuItems() => Menu?.EnableMenuItems();
    public void DisableMenuItems() => Menu?.DisableMenuItems();
    /// <summary>
    /// Without a lobby the answer is false for any index.
    /// </summary>
    public bool IsInScreen(int index) => Menu?.IsInScreen(index) == true;
}

[RootInstaller]
public sealed class MenuServicesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MenuNavigationService>().AsInterfaces().Single();
}
