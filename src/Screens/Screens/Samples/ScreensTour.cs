/*
 * Sets up a working screen container and popup service with a tiny registry, so that screens,
 * popups and the curtain can be tried without the game. The constructor wires the services, Create
 * puts the container and the tour into one scene, and OnWake connects the popups, adds the keys
 * and runs the sample's first action. The three samples differ in that first action alone.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Nelvora.Game.Assets;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>A page to try out screens, both kinds of popup and the curtain, with their order.</summary>
internal sealed class ScreensTour : Component
{
    private readonly UIContainer _screens = new();
    private readonly PopupService _popups;

    /// <summary>
    /// Kept until OnWake, since the popup service has no container to show popups in before that.
    /// </summary>
    private readonly Action<ScreensTour> _first;

    private ScreensTour(Action<ScreensTour> first)
    {
        _first = first;
        var logger = new EditorLogger();
        var assets = new AssetManager(logger, new ContentSystem(), []);
        var data = Registry();
        // The container and the loader must share one UIData, because the loader looks templates
        // up in the dictionaries of that object.
        _screens.Construct(data, new UILoader(data), assets, logger, new DefaultConfig(), new InLobby());
        _popups = new PopupService(assets, new MetricsReporterSubstitute(), logger);
        // Registered so that code which asks the ServiceLocator for popups gets the same service
        // as this page.
        ServiceLocator.Add<IPopupService>(_popups);
    }

    [Sample("screens")]
    public static SceneObject Screens() => Create(tour => tour.Open("PlayScreen"));

    /// <summary>
    /// Opens a screen, a popup by its name and the same asset popup twice, whose panels shift with
    /// their canvas order.
    /// </summary>
    [Sample("popups")]
    public static SceneObject Popups() => Create(tour =>
    {
        tour.Open("WinScreen");
        tour.Open("SettingsPopUpLifeSystem");
        tour.ShowAsset();
        tour.ShowAsset();
    });

    [Sample("curtain")]
    public static SceneObject Curtain() => Create(tour => tour.PassCurtain().Forget());

    private static SceneObject Create(Action<ScreensTour> first)
    {
        var tour = new ScreensTour(first);
        var keys = new SceneObject("Keys");
        keys.Add(new EscapeCommandManager());
        return new SceneObject("Tour").Add(tour._screens.SceneObject).Add(keys.With(tour));
    }

    protected override void OnWake()
    {
        _popups.AssignPopupsContainer(_screens.SceneObject.GetInChildren<IPopupsContainer>()!);
        var keys = Group(0, 0).Fill();
        // Screens are sorted in the ScreenSpaceUI layer by default. The keys have a canvas of
        // their own in the curtain's layer, so a screen's order number doesn't compete with
        // theirs.
        keys.Add(new Canvas { OverrideSorting = true, Layer = SortingLayers.Curtain, Order = 98 });
        // Close takes the name from the top screen; with nothing open, Peek gives null and an
        // empty name is passed.
        keys.Add(SamplePieces.Keys(
            ("Screen", () => Open("PlayScreen")), ("Other", () => Open("WinScreen")),
            ("Popup", () => Open("SettingsPopUpLifeSystem")), ("Asset", ShowAsset),
            ("Curtain", () => PassCurtain().Forget()),
            ("Close", () => _screens.screenManager!.CloseScreen(_screens.screenManager.Peek()?.GetName() ?? "")),
            ("Warn", () => _screens.warningNotificationManager.NotifyWarnMessage("NO_REWARDED_WARNING"))));
        _screens.SceneObject.Add(keys);
        _first(this);
    }

    private void Open(string name) => _screens.screenManager!.OpenScreen(name);
    private void ShowAsset() => _popups.ShowAsync(new AddressableAsset("SampleAssetPopup"), "Hello").Forget();

    /// <summary>
    /// The screens are exchanged after the curtain has closed and before it opens, so the change
    /// stays hidden. Without the first await the player would see it.
    /// </summary>
    private async Task PassCurtain()
    {
        await _screens.curtain.CloseCurtain();
        _screens.screenManager!.CloseAllScreensNow();
        Open("WinScreen");
        await Wait.Seconds(0.5f);
        await _screens.curtain.OpenCurtain();
    }

    /// <summary>
    /// The lobby entry has no template, but UIData throws if it is missing while the lobby prefabs
    /// are chosen. DefaultConfig leaves new_lobby off, and the currency panel is listed under
    /// OldLobby.
    /// </summary>
    private static UIData Registry() => new()
    {
        uiDataModels = [Entry("LobbyScreenLifeSystem"), Entry("PlayScreen", "SampleScreen"), Entry("WinScreen", "SampleOtherScreen"), Entry(
            "SettingsPopUpLifeSystem", "SamplePopUp")],
        curtainManagerPrefab = "Curtain",
        warningNotificationManagerPrefab = "WarningNotificationManager",
        uiConfig = new UIConfig { OldLobby = [new(NewLobbyComponents.CurrencyVisualizer, "CurrencyPanel")] },
    };

    /// <summary>
    /// Without a template the entry can be registered, but LoadScreen throws for it. Preload stays
    /// false, so a screen is built when it is first needed.
    /// </summary>
    private static UIDataModel Entry(string name, string? template = null) => new() { screenName = name, uiPrefab = template };
}
