using Controllers;
using Modules.UI.DynamicPopupModule.Container;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Collectibles;

public sealed partial class CollectibleAnimationManager
{
    private const int PoolSize = 10;

    /// <summary>
    /// The places where rewards appear: coins above the hole of the lobby's island, all others below it, since both may come at once.
    /// </summary>
    public readonly RectTransform coinRectTransform, heartRectTransform, boosterRectTransform, tileRectTransform, lifeRectTransform;

    private readonly SceneObject _gold, _amounts;

    public CollectibleAnimationManager()
    {
        Screen(
            Spot(-140, 130, 120, out coinRectTransform),
            Spot(-140, -150, 210, out heartRectTransform),
            Spot(-140, -150, 210, out boosterRectTransform),
            Spot(-140, -150, 190, out tileRectTransform),
            Spot(-140, -150, 190, out lifeRectTransform),
            _gold = Group(0, 0), _amounts = Group(0, 0))
            .With(this);
        _gold.Name = "GoldPool";
        _amounts.Name = "AmountPool";
        SceneObject.Get<Canvas>()!.ReceivesInput = false;
        ChooseHeight();
    }

    /// <summary>Width and height in the world.</summary>
    public static Vector2 GetWorldCorners(RectTransform rect) => FlyingView.SizeOf(rect);

    private PoolController goldPoolController =>
        field ??= new PoolController(_gold.Add(new CoinCollectibleController().SceneObject).Child(0), PoolSize, _gold);
    private PoolController amountPoolController =>
        field ??= new PoolController(_amounts.Add(new AmountAnimation().SceneObject).Child(0), PoolSize, _amounts);

    /// <summary>Chooses the layer. In the lobby, popups cover things that fly, and elsewhere these fly above everything.</summary>
    internal void ChooseHeight()
    {
        var (canvas, counters) = (SceneObject.Get<Canvas>()!, Panel?.SceneObject.Get<Canvas>());
        var isLobbyInFront = counters != null
            && UIContainer.Instance is { screenManager: { } screens } all
            && screens.Peek()?.GetName() == ScreenManager.LobbyScreen
            && all.SceneObject.GetInChildren<PopupsContainer>()?.SceneObject.ChildCount is null or 0;
        (canvas.Layer, canvas.Order) = isLobbyInFront ? (counters!.Layer, counters.Order) : (SortingLayers.Rewards, 0);
    }

    private static SceneObject Spot(float x, float y, float size, out RectTransform rect)
    {
        var spot = Group(size, size).At(x, y);
        rect = Placing.RectOf(spot);
        return spot;
    }
}
