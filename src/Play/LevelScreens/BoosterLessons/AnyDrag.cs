using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>Reports a finger that wants to steer the hole, but is blocked by something in front of the board.</summary>
public sealed class AnyDrag(Action begun) : Component, IDragTarget
{
    public void OnBeginDrag(PointerEvent pointer) => begun();
    public void OnDrag(PointerEvent pointer) { }
    public void OnEndDrag(PointerEvent pointer) { }
}
