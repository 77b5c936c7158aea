/*
 * Opens screens by name. OpenScreen loads the screen if needed, gives it a sorting order,
 * activates it and puts its name on the stack from which the closing methods later work. A page of
 * the lobby takes another way: all pages are prepared, the main one goes on the stack in its
 * place, and it is also the screen returned.
 */
using Nelvora.Engine.Motion;
using UI.PopUpNs;

namespace Nelvora.Game.Screens;

public sealed partial class ScreenManager
{
    public Screen OpenScreen(string screen, ScreenArguments? args = null)
    {
        // A screen whose object has died counts as missing too, so it is loaded again and its old
        // entry replaced.
        if (GetScreen(screen) == null)
            PostLoadTheScreen(screen);
        var opened = IsOnMenuScreen(screen) ? OpenLobby(screen, args) : SetOrderAndOpenAndAddToStack(screen, args);
        screenOpenedEventHandler.OnScreenOpen(opened);
        return opened;
    }

    /// <summary>Moves the lobby to a page, without changing the order of screens.</summary>
    public Screen? ActivateMenuScreenSlowly(string screen, ScreenArguments? args)
    {
        if (GetScreen(screen) is not { } page)
            return null;
        if (IsOnMenuScreen(screen))
            SlideToPage(screen, args);
        page.Activate(args);
        return page;
    }

    private Movement SlideToPage(string screen, ScreenArguments? args)
    {
        // The page itself is left out because ActivateMenuScreenSlowly activates it after the
        // slide has been started.
        ActivateAllMenuScreensExceptThisOne(screen, args);
        menuManager.menuScreen?.Activate(args);
        return menuManager.OpenPageSlowly(menuManager.GetPageNumberByName(screen));
    }

    private void ActivateAllMenuScreensExceptThisOne(string screen, ScreenArguments? args)
    {
        foreach (var (name, other) in menuManager.menuScreens)
        {
            if (name != screen)
                other.Activate(args);
        }
    }

    private void PostLoadTheScreen(string name)
    {
        var loaded = uiLoader.PostLoadScreen(uiData, name);
        // Loaded is keyed by the name asked for, but the stack and Close use GetName(). If the two
        // differed, a closed screen would not be found.
        if (loaded.GetName() != name)
            throw new InvalidOperationException($"screen \"{name}\" calls itself \"{loaded.GetName()}\": the registry must use that name");
        Loaded[name] = loaded;
    }

    private Screen OpenLobby(string page, ScreenArguments? args)
    {
        menuManager.ActivateAndSetOrderOfAllMenuScreens(args, this);
        var lobby = SetOrderAndOpenAndAddToStack(LobbyScreen, args);
        menuManager.OpenAndSetOrderMenuPanel(page, args, this);
        return lobby;
    }

    private Screen SetOrderAndOpenAndAddToStack(string name, ScreenArguments? args)
    {
        // Throws if the name isn't loaded, so loading comes first.
        var screen = Loaded[name];
        SetSortOrder(screen);
        screen.Activate(args);
        screenStackById.Add(screen.GetName());
        if (screen is PopUp)
            JustOpened.Mark(screen.SceneObject);
        return screen;
    }
}
