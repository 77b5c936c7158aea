using Nelvora.Engine.Containers;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>What others may do with the lobby's pages. Without a lobby nothing happens.</summary>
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
    private static MenuManager? Menu => UIContainer.Instance?.menuManager;

    public void EnableSwipe() => Menu?.EnableSwipe();
    public void DisableSwipe() => Menu?.DisableSwipe();
    public void EnableMenuItems() => Menu?.EnableMenuItems();
    public void DisableMenuItems() => Menu?.DisableMenuItems();
    public bool IsInScreen(int index) => Menu?.IsInScreen(index) == true;
}

[RootInstaller]
public sealed class MenuServicesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MenuNavigationService>().AsInterfaces().Single();
}
