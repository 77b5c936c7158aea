using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Every wish that pays: the latest ones first, below the grand prize, which is always in sight. What has been earned can be taken here.</summary>
internal sealed class MergeChainRewardMapView : Component
{
    /// <summary>Where in the list ends what is to be seen: below it looks out that there is more.</summary>
    private const float Seen = 0.885f;

    private const float Width = 900, RowHeight = 200, PrizeSize = 220, SecondsToSee = 0.6f;

    private readonly Action _closed;

    /// <param name="tooltip">What statistics learn when a player looks into a prize.</param>
    public MergeChainRewardMapView(MergeGarden garden, Action<OrderData> claim, Func<OrderData, TooltipAnalyticData> tooltip, Action closed)
    {
        _closed = closed;
        var grandPrize = garden.OrdersController.GrandPrizeOrder;
        var orders = garden.OrdersController.OrdersWithRewards.Where(order => order != grandPrize).Reverse().ToList();
        var most = garden.OrdersController.OrdersWithRewards.Select(order => PrizeOf(garden, order)).Max(static prize => prize?.Rewards.Count) ?? 0;
        var flight = new CollectablesView { collectableTemplate = static () => CollectablesView.Rising(PrizeSize, SecondsToSee) };
        var list = List<OrderData>(Width, 1434, RowHeight + 16, () => new RewardMapPrizeView(garden, claim, tooltip, flight, most));
        var first = new RewardMapPrizeView(garden, claim, tooltip, flight, most);
        Group(0, 0, Shade(), Popup("Prizes", 1820, Leave, first.Top(110), list.Top(336)), Group(0, 0).With(flight).At(0, 0)).Fill().With(this);
        if (grandPrize != null)
            first.SetData(grandPrize);
        if (orders.Count == 0)
            return;
        list.SetItems(orders);
        // What has waited longest lies lowest.
        var latest = orders.FindLastIndex(garden.OrdersController.CanClaim);
        if (latest < 0)
            latest = orders.FindIndex(garden.OrdersController.IsCompleted);
        list.ScrollTo(latest < 0 ? orders.Count - 1 : latest, viewFraction: Seen, rowPivot: 1);
    }

    [Sample("mergePrizes")]
    public static SceneObject HalfWay()
    {
        var garden = SampleGarden.Grown(150);
        // As players do: only the two latest prizes still wait.
        foreach (var order in garden.OrdersController.OrdersWithRewards.Where(garden.OrdersController.CanClaim).SkipLast(2).ToList())
            garden.OrdersController.TryClaimOrder(order);
        return Screen(new MergeChainRewardMapView(garden, order => garden.OrdersController.TryClaimOrder(order), static _ => default, static () => { }));
    }

    private static GenericRewardsData? PrizeOf(MergeGarden garden, OrderData order) => garden.OrdersController.GetClaimedRewards(order) ?? order.Rewards;

    private void Leave()
    {
        _closed();
        SceneObject.Destroy();
    }

    private sealed class RewardMapPrizeView : Component, IRow<OrderData>
    {
        private readonly MergeGarden _garden;
        private readonly Action<OrderData> _claim;
        private readonly Func<OrderData, TooltipAnalyticData> _tooltip;
        private readonly CollectablesView _flight;
        private readonly SceneObject _card;
        private readonly int _most;

        /// <param name="most">So many things are in the fullest prize of the list: all have pictures of the size for which it has room, and their amounts in the same place.</param>
        public RewardMapPrizeView(MergeGarden garden, Action<OrderData> claim, Func<OrderData, TooltipAnalyticData> tooltip, CollectablesView flight, int most)
        {
            (_garden, _claim, _tooltip, _flight, _most) = (garden, claim, tooltip, flight, most);
            Group(Width, RowHeight, _card = Group(Width, RowHeight)).With(this);
        }

        public void SetData(OrderData item)
        {
            while (_card.ChildCount > 0)
                _card.Child(0).DestroyNow();
            // More than two have no room for their amounts beside them.
            var rewards = new RewardsHolderView { PictureSize = _most switch { < 2 => 128, 2 => 88, _ => 106 }, HasAmountsBeside = _most < 3 };
            var isGrandPrize = item == _garden.OrdersController.GrandPrizeOrder;
            _card.Add(Card(isGrandPrize ? Gold : Sky, Width, RowHeight, Icon(_garden.PictureOf(item.Item), 146).Left(22), rewards.Left(186), StateOf(item)));
            rewards.SetRewards(PrizeOf(_garden, item), _tooltip(item));
        }

        private SceneObject StateOf(OrderData order)
        {
            if (_garden.OrdersController.CanClaim(order))
                return Button("Claim", () => ClaimRewardButton(order), width: 210, height: 110).Right(20);
            return Icon(_garden.OrdersController.IsClaimed(order) ? "check" : "lock", 96).Right(56);
        }

        private void ClaimRewardButton(OrderData order)
        {
            _claim(order);
            _flight.PlayCollectAnimation(Transform.Position, order.Rewards!).Forget();
            SoundManager.Instance?.PlaySoundFx(SoundFxType.GiftSound, 0, isLooping: false);
            SetData(order);
        }
    }
}
