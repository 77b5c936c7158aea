/*
 * Passes the level's clock on to the inherited duration display, from Initialize until the object
 * is destroyed.
 */
using Core.Event;
using Nelvora.Game.Lobby;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Counts down with the level.</summary>
public sealed class PlayScreenTimerUI : SecondsToDurationTimerUI
{
    public override void Initialize()
    {
        base.Initialize();
        // Initialize can run once per level; removing first keeps a single subscription.
        EventManager.TimerChanged -= Show;
        EventManager.TimerChanged += Show;
    }

    protected override void OnDestroy() => EventManager.TimerChanged -= Show;

    /// <summary>
    /// The cast drops the fraction, so 9.9 shows as 9.
    /// </summary>
    private void Show(double seconds) => UpdateRemainingSeconds((int)seconds);
}
