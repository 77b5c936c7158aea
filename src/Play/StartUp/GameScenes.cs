using Core.EconomyNS;
using Modules.LiveEvent.Scripts;
using Modules.SocialLogin.Scripts;
using Modules.OnlineOnlyMode;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Lives;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Screens;

namespace Nelvora.Game.StartUp;

/// <summary>The scenes of the real game, in their order: a first one that shows at once, the loading scene, the game itself.</summary>
public static class GameScenes
{
    /// <param name="host">Runs them.</param>
    /// <param name="game">Stands in place of the game itself.</param>
    public static void Define(GameHost host, Func<SceneObject>? game = null) => host.Part<SceneLoader>().Define(
        new SceneDefinition("Splash", static () => new SceneObject("Splash").Add(LoadingPicture())),
        new SceneDefinition("Loading", BuildLoading),
        new SceneDefinition(LoadingChain.ManagersScene, game ?? BuildManagers));

    private static SceneObject LoadingPicture() => new LoadingPanel().SceneObject;

    /// <summary>The panel stands apart from its scene: it stays until the first level or the lobby can be seen.</summary>
    private static SceneObject BuildLoading()
    {
        var (panel, connection) = (new LoadingPanel(), new ConnectionManager());
        GameHost.Current.World.Add(panel.SceneObject);
        return new SceneObject("Loading")
            .With(new ScriptableObjectInstallerProvider(new NelvoScriptableObjectInstaller()))
            .With(new LoadingChain(panel, connection))
            .Add(connection.SceneObject);
    }

    /// <summary>The screens come first: all others ask for them as soon as they wake.</summary>
    private static SceneObject BuildManagers() => new SceneObject(LoadingChain.ManagersScene)
        .Add(new UIContainer().SceneObject)
        .Add(new CollectibleAnimationManager().SceneObject)
        .Add(new SceneObject(nameof(CameraController)).With(new CameraController()))
        .Add(new SceneObject(nameof(InputManager)).With(new InputManager()))
        .Add(new ConnectionStateController().SceneObject)
        .Add(new SceneObject(nameof(EscapeCommandManager)).With(new EscapeCommandManager()))
        .Add(new SceneObject(nameof(EconomyManager)).With(new EconomyManager()))
        .Add(new SceneObject(nameof(GameStateManager)).With(new GameStateManager()))
        .Add(new SceneObject(nameof(LifeSystemManager)).With(new LifeSystemManager()))
        .Add(new SceneObject(nameof(BlueHeartsSystemManager)).With(new BlueHeartsSystemManager()))
        .Add(new SceneObject(nameof(GameManager)).With(new GameManager()))
        .Add(new SceneObject(nameof(LiveEventManager)).With(new LiveEventManager()))
        .Add(new SceneObject(nameof(FacebookLoginController)).With(new FacebookLoginController()))
        .Add(new SceneObject(nameof(AppleLoginController)).With(new AppleLoginController()))
        .Add(new SceneObject(nameof(EnvironmentManager)).With(new EnvironmentManager()));
}
