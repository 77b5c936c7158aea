/*
 * Turns a tap on its object into the PlayscreenPressed signal, which carries no data.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Nelvora.Game.LevelScreens.Play;

namespace Nelvora.Game.Screens.Widgets;

public sealed class PlayScreenTapComponent : Component
{
    public void OnTapDown() => SignalBus.Get<PlayScreen.PlayscreenPressed>().Invoke();
}
