/*
 * Raises an event when a popup opens or closes while LevelManager is in the InLevel state; null,
 * other screens and a missing manager are ignored.
 */
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Nelvora.Game.GameLoop;

/// <summary>Tells when a popup covers a running level.</summary>
public sealed class ScreenOpenedEventHandler
{
    public event Action? PopUpOpenedInLevelEvent;

    public void OnScreenOpen(Screen? screen)
    {
        if (screen is PopUp && LevelManager.Instance?.levelState == LevelState.InLevel)
            PopUpOpenedInLevelEvent?.Invoke();
    }
}

/// <summary>Tells when it no longer does.</summary>
public sealed class ScreenClosedEventHandler
{
    public event Action? PopUpClosedInLevelEvent;

    /// <summary>
    /// The state is read at the closing, so a popup that outlasts its level raises no event here.
    /// </summary>
    public void OnScreenClose(Screen? screen)
    {
        if (screen is PopUp && LevelManager.Instance?.levelState == LevelState.InLevel)
            PopUpClosedInLevelEvent?.Invoke();
    }
}
