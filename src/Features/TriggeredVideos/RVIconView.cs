using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Icons;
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
    public RVIconView() : this(new RewardsHolderView { PictureSize = 66, HasAmountsBeside = true, _hideInfoIcon = true, EnableTooltipButton = false }) { }

    private RVIconView(RewardsHolderView rewards) : base(Group(0, 0, rewards.At(0, 0)).At(0, 16), "Watch")
    {
        _rewards = rewards;
        SceneObject.Name = "free";
        SceneObject.Add(new LobbyRvTooltipView(Placing.RectOf(SceneObject)));
    }

    protected override string ToDo => "Watch";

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
        if (data is RvIconData offer)
            _rewards.SetRewards(offer.GenericRewardsData, default);
        else
            _logger?.Error("RVIconView requires a RVIconData");
    }
}

/// <summary>Tells at the badge why there was no video.</summary>
public sealed class LobbyRvTooltipView : RewardedAdsViewBase
{
    public LobbyRvTooltipView(RectTransform badge) => TooltipAnchor = badge;

    protected override void OnEnable() => Listen<TriggerRvAdFailedSignal>(OnFailed);

    private void OnFailed(TriggerRvAdFailedPayload failure)
    {
        if (failure.PlacementType == RVPlacementType.Lobby)
            ShowErrorTooltip(failure.Error, $"RV{failure.PlacementType}");
    }
}
