using Nelvora.Game.LevelScreens.Play;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>Tells that the player has touched the level's screen.</summary>
public sealed class PlayScreenTapComponent : Component
{
    public void OnTapDown() => SignalBus.Get<PlayScreen.PlayscreenPressed>().Invoke();
}
