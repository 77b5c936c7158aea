using Core.Event;
using Nelvora.Core.Signals;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens;

/// <summary>Lies over the board while a level runs.</summary>
public abstract class PlayScreenBase : Screen
{
    public abstract void LevelFail(LevelLostEventParams levelLostEventParams);
    public abstract void LevelRevive(FailReason failReason);
    public virtual void LevelWin() { }
    public virtual void LevelRestart() { }
}

/// <summary>The play screen is closed.</summary>
public sealed class PlayScreenDeactivatedSignal : Signal;
