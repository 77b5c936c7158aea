using System.Numerics;
using Core.ObjectPool;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Modules.HoleGame.Runtime.View;

internal static class GoalFlights
{
    private const string Pool = "HoleGamePool";

    /// <summary>A picture from the pool sets out from the container. Done when it has arrived.</summary>
    public static async Task FlyGoalItem(this IObjectPool pool, SceneObject container, Sprite? picture, SceneObject target)
    {
        if (pool.Get<SceneObject>(Pool, "FlyingItem") is not { } item)
            return;
        container.Add(item);
        await item.Get<IGoalFlyingItemView>()!.FlyToTarget(picture, target);
        pool.Return(Pool, item);
    }
}

/// <summary>Stays at the hole's far rim, on the canvas: what was swallowed comes out there, and the hole can still be seen.</summary>
internal sealed class OverHole : Component, IAfterFrame
{
    public IHoleGamePlayerView? Hole { get; internal set; }

    /// <summary>While somebody reads its new size, or which one it needs, no other number stands beside it.</summary>
    public bool TellsSize { get; internal set; }

    /// <summary>How wide the hole is seen, in canvas units, and where its middle is from here.</summary>
    public float Width { get; private set; }
    public Vector3 Middle { get; private set; }

    public void AfterFrame()
    {
        if (Hole == null)
            return;
        var (place, radius) = (Hole.PlayerPosition, Hole.HoleRadius);
        var depth = Transform.Position.Z;
        Transform.Position = OnCanvas(place + new Vector3(0, 0, radius), depth);
        var (left, right) = (Transform.ToLocal(OnCanvas(place - new Vector3(radius, 0, 0), depth)), Transform.ToLocal(OnCanvas(place + new Vector3(radius, 0, 0), depth)));
        (Width, Middle) = (right.X - left.X, (left + right) / 2);
    }

    /// <summary>Where on the canvas a place of the board is seen.</summary>
    internal static Vector3 OnCanvas(Vector3 place, float depth) =>
        GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(GameHost.Current.Part<BoardRenderer>().Camera.ToScreen(place)) with { Z = depth };
}
