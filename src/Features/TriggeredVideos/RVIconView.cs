using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.TriggeredVideos;

public sealed record RvIconData(string Id, int Priority, GenericRewardsData GenericRewardsData) : IIconData;

/// <summary>Shows what a video brings.</summary>
public sealed class RVIconView : LobbyIcon
{
    public const string Address = "rv_lobby_badge";

    private readonly RewardsHolderView _rewards;
    private ILogger? _logger;

    [Template(Address)]
    public RVIconView()
        : this(new RewardsHolderView { _hideInfoIcon = true, EnableTooltipButton = false }) { }

    private RVIconView(RewardsHolderView rewards) : base(Group(0, 0, rewards.At(0, -34), Icon("video", 92).At(-78, 58)), "Watch", Blue)
    {
        _rewards = rewards;
        SceneObject.Name = "free";
        SceneObject.Add(new LobbyRvTooltipView());
    }

    /// <summary>A list already has a button with the word on the icon.</summary>
    public override string Named => LocalizationUtil.GetTranslationOrDefault("VIDEO_GIFT", "Video gift");

    protected override string ToDo => "Watch";
    protected override (string Picture, string Amount)? Standing =>
        IconData is RvIconData offer
        && RewardsUtil.GetOrderedAggregatedGiftsFromGenericRewards(offer.GenericRewardsData) is [var first, .. var others]
            ? (GiftPictures.Of(first), string.Concat([GiftPictures.AmountOf(first), .. others.Select(BehindOthers)]))
            : null;
    protected override Sprite? Picture => Picture("video");
    protected override bool OpensWindow => false;

    [Inject]
    public void Receive(ILogger logger) => _logger = logger;

    [Sample("videoBadge")]
    public static SceneObject Sample()
    {
        var badge = new RVIconView();
        badge.Initialize(new RvIconData("sample", 0, OfferSamples.Rewards));
        return Screen(DaySky(), badge.At(0, 0));
    }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if (data is not RvIconData offer)
        {
            _logger?.Error("RVIconView requires a RVIconData");
            return;
        }
        // Several share the tile's width, so their amounts are below them.
        var isAlone = offer.GenericRewardsData.Rewards.Count == 1;
        _rewards.PictureSize = isAlone ? 78 : 66;
        _rewards.HasAmountsBeside = isAlone;
        _rewards.At(0, isAlone ? -34 : -18);
        _rewards.SetRewards(offer.GenericRewardsData, default);
    }

    private static string BehindOthers(GiftData gift) => $"  <sprite={GiftPictures.Of(gift)}> {GiftPictures.AmountOf(gift)}";
}

/// <summary>Explains at the badge, or at its replacement, why there is no video.</summary>
public sealed class LobbyRvTooltipView : RewardedAdsViewBase
{
    protected override void OnWake() => Listen<TriggerRvAdFailedSignal>(OnFailed);

    private void OnFailed(TriggerRvAdFailedPayload failure)
    {
        if (failure.PlacementType != RVPlacementType.Lobby)
            return;
        TooltipAnchor = Placing.RectOf(
            SceneObject.ActiveInHierarchy ? SceneObject : GameHost.Current.World.Find<MoreIcons>()?.SceneObject ?? SceneObject);
        ShowErrorTooltip(failure.Error, $"RV{failure.PlacementType}");
    }
}
