/*
 * Builds a complete screen system for the tests that derive from it: a host, fake services, a
 * registry of screens and a UIContainer placed in the world. The constructor binds the services,
 * gives the world an injector made from them and only then adds the container. Derived tests work
 * through Screens and Container, and can change the registry or the currency panel by overriding.
 * The test screens and popups expose the canvas state that the base classes keep to themselves.
 */
using System.Numerics;
using FeatureToggles.Runtime;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using UI.PopUpNs;

namespace Nelvora.Game.Tests.Screens;

/// <summary>The screen system with a lobby of three pages, some screens and popups, and one popup that is an asset.</summary>
public abstract class ScreensFixture : IDisposable
{
    /// <summary>
    /// These names are both registry keys and the names the screens report, so the two sides must
    /// agree.
    /// </summary>
    protected const string Lobby = ScreenManager.LobbyScreen, Album = "AlbumScreen", Bar = "MenuScreen", Asset = "PiggyBankPopUp";

    protected GameHost Host { get; } = new();
    protected FakeAssets Assets { get; } = new();
    protected FakeLogger Logger { get; } = new();
    protected FakeToggles Toggles { get; } = new();
    protected UIContainer Container { get; }
    protected ScreenManager Screens => Container.screenManager!;

    protected ScreensFixture()
    {
        // The registry mixes templates of the game, such as the curtain, with those declared here,
        // so both assemblies are scanned.
        Templates.Scan(typeof(UIContainer).Assembly);
        Templates.Scan(typeof(ScreensFixture).Assembly);
        // Calls an overridable method from the constructor. An override runs before the derived
        // constructor's body, so it can rely on field initializers but not on anything set in that
        // body.
        var data = Registry();
        var services = new Container();
        services.BindInstance(data);
        // The loader gets the same registry instance that is bound above, so both see one set of
        // entries.
        services.BindInstance(new UILoader(data));
        services.BindInstance<IAssetManager>(Assets);
        services.BindInstance<ILogger>(Logger);
        services.BindInstance<IConfigDefaultsService>(Toggles);
        services.BindInstance<IGameMoment>(new LobbyMoment());
        // Set before the container is added, so that the services are there when the world takes
        // it in.
        Host.World.Injector = IdleService.InjectorFrom(services);
        Container = new UIContainer();
        Host.World.Add(Container);
    }

    public void Dispose() => Host.Dispose();

    /// <summary>
    /// Names the template of the currency panel. Registry reads it during construction, so an
    /// override should return a plain value.
    /// </summary>
    protected virtual string CurrencyPanel => "TestCurrencyPanel";

    /// <summary>
    /// Pages and bar are preloaded, while the other screens and popups wait until they are needed.
    /// PiggyBankPopUp has an asset in place of a template and is therefore listed apart.
    /// CollectionScreen is inactive but still takes up place 0, which puts Album at place 1.
    /// </summary>
    protected virtual UIData Registry() => new()
    {
        uiDataModels =
        [
            Entry(Album, "TestPage.Album"), Entry(Lobby, "TestPage.Lobby"), Entry("DailyQuestLobbyScreen", "TestPage.Daily"), Entry(Bar, Bar),
            Entry("WinScreen", "TestScreen.Win", preload: false), Entry("PlayScreen", "TestScreen.Play", preload: false),
            Entry("RateUsPopUp", "TestPopUp.Rate", preload: false), Entry("UpdatePopUp", "TestPopUp.Update", preload: false),
        ],
        asyncUiDataModels = [new UIDataModel { screenName = Asset, addressableAsset = new AddressableAsset("TestPopUp.Piggy") }],
        navigationMenuItemModels =
        [
            Place("CollectionScreen", "CollectionTab", false), Place(Album, "AlbumTab"),
            Place(Lobby, "HomeTab"), Place("DailyQuestLobbyScreen", "DailyPuzzleTab"),
        ],
        menuScreen = Bar,
        curtainManagerPrefab = "Curtain",
        warningNotificationManagerPrefab = "WarningNotificationManager",
        uiConfig = new UIConfig
        {
            OldLobby = [new(NewLobbyComponents.CurrencyVisualizer, CurrencyPanel), new(NewLobbyComponents.LobbyScreenLifeSystem, "TestPage.Lobby")],
        },
    };

    /// <summary>
    /// Unless told otherwise an entry is preloaded and belongs to the MENU state.
    /// </summary>
    protected static UIDataModel Entry(string name, string? template, bool preload = true, UIState state = UIState.MENU) =>
        new() { screenName = name, uiPrefab = template, preload = preload, uiState = state };

    private static NavigationMenuItemModel Place(string name, string button, bool isActive = true) =>
        new() { screenName = name, prefab = button, isActive = isActive };

    /// <summary>
    /// The attribute holds the template name that the registry entry points to, while the
    /// constructor argument is the screen name that GetName reports.
    /// </summary>
    [Template("TestPage.Album")] public static SceneObject AlbumPage() => Area().With(new TestScreen(Album));
    [Template("TestPage.Lobby")] public static SceneObject LobbyPage() => Area().With(new TestScreen(Lobby));
    [Template("TestPage.Daily")] public static SceneObject DailyPage() => Area().With(new TestScreen("DailyQuestLobbyScreen"));
    [Template("TestScreen.Win")] public static SceneObject Win() => Area().With(new TestScreen("WinScreen"));
    [Template("TestScreen.Play")] public static SceneObject Play() => Area().With(new TestScreen("PlayScreen"));
    [Template("TestPopUp.Rate")] public static SceneObject Rate() => Area().With(new TestPopUp("RateUsPopUp"));
    [Template("TestPopUp.Update")] public static SceneObject Update() => Area().With(new TestPopUp("UpdatePopUp"));
    [Template("TestPopUp.Piggy")] public static SceneObject Piggy() => Area().With(new TestPopUp(Asset));

    [Template("TestCurrencyPanel")] public static SceneObject CoinsAndLives() => Area().With(new TestCurrencyPanel());

    protected static SceneObject Area() => new("", new Engine.Canvases.RectTransform());
}

public sealed class TestScreen(string name) : Screen
{
    public int Order => canvas.Order;
    /// <summary>
    /// Enabled alone is not enough, because a canvas can be on while its group is fully
    /// transparent.
    /// </summary>
    public bool IsShown => canvas.Enabled && canvasGroup.Alpha > 0;
    /// <summary>
    /// Both flags must be set, so a screen that has lost just one of them already counts as
    /// untouchable.
    /// </summary>
    public bool CanBeTouched => canvasGroup is { BlocksRaycasts: true, Interactable: true };
    public override string GetName() => name;

    /// <summary>
    /// Call it before the screen is opened, since opening is when the panel takes over these
    /// settings. Returns the screen for chaining.
    /// </summary>
    public TestScreen WithPanel(CurrencyPanelVisibility visibility)
    {
        currencyPanelVisibilitySO = new CurrencyPanelVisibilitySO(visibility);
        return this;
    }
}

public sealed class TestPopUp : PopUp
{
    private readonly string _name;

    public TestPopUp(string name)
    {
        _name = name;
        // One object serves as both, so tests can reach the container that the base class works
        // on.
        Panel = PopUpContainer = new SceneObject("panel", new Engine.Canvases.RectTransform());
    }

    public SceneObject Panel { get; }
    public int Order => canvas.Order;
    public bool IsShown => canvas.Enabled && canvasGroup.Alpha > 0;
    public bool CanBeTouched => canvasGroup is { BlocksRaycasts: true, Interactable: true };
    public override string GetName() => _name;
}

public sealed class FakeToggles : IConfigDefaultsService
{
    public HashSet<string> On { get; } = [];
    public Dictionary<string, object> Defaults { get; } = [];
    public bool IsInitialized => true;
    public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
    /// <summary>
    /// A toggle is off until a test adds its key to On.
    /// </summary>
    public bool GetToggle(string key) => On.Contains(key);
    /// <summary>
    /// Ignores On, so these toggles cannot be switched off here.
    /// </summary>
    public bool GetToggleWithDefaultValueTrue(string key) => true;
    /// <summary>
    /// The stored value must have exactly the type asked for: an int kept under a key and read as
    /// float throws an InvalidCastException.
    /// </summary>
    public T GetClientDefault<T>(string key, T defaultValue) => Defaults.TryGetValue(key, out var value) ? (T)value : defaultValue;
}

/// <summary>
/// Stands in the registry as the currency panel and keeps the visibility it was given, so tests can
/// see what a screen set and restored.
/// </summary>
public sealed class TestCurrencyPanel : Component, ICurrencyPanel
{
    private CurrencyPanelVisibility _visibility = CurrencyPanelVisibility.HiddenVisibility();

    public bool isEnabled { get; private set; }
    /// <summary>
    /// The getter builds a new object each time, so changing the result does not change the panel;
    /// a new value has to be assigned. The setter keeps the object it is given.
    /// </summary>
    public CurrencyPanelVisibility CurrencyPanelVisibility { get => new(_visibility); set => _visibility = value; }

    public void Initialize(MenuManager menu) { }
    public void ActivateCurrencyContainer() => isEnabled = true;
    public void ActivateLayout() { }
    public void MakeInteractable() { }
    public void MakeNotInteractable() { }
    public Vector3 GetCoinPosition() => default;
    public Vector3 GetHeartPosition() => default;
}
