using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby.Widgets;

/// <summary>Lets an animation go on where it was when its part comes back.</summary>
public sealed class KeepAnimatorStateOnDisable(Animator? animator, bool keepAnimatorStateOnDisable) : Component
{
    protected override void OnStart() => animator?.KeepsState = keepAnimatorStateOnDisable;
}
