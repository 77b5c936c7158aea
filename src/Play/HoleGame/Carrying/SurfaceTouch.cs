using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Carrying;

/// <summary>What belts, platforms and carriers ask of whoever touches them, and how they move it.</summary>
internal static class SurfaceTouch
{
    public static void Listen(Action<HoleGameModularSurfaceTriggerPayload> enter, Action<HoleGameModularSurfaceTriggerPayload> exit)
    {
        // Whoever listens already would hear everything twice.
        Ignore(enter, exit);
        SignalBus.Get<HoleGameModularSurfaceTriggerEnterSignal>().Subscribe(enter);
        SignalBus.Get<HoleGameModularSurfaceTriggerExitSignal>().Subscribe(exit);
    }

    public static void Ignore(Action<HoleGameModularSurfaceTriggerPayload> enter, Action<HoleGameModularSurfaceTriggerPayload> exit)
    {
        SignalBus.Get<HoleGameModularSurfaceTriggerEnterSignal>().Unsubscribe(enter);
        SignalBus.Get<HoleGameModularSurfaceTriggerExitSignal>().Unsubscribe(exit);
    }

    public static bool IsOfItem(this HoleGameModularSurfaceTriggerPayload touch) => touch.Collider.Layer == BoardLayers.HoleGameProp;

    public static bool IsOfHole(this HoleGameModularSurfaceTriggerPayload touch) =>
        (touch.Collider.Owner?.Tag as SceneObject)?.GetInParents<IHoleGamePlayerView>() != null;

    /// <summary>One that moves freely pushes what is in its way.</summary>
    public static void Shift(this Body body, Vector3 step)
    {
        if (body.Kind == BodyKind.Dynamic)
            body.MoveBy(step);
        else
            body.Position += step;
    }
}
