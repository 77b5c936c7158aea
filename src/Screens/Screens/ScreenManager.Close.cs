using UI.PopUpNs;

namespace Nelvora.Game.Screens;

public sealed partial class ScreenManager
{
    /// <summary>Fades the screen out after the given delay; it stays loaded.</summary>
    public Screen? CloseScreen(string screen, CloseScreenArguments closeScreenArguments = default)
    {
        if (screenStackById.Count == 0 || GetScreen(screen) is not { } closing)
            return null;
        closing.Deactivate(closeScreenArguments);
        Leave(closing, closeScreenArguments.delay);
        return closing;
    }

    public Screen? CloseScreenNow(string screen, CloseScreenArguments closeScreenArguments = default)
    {
        if (screenStackById.Count == 0 || GetScreen(screen) is not { } closing)
            return null;
        closing.DeactivateNow(closeScreenArguments);
        Leave(closing, closeScreenArguments.delay);
        if (!IsAddressable(screen))
            return closing;
        Loaded.Remove(screen);
        Release(screen, closing);
        return closing;
    }

    /// <summary>Closes a screen. Completes when it has faded out and its object is released.</summary>
    public async Task<Screen?> CloseScreenAsync(string screen, CloseScreenArguments closeScreenArguments = default)
    {
        if (screenStackById.Count == 0 || GetScreen(screen) is not { } closing)
            return null;
        // If the screen is opened again while it closes, a new one is created.
        Loaded.Remove(screen);
        Leave(closing, closeScreenArguments.delay);
        await closing.DeactivateAsync(closeScreenArguments);
        Release(screen, closing);
        return closing;
    }

    public void CloseAllScreens() => CloseAllScreensAsync().Forget();

    public void CloseAllScreensNow()
    {
        while (screenStackById.Count > 0)
        {
            var top = screenStackById[^1];
            if (CloseScreenNow(top) == null)
                Forget(top);
        }
        ResetOrders();
    }

    /// <summary>Closes the popups that lie over the front full screen.</summary>
    public void CloseAllPopUpsUntilScreen()
    {
        while (Peek() is PopUp)
            CloseScreen(screenStackById[^1]);
    }

    private async Task CloseAllScreensAsync()
    {
        while (screenStackById.Count > 0)
        {
            var top = screenStackById[^1];
            var closed = IsAddressable(top) ? await CloseScreenAsync(top) : CloseScreen(top);
            if (closed == null)
                Forget(top);
        }
        ResetOrders();
    }

    private bool IsAddressable(string screen) =>
        uiData.screenDictionary.GetValueOrDefault(screen)?.IsAddressable == true || uiData.asyncScreenDictionary.ContainsKey(screen);

    private void Release(string screen, Screen closed)
    {
        if (IsAddressable(screen))
            assetManager.Release(closed.SceneObject);
        else if (closed.Alive())
            closed.SceneObject.Destroy();
    }

    private void Leave(Screen closing, float delay)
    {
        var name = closing.GetName();
        // A page of the lobby lies on the stack under the name of the main one.
        Forget(IsOnMenuScreen(name) ? LobbyScreen : name);
        menuManager.CheckIfItIsMenuScreenAndDeactivateMenuScreens(name, delay);
        screenClosedEventHandler.OnScreenClose(closing);
    }

    /// <summary>A screen that was opened again while it was open is on the stack several times. Remove them all.</summary>
    private void Forget(string name) => screenStackById.RemoveAll(open => open == name);
}
