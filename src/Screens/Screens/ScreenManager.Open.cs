using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using UI.PopUpNs;

namespace Nelvora.Game.Screens;

public sealed partial class ScreenManager
{
    public Screen OpenScreen(string screen, ScreenArguments? args = null)
    {
        if (GetScreen(screen) == null)
            PostLoadTheScreen(screen);
        var opened = IsOnMenuScreen(screen) ? OpenLobby(screen, args) : SetOrderAndOpenAndAddToStack(screen, args);
        screenOpenedEventHandler.OnScreenOpen(opened);
        return opened;
    }

    /// <summary>For screens whose template is an asset; nothing if it can't be loaded.</summary>
    public async Task<Screen?> OpenScreenAsync(string screen, ScreenArguments? args = null)
    {
        if (!uiData.asyncScreenDictionary.TryGetValue(screen, out var entry) || !entry.IsAddressable)
            return Refuse(screen, "Popup addressable asset is null");
        var result = await assetManager.InstantiateAsync(
            entry.addressableAsset, new LogOptions("ScreenManager", true, "AssetManagement"), uiContainer.GeneralParent);
        if (!result.IsSuccessful || !result.Result.Alive())
            return null;
        if (result.Result.Get<Screen>() is not { } loaded)
            return Refuse(screen, "the component doesn't exists: Screen", result.Result);
        if (GetScreen(loaded.GetName()) != null)
            return Refuse(screen, $"the popup already opened: {loaded.GetName()}", result.Result);
        Loaded[loaded.GetName()] = loaded;
        loaded.OnLoad();
        SetOrderAndOpenAndAddToStack(loaded.GetName(), args);
        screenOpenedEventHandler.OnScreenOpen(loaded);
        return loaded;
    }

    /// <summary>Moves the lobby to a page; nothing is sorted anew.</summary>
    public Screen? ActivateMenuScreenSlowly(string screen, ScreenArguments? args)
    {
        if (GetScreen(screen) is not { } page)
            return null;
        if (IsOnMenuScreen(screen))
            SlideToPage(screen, args);
        page.Activate(args);
        return page;
    }

    public async Task ActivateMenuScreenSlowlyTask(string screen, ScreenArguments? args)
    {
        var seconds = GetScreen(screen) != null && IsOnMenuScreen(screen) ? SlideToPage(screen, args).Duration : 0;
        await Wait.Seconds(MathF.Truncate(seconds * 1000) / 1000);
    }

    private Movement SlideToPage(string screen, ScreenArguments? args)
    {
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
        var screen = Loaded[name];
        SetSortOrder(screen);
        screen.Activate(args);
        screenStackById.Add(screen.GetName());
        if (screen is PopUp)
            SignalBus.Get<PopupOpenedSignal>().Invoke();
        return screen;
    }

    private Screen? Refuse(string screen, string reason, SceneObject? built = null)
    {
        logger.Error($"An error occurred while attempting to open the popup: {screen}, {reason}");
        if (built != null)
            assetManager.Release(built);
        return null;
    }
}
