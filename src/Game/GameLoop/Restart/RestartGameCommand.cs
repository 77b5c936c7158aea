/*
 * Takes the running game apart in a fixed order and then lets the host start it again. Execute
 * lets one restart through and starts Run, which reports, stops motions, destroys the managers,
 * sends GameRestartSignal, ends the level service, closes the screens and waits for Shutdown. Most
 * steps go through Try, so that an error in one is logged and the next still runs. The host
 * restarts only after the data models have been written.
 */
using Core.Data.Runtime;
using Core.Signal;
using Levels;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Motion;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;

namespace Nelvora.Game.GameLoop.Restart;

/// <summary>Restarts the game inside the running program. Whatever fails on the way, the first scene is loaded again.</summary>
public sealed class RestartGameCommand(string reason)
{
    /// <summary>
    /// This class sets it and never clears it.
    /// </summary>
    private static readonly PerRun<bool> IsRunning = new(static () => false);

    /// <summary>The names of classes, since most of these are in folders that use this one. Each comes after those that it needs.</summary>
    private static readonly string[] Managers =
    [
        "SoundManager", "MusicManager", "SceneLoader", "LiveEventManager", "LifeSystemManager", "BlueHeartsSystemManager",
        "LobbyNotificationManager", "TextBubbleDisplayerManager", "BubbleChestDisplayerManager", "CameraController", "InputManager", "AdsManager",
        "CollectibleAnimationManager", "InAppManager", "AppleLoginController", "FacebookLoginController",
        "TutorialManager", "ParticlesManager", "EconomyManager", "EnvironmentManager", "GameManager", "GameStateManager",
    ];

    /// <summary>Returns at once. Does nothing before the game has started, or while it restarts.</summary>
    public void Execute()
    {
        if (NelvoApplication.RootContext == null || IsRunning.Value)
            return;
        // Must be set before Run, which works on the caller's stack until its first wait: a
        // listener of GameRestartSignal that calls Execute again is turned away.
        IsRunning.Value = true;
        Run().Forget();
    }

    private async Task Run()
    {
        var host = GameHost.Current;
        // Comes first, while the services that send the report can still be found.
        Try(Report);
        Try(host.Part<Motions>().EndRun);
        foreach (var manager in Managers)
            Try(() => SafeDestroyComponent(host.World, manager));
        Try(SignalBus.Get<GameRestartSignal>().Invoke);
        Try(static () => ServiceLocator.Get<ILevelService>()?.Deinitialize());
        Try(CloseScreens);
        await Shutdown();
        host.Restart();
    }

    private void Report()
    {
        ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendSoftReload(reason);
        ServiceLocator.Get<IMetricsReporter>()?.Send("soft_reload", new MetricDimension("type", reason));
    }

    private static void SafeDestroyComponent(SceneWorld world, string manager)
    {
        // Compares the exact class name, so a derived class is not found. The whole scene object
        // goes, with everything else on it, even if it is inactive.
        foreach (var component in world.FindAll<Component>(includeInactive: true).Where(component => component.GetType().Name == manager))
            component.SceneObject.DestroyNow();
    }

    private static void CloseScreens()
    {
        if (UIContainer.Instance is not { } screens)
            return;
        screens.screenManager?.CloseAllScreensNow();
        screens.SceneObject.DestroyNow();
    }

    private static async Task Shutdown()
    {
        // Stays empty if the models can't be resolved, and then there is nothing to wait for
        // below.
        IWritableDataModel[] models = [];
        try
        {
            // Taken before the shutdown, because they are still needed after it.
            models = NelvoApplication.RootContainer.ResolveAll<IWritableDataModel>();
            await NelvoApplication.Shutdown();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            // Application.Shutdown may have stopped halfway, so the context is disposed and
            // cleared here.
            Try(() => NelvoApplication.RootContext?.Dispose());
            NelvoApplication.RootContext = null;
        }
        // The next run reads their files.
        await Task.WhenAll(models.Select(static model => model.Written()));
    }

    /// <summary>
    /// Catches only what the step throws before it returns; a task started inside it is not
    /// watched.
    /// </summary>
    private static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
