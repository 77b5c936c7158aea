/*
 * Builds the layers that hold screens, popups and the touch blocker, then the managers that work
 * on them. The constructor makes only the object tree, Construct stores the services, and OnWake
 * needs both to create the managers. From then on three signals reach the container: they hide the
 * general layer, switch swiping, or show the offline message.
 */
using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Container;
using Nelvora.Core;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.OfflineMode.Modules.OfflineMode.View;
using UI.ScreenNS;
using ILogger = Quillfen.Nelvora.Foundation.ILogger;

namespace Nelvora.Game.Screens;

/// <summary>The root of all screens. It builds the screen system and lives as long as the game runs.</summary>
public sealed partial class UIContainer : SceneSingleton<UIContainer>
{
    private readonly SceneObject _generalParent, _systemParent, _popups;
    /// <summary>
    /// Transparent, and present all the time. BlockInput and DontBlockInput only switch its
    /// RaycastTarget, depending on whether a key is still held.
    /// </summary>
    private readonly Image _inputBlocker;
    private readonly OfflineFloatingMessageView _offlineFloatingMessageView = new();
    private UIData uiData = null!;
    private IAssetManager _assetManager = null!;
    private ILogger _logger = null!;
    private IConfigDefaultsService _configDefaultsService = null!;
    private IGameMoment _game = null!;

    [Template("UIContainer")]
    public UIContainer()
    {
        var root = Layer("UIContainer");
        root.Add(new Canvas { Layer = SortingLayers.ScreenSpaceUI });
        root.Add(_generalParent = Layer("GeneralParent"))
            .Add(_systemParent = Layer("SystemParent"))
            .Add(_offlineFloatingMessageView.SceneObject)
            .Add(_popups = Layer("PopupsContainer").With(new PopupsContainer()))
            .With(this);
        // The blocker lies below the lessons, so that the player can always finish one, even while the lobby waits for something.
        var blocker = Layer("InputBlocker");
        blocker.Add(new Canvas { OverrideSorting = true, Layer = SortingLayers.Tutorial, Order = -1 });
        _inputBlocker = blocker.Add(new Image { Tint = Color.Clear });
        root.Add(blocker);
    }

    public SceneObject GeneralParent => _generalParent;
    public SceneObject SystemParent => _systemParent;
    public UILoader uiLoader { get; private set; } = null!;
    public MenuManager menuManager { get; private set; } = null!;
    public Curtain curtain { get; private set; } = null!;
    public WarningNotificationManager warningNotificationManager { get; private set; } = null!;
    public ICurrencyPanel currencyVisualizerContainer { get; private set; } = null!;

    /// <summary>Missing while the container still builds it.</summary>
    public ScreenManager? screenManager { get; private set; }

    /// <summary>
    /// Has to run before OnWake, which uses these services without checking them for null.
    /// </summary>
    [Inject]
    public void Construct(
        UIData data, UILoader loader, IAssetManager assetManager, ILogger logger, IConfigDefaultsService configDefaults, IGameMoment game) =>
        (uiData, uiLoader, _assetManager, _logger, _configDefaultsService, _game) = (data, loader, assetManager, logger, configDefaults, game);

    protected override void OnWake()
    {
        // The loader and the managers below are all handed this registry, so its dictionaries are
        // created first.
        uiData.CreateDictionary(_configDefaultsService);
        uiLoader.Load(uiData, SceneObject);
        // Gets the loader's dictionary of loaded screens, the same one that ScreenManager reads
        // and changes through uiLoader.
        menuManager = new MenuManager(new SwipeMenuManager(), new NavigationMenuManager(), uiLoader.LoadedScreensById, uiData);
        curtain = Create<Curtain>(uiData.curtainManagerPrefab);
        warningNotificationManager = Create<WarningNotificationManager>(uiData.warningNotificationManagerPrefab);
        currencyVisualizerContainer = Create<ICurrencyPanel>(uiData.currencyVisualizerContainer);
        // The panel needs the menu manager, which therefore has to be built before it.
        currencyVisualizerContainer.Initialize(menuManager);
        // Comes after the menu manager and the currency panel, since it takes both. Until this
        // line has run, the property is null: Screen.Close does nothing, and the container's
        // LobbyScreen is null.
        screenManager = new ScreenManager(currencyVisualizerContainer, uiLoader, menuManager, this, uiData, _assetManager, _logger, _game);
        Listen<ToggleGeneralCanvasesVisibilitySignal>(ShowGeneralCanvases);
        Listen<UpdateSwipeMenuEnableStatusSignal>(EnableSwipe);
        Listen<ShowOfflineFloatingMessageSignal>(ShowOfflineMessage);
    }

    protected override void OnDestroy()
    {
        menuManager.OnGameRestart();
    }

    /// <summary>
    /// The curtain, the warnings and the currency panel are children of this layer too, so they
    /// vanish and return with it. The system layer, the popups and the offline message lie beside
    /// it and stay.
    /// </summary>
    private void ShowGeneralCanvases(bool isVisible) => _generalParent.Active = isVisible;
    private void EnableSwipe(bool isEnabled) => menuManager.swipeMenuManager.isEnabled = isEnabled;

    /// <summary>A message that is still shown stays.</summary>
    private void ShowOfflineMessage(FloatingMessageType type)
    {
        // The type isn't compared, so a different message is dropped as well. The next one gets
        // through once the banner has switched itself off.
        if (!_offlineFloatingMessageView.SceneObject.Active)
            _offlineFloatingMessageView.Show(type);
    }

    /// <summary>
    /// T may be an interface, as with ICurrencyPanel: the built object is searched for a component
    /// of that type. A missing template name or component stops the start with an exception that
    /// names the type.
    /// </summary>
    private T Create<T>(string? template) where T : class
    {
        var built = Templates.Create(template ?? throw new InvalidOperationException($"the registry names no template for {typeof(T).Name}"));
        _generalParent.Add(built);
        return built.Get<T>() ?? throw new InvalidOperationException($"template \"{template}\" has no {typeof(T).Name}");
    }

    private static SceneObject Layer(string name)
    {
        var rect = new RectTransform();
        rect.Stretch();
        return new SceneObject(name, rect);
    }
}
