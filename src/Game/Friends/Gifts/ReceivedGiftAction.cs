using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Friends.Gifts;

public interface IGiftReceiver
{
    bool IsThereValidGifts(IReadOnlyList<ReceivedGiftData> giftDatas);
    void ValidateGifts(IReadOnlyList<ReceivedGiftData> gifts, out List<ReceivedGiftData> validGifts, out List<ReceivedGiftData> invalidGifts);

    /// <summary>Called once for each gift; what it saves is kept together with the note of that, or neither is.</summary>
    void ClaimGifts(List<ReceivedGiftData> giftData);
}

public interface IReceivedGiftPopupHandler<out T>
{
    IAsset? PopupAsset { get; }

    /// <summary>Called when the player has the gifts.</summary>
    T GeneratePopupViewData(List<ReceivedGiftData> giftData);
}

/// <summary>Gives the player the gifts that have arrived for one feature, and shows them as soon as the lobby shows nothing else.</summary>
/// <param name="source">The feature's.</param>
/// <param name="cancellationToken">Its event's.</param>
/// <param name="rewardTtl">The server's time, in milliseconds, until which it must be remembered that a gift was claimed.</param>
public sealed class ReceivedGiftAction<T>(
    string source, CancellationToken cancellationToken, long rewardTtl, IGiftReceiver giftReceiver,
    IReceivedGiftPopupHandler<T>? receivedGiftPopupHandler, int priority)
    : GameAction(priority)
{
    private IPopupService _popupService = null!;
    private IGiftsService _giftService = null!;
    private IClaimableClientRewardsService _claimed = null!;
    private IPostClaimRewardsService _postClaimRewardsService = null!;
    private GiftsMetricsReporter _metrics = null!;

    [Inject]
    public void Inject(
        IPopupService popupService, IGiftsService giftService, IClaimableClientRewardsService claimed,
        IPostClaimRewardsService postClaimRewardsService, GiftsMetricsReporter metrics) =>
        (_popupService, _giftService, _claimed, _postClaimRewardsService, _metrics) =
            (popupService, giftService, claimed, postClaimRewardsService, metrics);

    public override void Run() => RunToTheEnd(Receive);

    private async Task Receive()
    {
        try
        {
            if (Validate() is not { Count: > 0 } gifts)
                return;
            Claim(gifts);
            await Show(gifts);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Logger?.Error($"Gifts of {source} can't be received: {error}", GiftsConst.GiftsErrorTag);
        }
    }

    private List<ReceivedGiftData> Validate()
    {
        if (cancellationToken.IsCancellationRequested || !_giftService.TryGetReceivedGiftsBySource(source, out var waiting))
            return [];
        var unclaimed = waiting.Where(gift => !_claimed.IsRewardAlreadyClaimed(gift.Gift.Id)).ToList();
        if (unclaimed.Count == 0)
            return [];
        if (giftReceiver.IsThereValidGifts(unclaimed))
        {
            giftReceiver.ValidateGifts(unclaimed, out var valid, out var invalid);
            ReportInvalid(invalid);
            return valid;
        }
        Logger?.Error($"[{GetType().FullName}] all gifts are invalid", GiftsConst.GiftsErrorTag);
        // None of them is claimed, so the backend keeps them, and sends them again at the next start. By then, the sender may be a known friend.
        _giftService.AckClaimedRewards(IdsOf(unclaimed));
        ReportInvalid(unclaimed);
        return [];
    }

    private void ReportInvalid(List<ReceivedGiftData> gifts) =>
        _metrics.SendReceiveGiftsMetrics(gifts, status: false, "Invalid gift, source" + source);

    private void Claim(List<ReceivedGiftData> gifts)
    {
        BaseData.SaveOrUndo(() =>
        {
            giftReceiver.ClaimGifts(gifts);
            foreach (var id in IdsOf(gifts))
                _claimed.AddClaimedReward(id, rewardTtl, source);
        });
        _metrics.SendReceiveGiftsMetrics(gifts, status: true, "");
        _giftService.AckClaimedRewards(IdsOf(gifts));
    }

    private async Task Show(List<ReceivedGiftData> gifts)
    {
        if (receivedGiftPopupHandler == null)
            return;
        var asset = receivedGiftPopupHandler.PopupAsset;
        if (asset == null
            || await _popupService.ShowAsync(asset, receivedGiftPopupHandler.GeneratePopupViewData(gifts), cancellationToken) is not { } popup)
        {
            Logger?.Error($"{asset?.GetType().Name} popup failed to show", GiftsConst.GiftsErrorTag);
            return;
        }
        await popup.UntilClosed();
        await _postClaimRewardsService.RunPostRewardsTasksSequentially();
    }

    private static IEnumerable<string> IdsOf(List<ReceivedGiftData> gifts) => gifts.Select(static gift => gift.Gift.Id);
}
