/*
 * Finds the next rewarded video or interstitial for its owner. Run tries the configured units by
 * priority, or one unit at falling prices, and each try creates an advertisement, waits for it and
 * destroys it unless it loaded. The first that loads becomes _winner. In the price mode the
 * built-in unit may load alongside as _default, and ChooseBetter then keeps the one that pays
 * more. One object serves one search, since both fields and the batch id belong to it.
 */
using System.Globalization;
using FeatureToggles.Runtime;
using Nelvora.Game.Outside.Advertising;
using Newtonsoft.Json;

namespace Nelvora.Game.Ads;

/// <summary>
/// One search for the next advertisement of a type. It tries one unit after another until one has something, or the same unit again for lower and
/// lower prices. If none succeeds, it uses the built-in unit.
/// </summary>
internal sealed class AdUnitUpdate(
    AdServices services, IBidFloorFetcherService bidFloors, IConfigDefaultsService defaults,
    ILogger logger, AdUnitType type, string source, CancellationToken token)
{
    /// <summary>
    /// Price steps count from 0, so these negative values of bid_floor_index can't be mistaken for
    /// one.
    /// </summary>
    private const int DefaultUnit = -1, DefaultUnitHasWon = -2;

    /// <summary>
    /// Goes into the enrichment of every advertisement of this search, so that its reports can be
    /// grouped.
    /// </summary>
    private readonly string _currentBatchId = $"{AdUnitTypeHelper.AdUnitTypeToString(type)}-{Guid.NewGuid()}";
    private AdBase? _default, _winner;
    private Dictionary<string, object?>? _defaultEnrichment;

    /// <param name="adUnits">The units from the configuration.</param>
    /// <param name="defaultAdUnit">The built-in unit.</param>
    /// <param name="hasEarly">Called with the built-in unit's advertisement if that is loaded beside the others.</param>
    public async Task<AdBase> Run(List<AdUnitConfig> adUnits, string defaultAdUnit, Action<AdBase> hasEarly)
    {
        if (services.HasSeveralUnits)
        {
            if (defaults.GetToggle("ml_multiple_ad_unit_logic"))
                await TryPrices(adUnits.FirstOrDefault(), defaultAdUnit, hasEarly);
            else
                await TryInOrder(adUnits);
        }
        // Cancellation ends the search before a result is chosen. What has been created by then is
        // left to Abandon.
        token.ThrowIfCancellationRequested();
        if (_winner != null)
            return await ChooseBetter(_winner);
        if (_default != null)
            return _default;
        // No fault: where the configuration names no others, the built-in unit is all there is.
        Log.Info("[DEBUG-TESTING-BIDFLOOR] WATERFALL FAILED, LOADING DEFAULT");
        // Returned without waiting, so it may still be loading. It is kept in _default so that
        // Abandon can reach it.
        return _default = CreateAdByType(defaultAdUnit, "default", _defaultEnrichment ?? Enrichment());
    }

    /// <summary>Called when the game ends or restarts.</summary>
    public void Abandon()
    {
        // A try that is still undecided isn't in either field; the finally in TryLoadAdUnit
        // destroys it.
        _winner?.Destroy();
        _default?.Destroy();
    }

    private async Task TryInOrder(List<AdUnitConfig> adUnits)
    {
        // The sort is stable: units with priorities 2, 1, 1 are tried as second, third, first.
        foreach (var unit in adUnits.OrderBy(static unit => unit.Priority))
        {
            // Has to come before TryLoadAdUnit, because creating the advertisement already starts
            // the load.
            services.Network.SetExtraParameter(unit.Value, LocalAdNetwork.NoRetries, "true");
            if (await TryLoadAdUnit(unit, Enrichment()))
                return;
        }
    }

    /// <summary>The backend guesses what the next advertisement will pay; from there the price falls step by step.</summary>
    private async Task TryPrices(AdUnitConfig? unit, string defaultAdUnit, Action<AdBase> hasEarly)
    {
        var prediction = await bidFloors.FetchEcpmPrediction(type, defaults.GetClientDefault("ml_multiple_ad_unit_fetch_timeout_sec", 3f));
        token.ThrowIfCancellationRequested();
        // Without multipliers no price can be set. Run then falls back to the built-in unit, with
        // only the batch id as enrichment.
        if (prediction?.Multipliers is not { Length: > 0 } multipliers)
        {
            SignalBus.Get<BidFloorPredictionFailedSignal>().Invoke(AdUnitTypeHelper.AdUnitTypeToString(type)!);
            return;
        }
        if (unit == null)
        {
            logger.Error("Can't find an optimized ad unit to use.", "ads");
            return;
        }
        var all = JsonConvert.SerializeObject(multipliers);
        // Prepared before the loop, as Run also needs it when every price fails and no default was
        // loaded early.
        _defaultEnrichment = Enrichment(0, DefaultUnit, all, prediction.Prediction);
        // The owner gets this one before the first price is tried, so it may already be shown
        // while the search goes on.
        if (defaults.GetToggle("parallel_default_ad_load_enabled"))
            hasEarly(_default = CreateAdByType(defaultAdUnit, "default", _defaultEnrichment));
        for (var i = 0; i < multipliers.Length; i++)
        {
            // A prediction of 10 with multipliers 1.5, 1 and 0.5 gives floors of 15, 10 and 5. The
            // steps follow the order of the array; nothing is sorted here.
            var floor = multipliers[i] * prediction.Prediction;
            services.Network.SetExtraParameter(unit.Value, LocalAdNetwork.NoRetries, "true");
            // The invariant culture keeps the decimal point: 12.5 must not become "12,5" on some
            // devices.
            services.Network.SetExtraParameter(unit.Value, LocalAdNetwork.LowestPrice, floor.ToString(CultureInfo.InvariantCulture));
            if (await TryLoadAdUnit(unit, Enrichment(floor, i, all, prediction.Prediction)))
                return;
        }
    }

    private async Task<bool> TryLoadAdUnit(AdUnitConfig unit, Dictionary<string, object?> enrichment)
    {
        Log.Info($"[DEBUG-TESTING-BIDFLOOR] Starting to Load {type} {unit.Name}");
        var ad = CreateAdByType(unit.Value, unit.Name, enrichment);
        try
        {
            await WaitUntilDecided(ad, unit.TimeOut);
            if (ad.IsLoadedWithRevenue())
                _winner = ad;
        }
        finally
        {
            // Also reached when the wait throws, so a failed, late or cancelled try doesn't go on
            // listening to the network.
            if (_winner != ad)
                ad.Destroy();
        }
        return _winner != null;
    }

    private async Task WaitUntilDecided(AdBase ad, float longestSeconds)
    {
        using var waits = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            await Tasks.Race(Wait.Seconds(longestSeconds, waits.Token), Wait.Until(() => ad.IsLoadedWithRevenue() || ad.IsLoadFailed(), waits.Token));
        }
        finally
        {
            // Stops whichever of the two waits has lost the race; otherwise it would go on until
            // its own end.
            waits.Cancel();
        }
    }

    private async Task<AdBase> ChooseBetter(AdBase winner)
    {
        if (_default is not { } other)
            return winner;
        // A default that is still loading gets a limited time to catch up. One that is loaded,
        // failed or on the screen needs no such wait.
        if (!other.IsLoadedWithRevenue() && !other.IsLoadFailed() && !other.IsOnScreen)
            await WaitUntilDecided(other, defaults.GetClientDefault("parallel_default_grace_timeout_seconds", 5f));
        // The other advertisement may be on the screen, and must still pay its reward.
        await Wait.Until(() => !other.IsOnScreen, token);
        // Checked only now, since the waits may have changed it. With 12 against the winner's 10
        // the default is taken; at equal revenue the winner stays.
        if (other.IsLoadedWithRevenue() && other.Revenue > winner.Revenue)
        {
            other.SetEnrichmentParam("bid_floor_index", DefaultUnitHasWon);
            winner.Destroy();
            return other;
        }
        other.Destroy();
        return winner;
    }

    private AdBase CreateAdByType(string adUnit, string configName, Dictionary<string, object?> enrichment)
    {
        var request = new AdRequest(adUnit, configName, enrichment, source);
        // Every type but Rewarded becomes an interstitial, so this must not be used for banners.
        return type == AdUnitType.Rewarded ? new MaxRewarded(services, request) : new MaxInterstitial(services, request);
    }

    private Dictionary<string, object?> Enrichment() => new() { ["ae_batch_id"] = _currentBatchId };

    private Dictionary<string, object?> Enrichment(object floor, int index, string multipliers, float prediction) => new()
    {
        ["bid_floor"] = floor,
        ["bid_floor_index"] = index,
        ["bid_floor_multipliers"] = multipliers,
        ["bid_prediction"] = prediction,
        ["ae_batch_id"] = _currentBatchId,
    };
}
