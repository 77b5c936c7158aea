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

/// <summary>Stays over the hole, on the canvas: what was swallowed comes out there.</summary>
internal sealed class OverHole : Component, IAfterFrame
{
    public IHoleGamePlayerView? Hole { get; internal set; }

    public void AfterFrame()
    {
        if (Hole == null)
            return;
        var screen = GameHost.Current.Part<BoardRenderer>().Camera.ToScreen(Hole.PlayerPosition);
        Transform.Position = GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(screen) with { Z = Transform.Position.Z };
    }
}
