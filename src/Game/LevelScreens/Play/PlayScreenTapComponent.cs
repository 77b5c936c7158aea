/*
 * Turns a tap on the play screen into the PlayscreenPressed signal.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.LevelScreens.Play;

public sealed class PlayScreenTapComponent : Component
{
    public void OnTapDown() => SignalBus.Get<PlayScreen.PlayscreenPressed>().Invoke();
}
