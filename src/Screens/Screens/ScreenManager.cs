using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.AssetManagement;
using UI.PopUpNs;
using ILogger = Quillfen.Nelvora.Foundation.ILogger;

namespace Nelvora.Game.Screens;

/// <summary>Opens and closes screens by name. Full screens and popups each have a range of sorting orders, and later ones lie in front.</summary>
public sealed partial class ScreenManager(
    ICurrencyPanel currencyVisualizerContainer, UILoader uiLoader, MenuManager menuManager,
    UIContainer uiContainer, UIData uiData, IAssetManager assetManager, ILogger logger, IGameMoment game)
{
    /// <summary>Stands for the whole lobby, whichever of its pages is asked for.</summary>
    public const string LobbyScreen = "LobbyScreenLifeSystem";

    private readonly List<string> screenStackById = [];
    private readonly ScreenOrderManager screenOrderManager = new();
    private readonly PopUpOrderManager popUpOrderManager = new();

    public ScreenOpenedEventHandler screenOpenedEventHandler { get; } = new(game);
    public ScreenClosedEventHandler screenClosedEventHandler { get; } = new(game);
    public ICurrencyPanel CurrencyVisualizerContainer => currencyVisualizerContainer;

    private Dictionary<string, Screen> Loaded => uiLoader.LoadedScreensById;

    /// <summary>The loaded screen, whether it is open or not.</summary>
    public Screen? GetScreen(string screen) => Loaded.GetValueOrDefault(screen) is { } found && found.Alive() ? found : null;

    /// <summary>Forgets a screen that ends by itself.</summary>
    public void RemoveScreen(string screen) => Loaded.Remove(screen);

    public void BlocksRaycasts(string screen) => GetScreen(screen)?.BlocksRaycasts();
    public bool IsScreenActive(string screenName) => screenStackById.Contains(screenName);
    public Screen? Peek() => screenStackById.Count > 0 ? GetScreen(screenStackById[^1]) : null;
    public bool IsInLobby() => GetScreen(LobbyScreen) != null;
    public bool IsLobbySwipeScreenActive() => IsInLobby() && menuManager.GetCurrentScreen()?.GetName() == LobbyScreen;

    public void SetSortOrder(Screen screen)
    {
        screen.SceneObject.Active = true;
        OrderManager range = screen is PopUp ? popUpOrderManager : screenOrderManager;
        range.SetSortOrder(screen);
    }

    /// <summary>For popups of other kinds that lie above the legacy ones.</summary>
    public int GetIncrementedOrder() => popUpOrderManager.GetIncrementedOrder();

    public void MakeCurrencyVisualizerInteractable() => currencyVisualizerContainer.MakeInteractable();
    public void MakeCurrencyVisualizerNotInteractable() => currencyVisualizerContainer.MakeNotInteractable();

    private bool IsOnMenuScreen(string name) => menuManager.menuScreens.ContainsKey(name);

    private void ResetOrders()
    {
        screenOrderManager.ResetOrder();
        popUpOrderManager.ResetOrder();
    }
}
