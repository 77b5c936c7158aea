using Core.ObjectPool;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Look;

namespace Modules.HoleGame.Runtime.View;

internal static class GoalFlights
{
    private const string Pool = "HoleGamePool";

    /// <summary>Lets a picture from the pool fly from the container to the target. Completes when it has arrived.</summary>
    public static async Task FlyGoalItem(this IObjectPool pool, SceneObject container, Sprite? picture, SceneObject target)
    {
        if (pool.Get<SceneObject>(Pool, "FlyingItem") is not { } item)
            return;
        container.Add(item);
        // Behind the words that stand there.
        item.SiblingIndex = 0;
        item.Transform.LocalPosition = container.Get<OverHole>()?.WayOut(target.Transform.Position) ?? Vector3.Zero;
        await item.Get<IGoalFlyingItemView>()!.FlyToTarget(picture, target);
        pool.Return(Pool, item);
    }
}

/// <summary>Stays at the hole's far rim, on the canvas. Pictures of swallowed things appear there, without covering the hole.</summary>
internal sealed class OverHole : Component, IAfterFrame
{
    /// <summary>The height of what hangs from the header.</summary>
    private const float Counters = 72;

    public IHoleGamePlayerView? Hole { get; internal set; }

    /// <summary>True while the player reads there which size the hole needs.</summary>
    public bool ShowsSize { get; internal set; }

    /// <summary>How wide the hole is seen, in canvas units.</summary>
    public float Width { get; private set; }

    /// <summary>
    /// Returns the place where a picture sets out: anywhere along the far rim, since many would otherwise fly in single file. If words there tell a
    /// size, it is beside them, on the side of the target.
    /// </summary>
    public Vector3 WayOut(Vector3 target)
    {
        var aside = ShowsSize ? MathF.CopySign(1, Transform.ToLocal(target).X) : Random.Shared.NextSingle() * 1.4f - 0.7f;
        return new Vector3(aside, 0.8f * (MathF.Sqrt(1 - aside * aside) - 1), 0) * (Width / 2);
    }

    public void AfterFrame()
    {
        if (Hole == null)
            return;
        var (place, radius) = (Hole.PlayerPosition, Hole.HoleRadius);
        var depth = Transform.Position.Z;
        Transform.Position = OnCanvas.PlaceOf(place + new Vector3(0, 0, radius), depth);
        Width = Transform.ToLocal(OnCanvas.PlaceOf(place + new Vector3(radius, 0, 0), depth)).X - Transform.ToLocal(
            OnCanvas.PlaceOf(place - new Vector3(radius, 0, 0), depth)).X;
    }

    /// <summary>The highest place at this distance below all counters, in the canvas's world.</summary>
    internal static float HighestBelowGoals(float distance) => OnCanvas.HeightBelowHeader(Counters + distance);
}
