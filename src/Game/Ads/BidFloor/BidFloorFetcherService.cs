/*
 * Asks the backend over the websocket what the next advertisement will pay, and waits for the
 * answer for a limited time. FetchEcpmPrediction leaves a pending entry for the type, sends what
 * Describe has gathered from the player's history, the device and the attribution, and then waits.
 * The answer arrives separately on the channel, where OnPrediction finds the entry by type and
 * completes it. InitializeAsync must have subscribed to the channel first, or every request runs
 * into its time limit.
 */
using Data.DataBaseNS;
using Modules.LegalPermissions.Scripts;
using Nelvora.Core.Devices;
using Nelvora.Engine.Devices;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside.Advertising;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Ads;

/// <summary>Guesses what the next advertisement of a type will pay.</summary>
public interface IBidFloorFetcherService
{
    /// <summary>Null if the backend doesn't answer in time.</summary>
    Task<EcpmPredictionResponsePayload?> FetchEcpmPrediction(AdUnitType adUnitType, float timeoutSeconds);
}

public sealed class BidFloorFetcherService(
    BidFloorDataModel history, IWebsocketRequestService requests, IWebSocketChannelService channels, ILogger logger, ITimeProvider time,
    IAppsFlyerAttributionProvider attribution)
    : IBidFloorFetcherService, IService
{
    private const string Channel = "ecpm-prediction";

    /// <summary>
    /// Holds one waiting request for each type, from before it is sent until the wait is over.
    /// </summary>
    private readonly Dictionary<AdUnitType, TaskCompletionSource<EcpmPredictionResponsePayload>> _pending = [];

    public Task InitializeAsync()
    {
        channels.Subscribe<EcpmPredictionResponsePayload>(Channel, OnPrediction);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        channels.Unsubscribe<EcpmPredictionResponsePayload>(Channel, OnPrediction);
        return Task.CompletedTask;
    }

    public async Task<EcpmPredictionResponsePayload?> FetchEcpmPrediction(AdUnitType adUnitType, float timeoutSeconds)
    {
        // Entered before the request is sent, so that even a very quick answer finds somebody
        // waiting.
        var answer = _pending[adUnitType] = new TaskCompletionSource<EcpmPredictionResponsePayload>();
        try
        {
            var question = Describe(adUnitType);
            requests.Send("prediction", "ecpm", new EcpmPredictionRequestPayload(AdUnitTypeHelper.AdUnitTypeToString(adUnitType)!, question));
            using var patience = new CancellationTokenSource();
            // Ends with the answer or when the time is up, whichever comes first. The cancellation
            // afterwards stops a timer that is no longer needed.
            await Tasks.Race(answer.Task, Wait.Seconds(timeoutSeconds, patience.Token));
            patience.Cancel();
            // Read once and used for both lines below. An answer that slips in later can't lead to
            // a prediction without its training data, or the other way round.
            var hasCome = answer.Task.IsCompletedSuccessfully;
            // The very data that was sent is kept, not a new description, because the history may
            // have changed while waiting. Without an answer, the data of an earlier prediction is
            // cleared.
            history.UpdateTrainEnrichment(adUnitType, hasCome ? question.AsTrainEnrichment() : null);
            return hasCome ? await answer.Task : null;
        }
        finally
        {
            // Runs on failure too, so that no entry outlives its request.
            _pending.Remove(adUnitType);
        }
    }

    private void OnPrediction(EcpmPredictionResponsePayload prediction)
    {
        // The name is checked before it is converted. If the request has already timed out there
        // is no entry, and the answer is dropped silently; a second answer to the same request is
        // ignored by TrySetResult.
        if (prediction.AdType is AdUnitTypeHelper.Rewarded or AdUnitTypeHelper.Interstitial)
            _pending.GetValueOrDefault(AdUnitTypeHelper.FromString(prediction.AdType))?.TrySetResult(prediction);
        else
            logger.Error($"nobody has asked for a prediction of \"{prediction.AdType}\"", "ads");
    }

    /// <summary>
    /// The advertisement numbers are those of the coming one, hence the + 1. After 4 interstitials
    /// and 2 rewarded ones, the next interstitial is number 7 overall and number 5 of its type.
    /// Ages are cut to whole units: 36 hours since the installation count as 1 day, and 95,500 ms
    /// since the last advertisement as 95 seconds.
    /// </summary>
    private EcpmPredictionRequestPayloadData Describe(AdUnitType type)
    {
        // One reading of the clock serves all ages, so they fit together.
        var (data, device, now) = (history.Data, DeviceInfo.Current, time.ServerTimeInMilliseconds);
        var installed = new DateTimeOffset(PlayerData.FirstSession.ToUniversalTime()).ToUnixTimeMilliseconds();
        // May be null, and then the install type and the media source are null as well. The
        // install type is also null for a status other than the two known ones.
        var source = attribution.GetAttributionData();
        // A kind without an entry gives 0, which is below 1 and so is sent as -1, like a kind
        // never watched.
        var lastAd = data.LastAdWatchTime.GetValueOrDefault(type);
        return new EcpmPredictionRequestPayloadData
        {
            InstallType = source?.AfStatus switch { "Organic" => "organic", "Non-organic" => "acquired", _ => null },
            Brand = device.Brand,
            DeviceModel = device.Model,
            MediaSource = source?.MediaSource,
            Wifi = GameHost.Current.Part<DeviceServices>().Reachability == Reachability.LocalNetwork ? 1 : 0,
            IsPayer = data.LtvGross > 0 ? 1 : 0,
            IsTrackingApproved = LegalPermissionsUtil.AdvertisingIdentifierIsDefault ? 0 : 1,
            Progress = PlayerData.Progress,
            DaysSinceInstalled = (int)((now - installed) / TimeSpan.MillisecondsPerDay),
            AdNumberLifeTime = data.AdCountLifeTime.Values.Sum() + 1,
            AdNumberLifeTimeOfType = data.AdCountLifeTime.GetValueOrDefault(type) + 1,
            DailyAdNumber = data.AdCountDaily.Values.Sum() + 1,
            DailyAdNumberOfType = data.AdCountDaily.GetValueOrDefault(type) + 1,
            SessionAdNumber = history.AdCountSession.Values.Sum() + 1,
            SessionAdNumberOfType = history.AdCountSession.GetValueOrDefault(type) + 1,
            DeviceMemory = (int)MemorySnapshotUtility.TotalMemoryInGB,
            LtvGross = data.LtvGross,
            EcpmHistory = [.. data.EcpmHistory.GetValueOrDefault(type) ?? []],
            SecondsFromLastAd = lastAd < 1 ? -1 : (now - lastAd) / 1000,
            DaysFromInstallToFirstPurchase = data.FtdTime < 1 ? -1 : (long)((data.FtdTime - installed) / TimeSpan.MillisecondsPerDay),
            FirstPurchaseAmount = data.FtdAmount,
            DaysSinceLastPurchase = data.LastPurchaseTime < 1 ? -1 : (int)((now - data.LastPurchaseTime) / TimeSpan.MillisecondsPerDay),
        };
    }
}
