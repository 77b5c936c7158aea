using Core.Event;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens;

/// <summary>The loss after which the player may play on.</summary>
public sealed class PlayOnScreenArguments(LevelLostEventParams levelLostEventParams) : ScreenArguments
{
    public LevelLostEventParams LevelLostEventParams => levelLostEventParams;
}
