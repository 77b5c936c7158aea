/*
 * Gets a tutorial's canvas on screen, and registers the tutorial services with the container.
 * TutorialAssetMapService turns a key into a template address, or null if there is no such
 * template. A handler then makes the canvas: the static one from that address, the OTA one from
 * the bundle asset it was constructed with. Callers must expect null from either, and call Release
 * when they are done, since the OTA handler holds its instance until then.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Flows.Cards;
using Nelvora.Game.Lobby.Tutorials.Flows.DailyPuzzle;
using Nelvora.Game.Lobby.Tutorials.Flows.SeasonPass;
using Nelvora.Game.Lobby.Tutorials.Flows.StreakQuest;
using Nelvora.Game.Lobby.Tutorials.Flows.VanityIsland;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Lobby.Tutorials;

/// <summary>Finds the tutorials that ship with the game: each feature brings its own.</summary>
public sealed class TutorialAssetMapService : IService
{
    /// <summary>The template's address, or none.</summary>
    public string? GetTutorialCanvasRef(string key) => Templates.Has($"Tutorials/{key}") ? $"Tutorials/{key}" : null;

    /// <summary>
    /// Nothing to prepare: GetTutorialCanvasRef asks Templates afresh on each call.
    /// </summary>
    public Task InitializeAsync() => Task.CompletedTask;
    public Task DeinitializeAsync() => Task.CompletedTask;
}

/// <summary>Provides the canvases of tutorials.</summary>
public interface ITutorialAssetHandler
{
    /// <summary>
    /// Null if there is nothing to make, if what was made has no LobbyTutorialCanvas at its root,
    /// or, for a bundle, if the token was cancelled meanwhile.
    /// </summary>
    Task<LobbyTutorialCanvas?> InstantiateTemplate(string? lobbyTutorialCanvasRef, CancellationToken token);
    void Release();
}

public sealed class TutorialAssetHandlerStatic : ITutorialAssetHandler
{
    public Task<LobbyTutorialCanvas?> InstantiateTemplate(string? lobbyTutorialCanvasRef, CancellationToken token)
    {
        // This is what GetTutorialCanvasRef returns for a key without a template.
        if (lobbyTutorialCanvasRef == null)
            return Task.FromResult<LobbyTutorialCanvas?>(null);
        var made = Templates.Create(lobbyTutorialCanvasRef);
        // UIContainer.Instance must exist by now. The object joins the scene before its canvas is
        // looked up.
        UIContainer.Instance!.SceneObject.Add(made);
        return Task.FromResult(made.Get<LobbyTutorialCanvas>());
    }

    /// <summary>The tutorial takes its canvas away itself when it closes.</summary>
    public void Release() { }
}

/// <summary>A tutorial that came with an event's bundle.</summary>
public sealed class TutorialAssetHandlerOTA(IAssetManager assetManager, IAsset? tutorialAssetOTA) : ITutorialAssetHandler
{
    /// <summary>
    /// What Release has to give back to the asset manager; null while nothing is held.
    /// </summary>
    private SceneObject? _instance;

    /// <summary>
    /// The address isn't used here: the asset from the constructor decides what is made.
    /// </summary>
    public async Task<LobbyTutorialCanvas?> InstantiateTemplate(string? lobbyTutorialCanvasRef, CancellationToken token)
    {
        if (tutorialAssetOTA == null)
            return null;
        var options = new LogOptions(nameof(TutorialAssetHandlerOTA), LogEnabled: true, "AssetManagement");
        // Kept in the field before the token is checked, so that Release can find it if the
        // tutorial was cancelled during loading.
        _instance = (await UIContainer.Expect(assetManager.InstantiateAsync(tutorialAssetOTA, options, UIContainer.Instance!.SceneObject))).Result;
        // The token isn't passed to the load, so a cancellation takes effect only once loading has
        // ended.
        if (!token.IsCancellationRequested)
            return _instance?.Get<LobbyTutorialCanvas>();
        Release();
        return null;
    }

    public void Release()
    {
        if (_instance != null)
            assetManager.Release(_instance);
        // Cleared so that a second Release, such as the caller's after a cancelled load, does
        // nothing.
        _instance = null;
    }
}

[RootInstaller]
public sealed class TutorialInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<TutorialInjector>().Single();
        container.Bind<TileClickInterceptorFactory>().AsInterfaces().Single();
        container.Bind<TutorialAssetMapService>().AsInterfaces().AsSelf().Single();
        // Bound as an open generic type, so one line serves the flow controllers of different type
        // arguments.
        container.Bind(typeof(TutorialFlowController<>)).Single();
        BindServices(container);
        BindControllers(container);
        container.Bind<PreLevelTutorials>().Single();
        container.Bind<TutorialChecks>().AsInterfaces().Single();
    }

    /// <summary>
    /// LevelWinStreakTutorialFlowService is also bound as IService; the other flow services here
    /// are bound only as themselves.
    /// </summary>
    private static void BindServices(Container container)
    {
        container.Bind<PreBoosterTutorialFlowService>().Single();
        container.Bind<SuperBoosterTutorialFlowService>().Single();
        container.Bind<LevelWinStreakTutorialFlowService>().As<IService>().AsSelf().Single();
        container.Bind<VanityIslandTutorialFlowService>().Single();
        container.Bind<StreakQuestTutorialFlowService>().Single();
        container.Bind<DailyPuzzleTutorialFlowService>().Single();
        container.Bind<NelvoPassTutorialFlowService>().Single();
        container.Bind<CardsTutorialFlowService>().Single();
    }

    /// <summary>
    /// Most are bound by their interfaces. The daily puzzle's is bound as itself too, and
    /// LevelWinStreakTutorialFlowController only as itself.
    /// </summary>
    private static void BindControllers(Container container)
    {
        container.Bind<LevelWinStreakTutorialFlowController>().Single();
        container.Bind<VanityIslandTutorialFlowController>().AsInterfaces().Single();
        container.Bind<StreakQuestTutorialFlowController>().AsInterfaces().Single();
        container.Bind<DailyPuzzleTutorialFlowController>().AsInterfaces().AsSelf().Single();
        container.Bind<NelvoPassTutorialFlowController>().AsInterfaces().Single();
        container.Bind<CardsTutorialFlowController>().AsInterfaces().Single();
    }
}
