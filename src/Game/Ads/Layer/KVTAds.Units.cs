/*
 * Replaces the advertisement of one type at a time: the old one is destroyed, AdUnitUpdate looks
 * for a new one, and the result lands in _adUnits. RequestAds does this for both types at the
 * start, and later RequestAdByType does it with the lists kept from then. _updatingTypes holds the
 * types with a running update, and _pendingReloads those whose early unit was used up meanwhile.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Brings the next advertisement of a type, whenever the last one was used up.</summary>
public sealed partial class KVTAds
{
    private readonly HashSet<AdUnitType> _updatingTypes = [], _pendingReloads = [];
    private List<AdUnitConfig> _rewardedAdUnits = [], _interstitialAdUnits = [];

    /// <summary>Does nothing while the type's last request is still running.</summary>
    public void RequestAdByType(AdUnitType adUnitType, string source) =>
        UpdateAdUnitByType(adUnitType == AdUnitType.Rewarded ? _rewardedAdUnits : _interstitialAdUnits, adUnitType, source).Forget();

    private async Task RequestAds(List<AdUnitConfig> rewardedAdUnits, List<AdUnitConfig> interstitialAdUnits)
    {
        _rewardedAdUnits = rewardedAdUnits;
        _interstitialAdUnits = interstitialAdUnits;
        await Tasks.All([
            UpdateAdUnitByType(interstitialAdUnits, AdUnitType.Interstitial, AppLoaded),
            UpdateAdUnitByType(rewardedAdUnits, AdUnitType.Rewarded, AppLoaded)]);
        ShowAwaitedBanner();
    }

    private async Task UpdateAdUnitByType(List<AdUnitConfig> adUnits, AdUnitType unitType, string requestSource)
    {
        if (!_updatingTypes.Add(unitType))
            return;
        var token = _shutdown.Token;
        var update = new AdUnitUpdate(_services, _bidFloorFetcherService, _configDefaultsService, _logger, unitType, requestSource, token);
        try
        {
            if (_adUnits.GetValueOrDefault(unitType) is { } old)
                old.Destroy();
            // The entry is emptied before the search, so a destroyed advertisement is not handed
            // out while the new one loads.
            _adUnits[unitType] = null;
            if (_adConstants.GetAdUnitId(unitType) is not { Length: > 0 } defaultAdUnit)
                return;
            _adUnits[unitType] = await update.Run(adUnits, defaultAdUnit, early =>
            {
                // This unit can be shown while others are still being tried.
                _adUnits[unitType] = early;
                // A direct request would be dropped here, because the type is still in
                // _updatingTypes. The wish is noted instead and answered in the finally block.
                early.OnReloadNeeded = () => _pendingReloads.Add(unitType);
            });
            if (_adUnits[unitType] is not { } ad)
                return;
            // From here on no update stands in the way for long, so the final unit asks for its
            // successor directly.
            ad.OnReloadNeeded = () => RequestAdByType(unitType, AdWatched);
            SignalBus.Get<AdWinnerConfirmedSignal>().Invoke(new(AdUnitTypeHelper.AdUnitTypeToString(unitType)!, ad.GetEnrichmentParams()));
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            update.Abandon();
        }
        finally
        {
            _updatingTypes.Remove(unitType);
            // The type has to leave _updatingTypes first, or this new request would return at
            // once. After shutdown the note is removed but not acted on.
            if (_pendingReloads.Remove(unitType) && !token.IsCancellationRequested)
                RequestAdByType(unitType, AdWatched);
        }
    }
}
