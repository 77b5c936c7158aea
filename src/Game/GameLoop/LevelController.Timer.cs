/*
 * Gives a level its own timer and ties it to the popup events of the screen manager.
 * InitializeTimer creates, starts up and subscribes it, and DestroyTimer undoes that. The two must
 * alternate, since a second InitializeTimer would overwrite the field and leave the earlier timer
 * subscribed.
 */
using Nelvora.Core;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Timer = Nelvora.Game.GameLoop.Daily.Timer;

namespace Nelvora.Game.GameLoop;

/// <summary>The clock that reports of a daily level go by; the player sees the board's. It stands while a popup lies over the level, or anything else holds it.</summary>
public sealed partial class LevelController
{
    private Timer? _timer;

    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    private void InitializeTimer(LevelEntranceDetails details)
    {
        // On this way out no timer is made; while _timer is null, stopping, resuming and
        // destroying do nothing.
        if (_container is not { } container || (details.gameState == GameState.DAILYQUEST && container.TryResolve<IDailyPuzzleController>()?.IsVorlandaAlgo == true))
            return;
        _timer = container.Create<Timer>();
        SceneObject.With(_timer);
        _timer.Initialize(details.levelProperty!.duration);
        _timer.LevelInitialize(details);
        if (Screens is not { } screens)
            return;
        screens.screenOpenedEventHandler.PopUpOpenedInLevelEvent += _timer.StopTimer;
        screens.screenClosedEventHandler.PopUpClosedInLevelEvent += _timer.ResumeTimer;
    }

    private void StopTimer() => _timer?.StopTimer();
    private void ResumeTimer() => _timer?.ResumeTimer();

    private void DestroyTimer()
    {
        if (_timer == null)
            return;
        // The handlers are bound to this very timer, so they must be removed before the field is
        // cleared, or popups would go on calling a destroyed timer.
        if (Screens is { } screens)
        {
            screens.screenOpenedEventHandler.PopUpOpenedInLevelEvent -= _timer.StopTimer;
            screens.screenClosedEventHandler.PopUpClosedInLevelEvent -= _timer.ResumeTimer;
        }
        _timer.DestroyNow();
        _timer = null;
    }
}
