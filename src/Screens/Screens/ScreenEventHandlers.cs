using UI.PopUpNs;

namespace Nelvora.Game.Screens;

/// <summary>Tells when a popup covers a running level.</summary>
public sealed class ScreenOpenedEventHandler(IGameMoment game)
{
    public event Action? PopUpOpenedInLevelEvent;

    public void OnScreenOpen(Screen? screen)
    {
        if (screen is PopUp && game.IsInLevel)
            PopUpOpenedInLevelEvent?.Invoke();
    }
}

/// <summary>Tells when it no longer does.</summary>
public sealed class ScreenClosedEventHandler(IGameMoment game)
{
    public event Action? PopUpClosedInLevelEvent;

    public void OnScreenClose(Screen? screen)
    {
        if (screen is PopUp && game.IsInLevel)
            PopUpClosedInLevelEvent?.Invoke();
    }
}
