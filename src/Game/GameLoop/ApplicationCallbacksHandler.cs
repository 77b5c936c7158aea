/*
 * Passes the host's pause and focus changes on as signals. Initialize brings the singleton up by
 * reading Instance; OnWake subscribes the two handlers and OnDestroy removes them again. Focus
 * changes go out unconditionally, while pause changes need a root context, and a resume in the
 * lobby adds a second signal.
 */
using Core.Signal;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop;

/// <summary>Tells everybody when the player leaves the game and comes back.</summary>
public sealed class ApplicationCallbacksHandler : Ostrel.Patterns.Singleton.SceneSingleton<ApplicationCallbacksHandler>
{
    /// <summary>Must be called early, so that no callback is missed.</summary>
    public static void Initialize() => _ = Instance;

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        GameHost.Current.PauseChanged += OnPause;
        GameHost.Current.FocusChanged += OnFocus;
    }

    protected override void OnDestroy()
    {
        GameHost.Current.PauseChanged -= OnPause;
        GameHost.Current.FocusChanged -= OnFocus;
    }

    private static void OnFocus(bool hasFocus) => SignalBus.Get<OnApplicationFocusSignal>().Invoke(hasFocus);

    private static void OnPause(bool isPaused)
    {
        if (NelvoApplication.RootContext == null)
            return;
        SignalBus.Get<OnApplicationPauseSignal>().Invoke(isPaused);
        // Follows the pause signal, so its listeners have already run. A missing UIContainer
        // suppresses this signal, but a missing screenManager doesn't: null != false is true.
        if (!isPaused && GameStateManager.Instance?.gameState == GameState.LOBBY
            && UIContainer.Instance is { } screens && screens.screenManager?.IsLobbySwipeScreenActive() != false)
            SignalBus.Get<ReturnFromBackgroundSignal>().Invoke();
    }
}
