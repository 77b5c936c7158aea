using System.Numerics;
using Controllers;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Rewards.Flights;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Collectibles;

public sealed partial class CollectibleAnimationManager
{
    private const int PoolSize = 10;

    /// <summary>Where prizes appear: around the hole of the lobby's island.</summary>
    public readonly RectTransform coinRectTransform, heartRectTransform, boosterRectTransform, tileRectTransform, lifeRectTransform;

    private readonly SceneObject _gold, _amounts;

    public CollectibleAnimationManager()
    {
        Screen(
            Spot(-90, 120, 120, out coinRectTransform),
            Spot(-280, 150, 170, out heartRectTransform),
            Spot(80, 150, 170, out boosterRectTransform),
            Spot(-90, -60, 150, out tileRectTransform),
            Spot(-280, -60, 150, out lifeRectTransform),
            _gold = Group(0, 0), _amounts = Group(0, 0))
            .With(this);
        (_gold.Name, _amounts.Name) = ("GoldPool", "AmountPool");
        var canvas = SceneObject.Get<Canvas>()!;
        (canvas.Layer, canvas.ReceivesInput) = (SortingLayers.Rewards, false);
    }

    /// <summary>Width and height in the world.</summary>
    public static Vector2 GetWorldCorners(RectTransform rect) => FlyingView.SizeOf(rect);

    private PoolController GoldPool => field ??= new PoolController(_gold.Add(new CoinCollectibleController().SceneObject).Child(0), PoolSize, _gold);
    private PoolController AmountPool => field ??= new PoolController(_amounts.Add(new AmountAnimation().SceneObject).Child(0), PoolSize, _amounts);

    private static SceneObject Spot(float x, float y, float size, out RectTransform rect)
    {
        var spot = Group(size, size).At(x, y);
        rect = Placing.RectOf(spot);
        return spot;
    }
}
