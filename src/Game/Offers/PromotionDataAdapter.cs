/*
 * Runs the backend's promotions through the game's own adapters before listeners get them.
 * PromotionList reads the JSON, passes it to PatchAndGetResponse and invokes the fetched signal
 * with the result. A response that holds promotions is patched in place. A missing or empty one is
 * reported, replaced by promotions that the adapters create, and then patched in the same way.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Quillfen.Nelvora.Liveops.Migration;

/// <summary>Offers of the game itself, for buttons that must always have something to sell.</summary>
public abstract class BasePromotionDataAdapter
{
    public abstract List<PromotionResponse> CreatePromotionsResponse();

    /// <summary>For promotions that a button of the game opens, chooses the game's popup that can replace the backend's.</summary>
    public abstract void PatchDataForFallback(PromotionsResponse response);

    /// <summary>
    /// Changes the first offer and its first reward in place and returns the same response. There
    /// must be at least one offer, with shown rewards that hold at least one entry; otherwise this
    /// throws.
    /// </summary>
    public PromotionResponse OverwritePriceAndAmount(PromotionResponse response, int price, int amount = 1)
    {
        var offer = response.Data.Offers[0];
        offer.Payment = offer.Payment with { Price = price };
        offer.ShownRewards!.Rewards[0].Amount = amount;
        return response;
    }
}

/// <summary>Sees the backend's offers before all others do. Without any, the game makes its own.</summary>
public sealed class PromotionDataAdapter(IMetricsReporter metricsReporter, BasePromotionDataAdapter[] basePromotionDataAdapter)
{
    public PromotionsResponse PatchAndGetResponse(PromotionsResponse? response)
    {
        // A response whose list is null goes back unpatched and unreported. A null response does
        // not match this pattern and goes on to the fallback below.
        if (response is { Promotions: null })
            return response;
        if (response is { Promotions.Count: > 0 })
            return PatchDataForPromotionFallback(response);
        // Only a null response or an empty list gets this far, so these two reasons cover all
        // cases.
        SendPromotionFallbackMetrics(response == null ? "Timeout" : "Empty");
        return PatchDataForPromotionFallback(CreatePromotionsResponse());
    }

    public PromotionsResponse CreatePromotionsResponse() =>
        new([.. basePromotionDataAdapter.SelectMany(static adapter => adapter.CreatePromotionsResponse())]);

    public PromotionsResponse PatchDataForPromotionFallback(PromotionsResponse response)
    {
        // The adapters work on one shared response in array order, so a later one sees the changes
        // of those before it.
        foreach (var adapter in basePromotionDataAdapter)
            adapter.PatchDataForFallback(response);
        return response;
    }

    public void SendPromotionFallbackMetrics(string reason) =>
        metricsReporter.Send("client_prebooster_promotion_fallback", new MetricDimension("reason", reason));
}

public sealed class PromotionList(PromotionDataAdapter adapter) : IPromotionList
{
    public void Announce(JArray promotions) =>
        SignalBus.Get<LiveOpsDataFetchedSignal<PromotionsResponse>>().Invoke(adapter.PatchAndGetResponse(PromotionsResponse.Read(promotions)));
}

[RootInstaller]
public sealed class PromotionListInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PromotionDataAdapter>();
        container.Bind<PromotionList>().AsInterfaces();
        container.Bind<PushedLiveOpsDataFetcherService<PromotionsResponse>>().AsInterfaces().Single();
    }
}
