namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>Reports a touch as soon as the finger comes down, so a player who starts dragging needn't lift the finger first.</summary>
public sealed class AnyTouch(Action touched) : Component, IPressTarget
{
    public void OnPointerDown(PointerEvent pointer) => touched();
    public void OnPointerUp(PointerEvent pointer) { }
}
