/*
 * Spins a transform with an endless tween that is tied to this component's object. Play may be
 * called again at any time, since it replaces the running tween.
 */
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Screens.Moving;

/// <summary>Turns while something is awaited.</summary>
public sealed class LoadingCircle(Transform transform) : Component
{
    private const float SecondsOfOneTurn = 3;

    private Tween<float>? tween;

    public bool PlaysAtOnce { get; init; }

    public void Activate()
    {
        SceneObject.Active = true;
        Play();
    }

    public void Play()
    {
        // Two tweens would otherwise both write the angle.
        tween?.Kill();
        // Turning on from the present angle avoids a jump: from 90 it runs to 450, which looks
        // like 90 again.
        var start = transform.LocalAngles.Z;
        tween = Move.Value(0, 360, SecondsOfOneTurn, turn => transform.LocalAngles = transform.LocalAngles with { Z = start + turn })
            .Ease(Ease.Linear).Loop().For(SceneObject);
    }

    public void Deactivate()
    {
        SceneObject.Active = false;
        tween?.Kill();
    }

    protected override void OnStart()
    {
        if (PlaysAtOnce)
            Play();
    }

    protected override void OnDestroy() => tween?.Kill();
}
