/*
 * Two scene components for start-up. One survives scene loads and, on a restart signal, clears the
 * factory locator and destroys its own object. The other readies the notification container and
 * passes the host's pauses on to the frame rate tracker.
 */
using Core.Signal;
using Nelvora.Core.StartUp;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.Reminders;

namespace Core.Bootstrap;

/// <summary>Sees to it that no factory outlives a restart of the game.</summary>
public class FactoryBootstrapper : GameView
{
    public virtual void FpsTrackerBind()
    {
    }

    public virtual void Dispose()
    {
        FactoryLocator.Clear();
        SceneObject.Destroy();
    }

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        Listen<GameRestartSignal>(Dispose);
    }
}

/// <summary>Holds what must be there before the first service starts.</summary>
public sealed class ServiceLocatorBootstrapper : Component
{
    public NotificationContainer NotificationContainer { get; set; } = new();

    protected override void OnWake()
    {
        NotificationContainer.Initialize();
        GameHost.Current.PauseChanged += OnApplicationPause;
    }

    /// <summary>
    /// The handler is static, so a subscription left behind would go on reporting pauses after this
    /// component is gone.
    /// </summary>
    protected override void OnDestroy() => GameHost.Current.PauseChanged -= OnApplicationPause;

    private static void OnApplicationPause(bool pauseStatus)
    {
        // Before the root context exists, or without a bound tracker, the pause is dropped.
        if (NelvoApplication.RootContext is { } root)
            root.Container.TryResolve<IFpsTrackerService>()?.OnApplicationPause(pauseStatus);
    }
}
