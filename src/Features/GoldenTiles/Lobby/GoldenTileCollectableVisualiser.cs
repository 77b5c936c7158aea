using Data.DataBaseNS;
using Nelvora.Engine.Motion;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Rewards.Flights;

namespace Nelvora.Features.GoldenTiles.Lobby;

/// <summary>The tiles from a level: once the coins have left the lobby's hole, they fly from there to the bar.</summary>
internal sealed class GoldenTileCollectableVisualiser() : FlyingView("token")
{
    private const float Seconds = 0.4f;

    /// <returns>Motions that are appended to this one speed up together with it.</returns>
    public static Sequence SetOut(int tiles, Transform goal)
    {
        var (flying, stage) = (new GoldenTileCollectableVisualiser(), CollectibleAnimationManager.Instance!);
        stage.SceneObject.Add(flying.SceneObject);
        flying.ShowAmount($"{tiles}");
        var way = new Flight(stage.coinRectTransform.Position, default, Width: null, Seconds)
        {
            Goal = goal,
            LastScale = flying.collectibleAnimationOptions.lastScale,
            Delay = PlayerData.Instance.model.coinQueue > 0 ? flying.SecondsOfHeap : 0,
        };
        return flying.Fly(flying.InHeap(way, order: 0, isFromHole: true), flying.SceneObject.Destroy).Append(flying.Transform.ScaleTo(0, 0));
    }
}
