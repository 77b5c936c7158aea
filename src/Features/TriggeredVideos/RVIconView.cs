/*
 * Shows the lobby badge with its rewards and, on the same scene object, the tooltip for a failed
 * video. The badge gets its content through Initialize, whereas the tooltip view works alone: it
 * waits for the failure signal and anchors itself to the badge.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.TriggeredVideos;

public sealed record RvIconData(string Id, int Priority, GenericRewardsData GenericRewardsData) : IIconData;

/// <summary>Shows what a video brings.</summary>
public sealed class RVIconView : IconView
{
    public const string Address = "rv_lobby_badge";

    private readonly RewardsHolderView _rewards = new() { _hideInfoIcon = true, EnableTooltipButton = false };
    private ILogger _logger = null!;

    [Template(Address)]
    public RVIconView()
    {
        SideButton("free", OnClick, Blue, _rewards.At(0, 18), Icon("video", 84).At(-66, 76)).SceneObject.With(this);
        SceneObject.Add(new LobbyRvTooltipView());
    }

    [Inject]
    public void Receive(ILogger logger) => _logger = logger;

    [Sample("videoBadge")]
    public static SceneObject Sample()
    {
        // Built by hand, so no logger is injected here. That is enough, since Initialize uses the
        // logger only for data of the wrong type.
        var badge = new RVIconView();
        badge.Initialize(new RvIconData("sample", 0, OfferSamples.Rewards));
        return Screen(DaySky(), badge.At(0, 0));
    }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // The base class has already taken the data at this point; data of another type is logged
        // and leaves the rewards as they were.
        if (data is not RvIconData offer)
        {
            _logger.Error("RVIconView requires a RVIconData");
            return;
        }
        // Several share the button's width.
        _rewards.PictureSize = offer.GenericRewardsData.Rewards.Count == 1 ? 104 : 66;
        _rewards.SetRewards(offer.GenericRewardsData, default);
    }
}

/// <summary>Explains at the badge why there is no video.</summary>
public sealed class LobbyRvTooltipView : RewardedAdsViewBase
{
    protected override void OnWake() => Listen<TriggerRvAdFailedSignal>(OnFailed);

    private void OnFailed(TriggerRvAdFailedPayload failure)
    {
        // The signal carries the placement, so failures elsewhere don't open a tooltip at the
        // badge. For the lobby, the name passed below is "RVLobby".
        if (failure.PlacementType != RVPlacementType.Lobby)
            return;
        TooltipAnchor = (RectTransform)Transform;
        ShowErrorTooltip(failure.Error, $"RV{failure.PlacementType}");
    }
}
