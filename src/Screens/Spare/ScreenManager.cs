/*
 * Opens screens whose template loads as an asset, and waits out the slide to a menu page.
 * OpenScreenAsync checks the entry, builds the object, registers it and only then opens it by
 * name. A failed load returns null directly; the other failed checks go through Refuse, which logs
 * the reason and releases what was built.
 */
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Screens;

public partial class ScreenManager
{
    public int GetOpenedScreenAmount() => screenStackById.Count;

    /// <summary>For screens whose template is an asset; nothing if it can't be loaded.</summary>
    public async Task<Screen?> OpenScreenAsync(string screen, ScreenArguments? args = null)
    {
        if (!uiData.asyncScreenDictionary.TryGetValue(screen, out var entry) || !entry.IsAddressable)
            return Refuse(screen, "Popup addressable asset is null");
        var result = await assetManager.InstantiateAsync(
            entry.addressableAsset, new LogOptions("ScreenManager", LogEnabled: true, "AssetManagement"), uiContainer.GeneralParent);
        if (!result.IsSuccessful || !result.Result.Alive())
            return null;
        if (result.Result.Get<Screen>() is not { } loaded)
            return Refuse(screen, "the component doesn't exists: Screen", result.Result);
        // The name is known only from the built screen, so a duplicate is found after loading and
        // its object is released.
        if (GetScreen(loaded.GetName()) != null)
            return Refuse(screen, $"the popup already opened: {loaded.GetName()}", result.Result);
        // Registered first, as the opening step below gets only the name.
        Loaded[loaded.GetName()] = loaded;
        loaded.OnLoad();
        SetOrderAndOpenAndAddToStack(loaded.GetName(), args);
        screenOpenedEventHandler.OnScreenOpen(loaded);
        return loaded;
    }

    public async Task ActivateMenuScreenSlowlyTask(string screen, ScreenArguments? args)
    {
        // A screen that isn't found or isn't on the menu gives no wait.
        var seconds = GetScreen(screen) != null && IsOnMenuScreen(screen) ? SlideToPage(screen, args).Duration : 0;
        // Cut to whole milliseconds: 0.2567 becomes 0.256.
        await Wait.Seconds(MathF.Truncate(seconds * 1000) / 1000);
    }

    private Screen? Refuse(string screen, string reason, SceneObject? built = null)
    {
        logger.Error($"An error occurred while attempting to open the popup: {screen}, {reason}");
        if (built != null)
            assetManager.Release(built);
        return null;
    }
}
