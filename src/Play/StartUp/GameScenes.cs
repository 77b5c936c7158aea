using Core.Bootstrap;
using Core.EconomyNS;
using Modules.InApp.Scripts;
using Modules.LegalPermissions.Scripts.AllowToTrack;
using Modules.LiveEvent.Scripts;
using Modules.OnlineOnlyMode;
using Modules.SocialLogin.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Lives;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp.Loading;
using Nelvora.Game.StartUp.Scenes;
using Nelvora.Game.StartUp.Sdks;
using Quillfen.Nelvora.KIdAgeVerification;

namespace Nelvora.Game.StartUp;

/// <summary>
/// The scenes of the real game, in their order: a first one that shows at once, the loading scene, the managers, and the game itself.
/// </summary>
public static class GameScenes
{
    /// <summary>The scene in which the player arrives.</summary>
    public const string Game = "SampleScene";

    /// <param name="host">Runs the scenes.</param>
    /// <param name="game">Replaces the game itself, which then needs no managers.</param>
    public static void Define(GameHost host, Func<SceneObject>? game = null) => host.Part<SceneSwitcher>().Define(
        new SceneDefinition("Splash", static () => new SceneObject("Splash").With(new CustomSplashController()).Add(LoadingPicture())),
        new SceneDefinition("Loading", () => BuildLoading(asksForTerms: game == null)),
        new SceneDefinition("Managers", () => BuildManagers(isNeeded: game == null)),
        new SceneDefinition(Game, game ?? BuildGame));

    /// <summary>Whether the player has arrived.</summary>
    public static bool IsInGame(GameHost host) => host.Part<SceneSwitcher>().ActiveName == Game;

    private static SceneObject LoadingPicture() => new LoadingPanel().SceneObject;

    /// <summary>The panel is no part of its scene, because it stays until the first level or the lobby can be seen.</summary>
    /// <param name="asksForTerms">False for a gallery page, where nobody has to accept terms.</param>
    private static SceneObject BuildLoading(bool asksForTerms)
    {
        var (panel, connection, updates, ages) = (new LoadingPanel(), new ConnectionManager(), new UpdateManager(), new KIdAgeVerificationPopup());
        var terms = asksForTerms ? new LegalPermissionManager() : null;
        var bar = new SceneLoaderProgressBarController(panel);
        GameHost.Current.World.Add(panel.SceneObject);
        GameHost.Current.World.Add(new SceneObject(nameof(SceneLoader)).With(new SceneLoader(bar, connection, updates, terms, ages)));
        GameHost.Current.World.Add(new SceneObject(nameof(FactoryBootstrapper)).With(new FactoryBootstrapper()));
        var scene = new SceneObject("Loading")
            .With(new ScriptableObjectInstallerProvider(new NelvoScriptableObjectInstaller()))
            .With(new PreventSleep()).With(bar)
            .Add(new SceneObject(nameof(LocalizationFontHandler)).With(new LocalizationFontHandler()))
            .Add(connection.SceneObject).Add(updates.SceneObject).Add(ages.SceneObject);
        return terms == null ? scene : scene.Add(terms.SceneObject);
    }

    /// <summary>The managers stay as long as the game runs.</summary>
    private static SceneObject BuildManagers(bool isNeeded)
    {
        if (isNeeded)
        {
            var managers = new SceneObject("Managers") { SurvivesLoads = true }
                .Add(new SceneObject(nameof(CameraController)).With(new CameraController()))
                .Add(new SceneObject(nameof(InputManager)).With(new InputManager()))
                .Add(new SceneObject(nameof(EconomyManager)).With(new EconomyManager()))
                .Add(new SceneObject(nameof(AdsManager)).With(new AdsManager()))
                .Add(new SceneObject(nameof(GameStateManager)).With(new GameStateManager()))
                .Add(new SceneObject(nameof(LifeSystemManager)).With(new LifeSystemManager()))
                .Add(new SceneObject(nameof(BlueHeartsSystemManager)).With(new BlueHeartsSystemManager()))
                .Add(new SceneObject(nameof(GameManager)).With(new GameManager()))
                .Add(new SceneObject(nameof(LiveEventManager)).With(new LiveEventManager()))
                .Add(new SceneObject(nameof(FacebookLoginController)).With(new FacebookLoginController()))
                .Add(new SceneObject(nameof(AppleLoginController)).With(new AppleLoginController()));
            GameHost.Current.World.Add(managers);
        }
        return new SceneObject("Managers").With(new EngineServiceInitializer()).With(new SceneContext(new ManagersLoadingSceneInstaller()));
    }

    /// <summary>Builds the whole game for a gallery page that replaces it, including the managers.</summary>
    internal static SceneObject BuildWhole()
    {
        _ = BuildManagers(isNeeded: true);
        return BuildGame();
    }

    /// <summary>The screens come first, because everything else asks for them as soon as it wakes.</summary>
    private static SceneObject BuildGame() => new SceneObject(Game)
        .Add(new UIContainer().SceneObject)
        .Add(new LoadingBar().SceneObject)
        .Add(new CollectibleAnimationManager().SceneObject)
        .Add(new BackGroundManager().SceneObject)
        .Add(new ConnectionStateController().SceneObject)
        .Add(new SceneObject(nameof(EscapeCommandManager)).With(new EscapeCommandManager()))
        .Add(new SceneObject(nameof(InAppManager)).With(new InAppManager()))
        .Add(new SceneObject(nameof(EnvironmentManager)).With(new EnvironmentManager()));
}
