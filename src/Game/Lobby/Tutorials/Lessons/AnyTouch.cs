using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>Hears of a finger as soon as it comes down: whoever drags already needn't lift it first.</summary>
public sealed class AnyTouch(Action touched) : Component, IPressTarget
{
    public void OnPointerDown(PointerEvent pointer) => touched();
    public void OnPointerUp(PointerEvent pointer) { }
}
