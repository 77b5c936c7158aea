using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>Hears of a finger that wants to lead the hole, which what lies over the board keeps from it.</summary>
public sealed class AnyDrag(Action begun) : Component, IDragTarget
{
    public void OnBeginDrag(PointerEvent pointer) => begun();
    public void OnDrag(PointerEvent pointer) { }
    public void OnEndDrag(PointerEvent pointer) { }
}
