using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>
/// Lists all wishes with rewards: the latest first, below the grand prize, which is always visible. Earned rewards can be claimed here.
/// </summary>
internal sealed class MergeChainRewardMapView : Component
{
    private const float Width = 900, RowHeight = 180, Pitch = RowHeight + 16, SceneHeight = 640;

    /// <summary>The number of rows that are fully visible below the picture. A part of the next row shows that the list goes on.</summary>
    private const float WholeRows = UnderHeader + 5 * Pitch, ListHeight = WholeRows + 140;

    private readonly MergeGarden _garden;
    private readonly Action<OrderData, SceneObject> _claim;
    private readonly Func<OrderData, TooltipAnalyticData> _tooltip;
    private readonly Action _closed;

    /// <param name="garden">The garden whose wishes are listed.</param>
    /// <param name="claim">Takes a prize, and shows it from its place in the list.</param>
    /// <param name="tooltip">The data for reports of players who look at a prize.</param>
    /// <param name="closed">Called when the player leaves the list.</param>
    public MergeChainRewardMapView(
        MergeGarden garden, Action<OrderData, SceneObject> claim, Func<OrderData, TooltipAnalyticData> tooltip, Action closed)
    {
        _garden = garden;
        _claim = claim;
        _tooltip = tooltip;
        _closed = closed;
        var grandPrize = garden.OrdersController.GrandPrizeOrder;
        var orders = garden.OrdersController.OrdersWithRewards.Where(order => order != grandPrize).Reverse().ToList();
        var most = orders.Max(order => PrizeOf(order)?.Rewards.Count) ?? 0;
        var list = List<OrderData>(Width, ListHeight, Pitch, () => new RewardMapPrizeView(this, most), UnderHeader);
        var scene = Group(PopupWidth, SceneHeight);
        Group(
            0, 0, Shade(),
            Popup("Prizes", SceneHeight - UnderHeader + ListHeight + 72, Leave, list.Top(SceneHeight - UnderHeader + 24), scene.Top(0)))
            .Fill()
            .With(this);
        scene.Add(new TutorialObject(MiniGameConst.MergeChainGameFtueStep5));
        if (grandPrize != null)
            ShowGrandPrize(scene, grandPrize);
        if (orders.Count == 0)
            return;
        list.SetItems(orders);
        var latest = orders.FindIndex(garden.OrdersController.IsCompleted);
        list.ScrollTo(latest < 0 ? orders.Count - 1 : latest, viewFraction: WholeRows / ListHeight, rowPivot: 1);
    }

    [Sample("mergePrizes")]
    public static SceneObject HalfWay()
    {
        var garden = SampleGarden.Grown(150);
        // Like most players, leaves only the two latest prizes unclaimed.
        foreach (var order in garden.OrdersController.OrdersWithRewards.Where(garden.OrdersController.CanClaim).SkipLast(2).ToList())
            garden.OrdersController.TryClaimOrder(order);
        return Screen(new MergeChainRewardMapView(
            garden, (order, _) => garden.OrdersController.TryClaimOrder(order), static _ => default, static () => { }));
    }

    private GenericRewardsData? PrizeOf(OrderData order) => _garden.OrdersController.GetClaimedRewards(order) ?? order.Rewards;

    private void Leave()
    {
        _closed();
        SceneObject.Destroy();
    }

    /// <summary>The grand prize stands at the end of the garden, with its rewards in front of it.</summary>
    private void ShowGrandPrize(SceneObject scene, OrderData order)
    {
        const float side = 395;
        while (scene.ChildCount > 0)
            scene.Child(0).DestroyNow();
        var rewards = new StandingRewards(660, 150, Stand.Stump);
        var bear = _garden.OrdersController.CanClaim(order)
            ? Button("Claim", () => Take(order, scene, () => ShowGrandPrize(scene, order)), width: 210, height: 110).Bottom(110, side)
            : Waving("bear", 270, side);
        scene.Add(Meadow(SceneHeight, Icon(_garden.PictureOf(order.Item), 430).Bottom(170), Waving("bunny", 250, -side), bear)
            .Add(rewards.SceneObject.Bottom(20)));
        rewards.SetRewards(order.Rewards, _tooltip(order));
    }

    private void Take(OrderData order, SceneObject from, Action show)
    {
        _claim(order, from);
        show();
    }

    private sealed class RewardMapPrizeView : Component, IRow<OrderData>
    {
        private const float ButtonWidth = 210;

        private readonly MergeChainRewardMapView _map;
        private readonly SceneObject _card;
        private readonly int _most;

        /// <param name="map">The map to which it belongs.</param>
        /// <param name="most">The largest number of rewards in one prize of the list. All pictures get the size for which that prize has room, so
        /// that they and their amounts line up.</param>
        public RewardMapPrizeView(MergeChainRewardMapView map, int most)
        {
            _map = map;
            _most = most;
            Group(Width, RowHeight, _card = Group(Width, RowHeight)).With(this);
        }

        public void SetData(OrderData item)
        {
            while (_card.ChildCount > 0)
                _card.Child(0).DestroyNow();
            var orders = _map._garden.OrdersController;
            // With more than two rewards, there is no room for the amounts beside the pictures.
            var rewards = new RewardsHolderView { PictureSize = _most < 2 ? 112 : 96, HasAmountsBeside = _most < 3 };
            var look = orders.CanClaim(item) ? Gold : orders.IsClaimed(item) ? Mint : Sky;
            _card.Add(Card(look, Width, RowHeight, Icon(_map._garden.PictureOf(item.Item), 144).Left(24), rewards.Left(204), StateOf(item)));
            rewards.SetRewards(_map.PrizeOf(item), _map._tooltip(item));
            rewards.SceneObject.Add(new FittingWidth(Width - 204 - ButtonWidth - 20 - 30));
        }

        private SceneObject StateOf(OrderData order)
        {
            if (_map._garden.OrdersController.CanClaim(order))
                return Button("Claim", () => _map.Take(order, SceneObject, () => SetData(order)), width: ButtonWidth, height: 110).Right(20);
            return Icon(_map._garden.OrdersController.IsClaimed(order) ? "check" : "lock", 96).Right(56);
        }
    }
}
