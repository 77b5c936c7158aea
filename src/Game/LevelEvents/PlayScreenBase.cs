using Core.Event;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens;

/// <summary>Lies over the board while a level runs.</summary>
public abstract class PlayScreenBase : Screen
{
    /// <summary>In canvas units. The boosters move by shares of it.</summary>
    protected float height => ((RectTransform)Transform).Size.Y;

    /// <summary>Called before the screen opens over the level.</summary>
    public virtual void LevelInitialize() { }
    public abstract void LevelFail(LevelLostEventParams levelLostEventParams);
    public abstract void LevelRevive(FailReason failReason);
    public virtual void LevelWin() { }
    public virtual void LevelRestart() { }
}

/// <summary>The play screen is closed.</summary>
public sealed class PlayScreenDeactivatedSignal : Signal;
