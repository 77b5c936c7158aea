/*
 * Extends the offer view with a mission: its text, progress, icon and tooltip. CanPurchase in the
 * payment data decides between the merely unlocked and the claimable look, at the start as well as
 * on later updates. An update first refreshes the contents through the base class and then moves
 * the state on. The state in turn decides whether a tap can purchase or brings up the tooltip.
 */
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using UI;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>An offer that has to be earned first.</summary>
public class PromotionMissionView : PromotionOfferView
{
    private const float ToScreenEdge = 0.05f;

    protected LocalizedText? _missionDescriptionText, _progressText;
    protected ProgressBarComponent? _slider;
    protected AsyncImage? _missionIconAsync;
    protected string _tooltipAsset = GenericTextTooltip.Address;

    private string? _missionTooltipKey;

    public int TabIndex => Data?.MissionData?.TabIndex ?? 0;

    private bool CanPurchase => Data is { PaymentData.CanPurchase: true };

    public override void OnPurchaseClicked()
    {
        base.OnPurchaseClicked();
        // The base call has already handled the tap as a purchase or a shake. The tooltip is added
        // for an unconsumed offer that can't be collected yet, so a locked one both shakes and
        // explains itself.
        if (Data is { IsConsumed: false } offer && !IsCollectableState() && !string.IsNullOrEmpty(_missionTooltipKey))
            ShowTooltip(offer, _missionTooltipKey);
    }

    public override void ChangeStateAfterOfferUnlocked() =>
        UpdateState(CanPurchase ? PromotionOfferViewState.Claimable : PromotionOfferViewState.Unlocked).Forget();

    public override void UpdateView()
    {
        base.UpdateView();
        var mission = Data?.MissionData;
        Show(_missionDescriptionText, mission != null);
        Show(_progressText, mission != null);
        if (mission == null)
            return;
        _missionDescriptionText?.SetLocalization(mission.MissionTextKey ?? "", mission.MissionTextKey ?? "", [.. mission.MissionTextParams ?? []]);
        // Capped for text and bar alike: progress 7 with target 5 reads "5/5".
        var progress = Math.Min(mission.Progress, mission.TargetProgress);
        _progressText?.SetNonLocalizedText($"{progress}/{mission.TargetProgress}");
        _slider?.SetProgress(progress, 0, mission.TargetProgress);
        if (mission.Icon != null)
            _missionIconAsync?.Load(mission.Icon);
        _missionTooltipKey = mission.MissionTooltip;
    }

    /// <summary>
    /// Only IdleUnlocked is raised to IdleClaimable. A consumed or locked offer keeps the base
    /// state even if CanPurchase is true.
    /// </summary>
    protected override PromotionOfferViewState GetInitialState(PromotionOfferViewData offer) =>
        base.GetInitialState(offer) is var state && state == PromotionOfferViewState.IdleUnlocked && CanPurchase
            ? PromotionOfferViewState.IdleClaimable : state;

    /// <summary>
    /// Replaces the base set instead of adding to it: Unlocked and IdleUnlocked don't count here,
    /// as the mission is still open in them.
    /// </summary>
    protected override bool IsCollectableState() =>
        ViewState is PromotionOfferViewState.Claimable or PromotionOfferViewState.IdleClaimable or PromotionOfferViewState.UnlockToClaimable;

    protected override void OnPromotionViewDataUpdated(string promotionId)
    {
        base.OnPromotionViewDataUpdated(promotionId);
        // The order of the cases matters: a locked offer that can be purchased goes straight to
        // Claimable, so the second case is left with those that only became unlocked. Claimable
        // states aren't listed, so further updates don't replay their show.
        switch (ViewState)
        {
            case PromotionOfferViewState.IdleLocked when CanPurchase:
                UpdateState(PromotionOfferViewState.Claimable).Forget();
                break;
            case PromotionOfferViewState.IdleLocked when Data is { IsOfferLocked.Value: false }:
                OnOfferUnlocked();
                break;
            case PromotionOfferViewState.IdleUnlocked or PromotionOfferViewState.Unlocked when CanPurchase:
                UpdateState(PromotionOfferViewState.UnlockToClaimable).Forget();
                break;
        }
    }

    private static void Show(LocalizedText? text, bool isShown)
    {
        if (text != null)
            text.SceneObject.Active = isShown;
    }

    private void ShowTooltip(PromotionOfferViewData offer, string key)
    {
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(
            new ResourceAsset(_tooltipAsset), new GenericTextTooltipData((RectTransform)Transform, key, key, ToScreenEdge),
            default, default, ShouldCloseOthers: true));
        SignalBus.Get<PromotionTooltipDisplayedSignal>().Invoke(offer.PromotionId, new(offer, offer.OfferIndex));
    }
}
