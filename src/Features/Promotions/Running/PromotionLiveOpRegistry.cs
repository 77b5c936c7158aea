/*
 * Feeds the backend's promotions into the live-ops service and binds the classes of the promotion
 * feature. The base registry works through the overrides here, which compare, time, register and
 * remove single promotions. A registration passes a timestamp check, goes out as a signal and only
 * then reaches the live-ops service; removal keeps the same order. Pushed promotions are merged
 * into the base's active list and registered from there. A separate service queues the message
 * that ends a promotion for the player.
 */
using FeatureToggles.Runtime;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Finds promotions in the backend's list, and has them run.</summary>
public sealed class PromotionLiveOpRegistry(ILiveOpsService liveOpsService, IMetricsReporter metrics)
    : BaseLiveOpRegistry<PromotionResponse, PromotionsResponse>(metrics)
{
    /// <summary>
    /// Holds the last accepted EventTimeStamp by promotion id; RegisterLiveOp reads and writes it,
    /// and RemoveEvent drops the entry.
    /// </summary>
    private readonly Dictionary<string, long> _lastPromotionUpdateDict = [];

    protected override int MinPriority => 10;
    protected override int MaxPriority => 19;

    protected override List<PromotionResponse> ParseResponse(PromotionsResponse backendResponse) => backendResponse.Promotions ?? [];
    /// <summary>
    /// Only the id counts, so a changed copy of a promotion equals the one it replaces; the merge
    /// in OnPushedLiveOpsEvent rests on that.
    /// </summary>
    protected override bool AreEquals(PromotionResponse responseA, PromotionResponse responseB) => responseA.Id == responseB.Id;
    protected override long GetLiveOpStartTimestamp(PromotionResponse response) => response.Data.StartDate;
    protected override long GetLiveOpEndTimeStamp(PromotionResponse response) => response.Data.EndDate;

    protected override void RegisterLiveOp(PromotionResponse response, int defaultPriority)
    {
        // Only a strictly older copy is dropped: with 200 stored, 150 is ignored, while 200 or 250
        // is registered.
        if (_lastPromotionUpdateDict.TryGetValue(response.Id, out var known) && known > response.EventTimeStamp)
            return;
        _lastPromotionUpdateDict[response.Id] = response.EventTimeStamp;
        // The default fills in only where the backend gave no priority, and it must be set before
        // the next two calls, which both receive this same Data.
        response.Data.Priority ??= defaultPriority;
        SignalBus.Get<PromotionRegisterSignal>().Invoke(response.Data.Type, new(response.Data, response.Id));
        liveOpsService.RegisterEvent<PromotionLiveOp>(response.Id, response.Data);
    }

    protected override void RemoveEvent(PromotionResponse response)
    {
        // Forgetting the timestamp lets the same id register again later, whatever timestamp it
        // then carries.
        _lastPromotionUpdateDict.Remove(response.Id);
        SignalBus.Get<PromotionRemoveSignal>().Invoke(response.Data.Type, new(response.Data, response.Id));
        liveOpsService.RemoveEvent(response.Id);
    }

    /// <summary>A new copy of a known promotion takes its place.</summary>
    protected override void OnPushedLiveOpsEvent(PromotionsResponse? response)
    {
        if (response?.Promotions is not { Count: > 0 } pushed)
            return;
        foreach (var promotion in pushed)
            SendPushedLiveOpsMetrics(promotion.Id);
        // The old copies go first, or the list would hold both the old and the pushed copy of one
        // id.
        ActiveLiveOps.RemoveAll(active => pushed.Exists(promotion => AreEquals(promotion, active)));
        ActiveLiveOps.AddRange(pushed);
        SortAndRegister();
    }
}

public interface IPromotionsDeactivationService
{
    /// <summary>Tells the backend that the promotion is over for this player.</summary>
    void DeactivatePromotion(string promotionId, string eventType);
}

public sealed class PromotionsDeactivationService(
    IWebsocketRequestService requests, IStateReplicationLoop replicationLoop, IConfigDefaultsService defaults) : IPromotionsDeactivationService
{
    public void DeactivatePromotion(string promotionId, string eventType)
    {
        // Topic and action are chosen as one pair, since each action name belongs to its own
        // topic.
        var (topic, action) = defaults.GetClientDefault("use-adapter-service-communication", false)
            ? ("events", "endEvent") : ("promotions", "endPromotion");
        // Send is called inside the callback, so the request goes out when the replication loop
        // runs it.
        replicationLoop.QueueOnceSaved(() => requests.Send(topic, action, new { promotionId, type = eventType }));
    }
}

/// <summary>The pictures of offers and missions.</summary>
public sealed class PromotionsRemoteSpriteConfig() : FeatureSpriteConfig("Promotion", "Promotion", 320, 320)
{
    public override int AtlasSupportMaxSpriteAllocators => 0;
}

[RootInstaller]
public sealed class PromotionsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PromotionLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<PromotionPurchaseService>().AsInterfaces().Single();
        container.Bind<RewardClaimStrategyFactory>().AsInterfaces();
        container.Bind<PromotionsMetricsService>().AsInterfaces().Single();
        container.Bind<BoughtBoosters>().AsInterfaces().Single();
        container.Bind<PromotionsDeactivationService>().AsInterfaces().Single();
        container.Bind<DefaultPromotionGroupsValidator>().AsInterfaces().Single();
        container.Bind<DefaultPromotionTriggersValidator>().AsInterfaces().Single();
        container.Bind<PromotionsRemoteSpriteConfig>().AsInterfaces().AsSelf().Single();
        // Bound as classes, without AsInterfaces: the constructors of PromotionOffers and
        // PromotionPopupOpener, for example, ask for some of these types directly.
        container.Bind<PromotionGroupValidatorProvider>().Single();
        container.Bind<PromotionOfferDescriber>().Single();
        container.Bind<PromotionPresentations>().Single();
        container.Bind<PromotionTriggersValidatorProvider>().Single();
        container.Bind<OffersHandlingStrategyFactory>().Single();
        container.Bind<BoosterPromotionDataAdapter>().As<BasePromotionDataAdapter>();
        container.Bind<PreboosterPromotionDataAdapter>().As<BasePromotionDataAdapter>();
    }
}
