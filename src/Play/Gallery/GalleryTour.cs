using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Views;
using Nelvora.Game.Economy;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Gallery;

/// <summary>Lists all that can be looked at; a click shows it, Escape leads back. Each page has a run of the game for itself.</summary>
public sealed class GalleryTour
{
    private readonly GameHost _host;
    private Sample? _shown;
    private float _scroll;

    public GalleryTour(GameHost host)
    {
        _host = host;
        _ = host.Part<Pointer>();
        host.Part<SceneSwitcher>().Define(new SceneDefinition("Gallery", Build));
        host.Part<KeyInput>().BackPressed += GoBack;
    }

    public static Sample Find(string name) =>
        Samples.Find(name) ?? throw new BadInputException($"the gallery has no \"{name}\" (--gallery lists what it has)");

    public void Start() => _host.Start();

    /// <summary>Returns a sample that is ready to be shown: alone, or with what it needs around it.</summary>
    public static SceneObject Show(Sample sample)
    {
        Serve(GameHost.Current);
        ServiceLocator.Add<ILocalizationService>(new LocalizationService());
        ServiceLocator.Add<IAssetManager>(AssetManager.OfShippedContent(new EditorLogger()));
        PlayerData.Coin = 1250;
        LifeSystemData.CurrentLifeCount = LifeSystemData.MaxLifeCount;
        return Scene(sample).Add(new SoundManager().SceneObject);
    }

    /// <summary>Gives all that comes into the host's world the services that it needs to be looked at.</summary>
    public static void Serve(GameHost host)
    {
        var services = ShownAlone.In(host);
        services.Bind<PlayerIconService>().AsInterfaces().Single();
        services.Bind<CollectedAccumulatedRewardsService>().AsInterfaces().Single();
        services.BindInstance<IOfflineService>(new Connected());
        services.Bind<PlayerProgress>().AsInterfaces().Single();
        foreach (var installer in (IInstaller[])[new EconomyInstaller(), new SettingsInstaller(), new AreYouSureServiceInstaller()])
            installer.InstallBindings(services);
    }

    private static SceneObject Scene(Sample sample)
    {
        if (sample.Create() is not IPart made)
            return Presentation.Theme.Pieces.Screen(Presentation.Theme.Pieces.DaySky())
                .Add(new SceneObject(sample.Name).With(new ViewOpener(sample)));
        var part = made.Whole;
        // Popups are shown over something in the game, too.
        return part.Transform is RectTransform
            && (part.GetInChildren<Canvas>(includeInactive: true) == null || part.GetInChildren<OneWindowAtATime>(includeInactive: true) != null)
            ? Presentation.Theme.Pieces.Screen(Presentation.Theme.Pieces.DaySky(), part)
            : part;
    }

    private SceneObject Build()
    {
        ServiceLocator.Clear();
        return _shown is { } sample ? Show(sample) : new GalleryList(_scroll, Open).Whole;
    }

    private void Open(Sample sample, float scroll)
    {
        _shown = sample;
        _scroll = scroll;
        _host.Restart();
    }

    private void GoBack()
    {
        if (_shown == null)
        {
            _host.Quit();
            return;
        }
        _shown = null;
        // Clears the page at once, since it might react to the same key.
        _host.World.Clear();
        _host.Restart();
    }

    private sealed class Connected : IOfflineService
    {
        public bool IsEnable => true;
        public GameplayMode CurrentMode => GameplayMode.Online;
        public bool IsOffline => false;
        public bool IsOnline => true;
        public bool OfflineModeIsReadyToUse => true;
        public void OnLoginFailure() { }
    }

    /// <summary>Opens a view when it is in the scene, since it can't take its data before.</summary>
    private sealed class ViewOpener(Sample sample) : Component
    {
        protected override void OnStart() =>
            new ScreenHost(GameHost.Current)
                .Open(sample.View ?? throw new InvalidOperationException($"{sample.Name} names no view for its data"), sample.Create());
    }
}
