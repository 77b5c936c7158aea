/*
 * Shows the store's explanation in two steps, each sent as a signal with the number 1 or 2. Step 1
 * needs the toggle, read when authentication has finished, and enough tokens for the first item.
 * Step 2 follows with the next opening of the store.
 */
using Core.Signal;
using FeatureToggles.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Explains the store once, when the first thing can be built.</summary>
public sealed class VanityIslandFtueService(
    IVanityIslandDataProvider _vanityIslandData, IVanityIslandActiveEvent _vanityIslandActiveEvent, IConfigDefaultsService _configDefaultsService)
    : GameService
{
    private bool _canShowFtueInVanityIsland, _vanityIslandFtueIsStarted;

    public override Task InitializeAsync()
    {
        Listen<VanityIslandShopOpenedSignal>(ShowFtueIfIsAvailable);
        Listen<OnAuthenticationFinishedSignal>(GetFtueConfig);
        return Task.CompletedTask;
    }

    private void GetFtueConfig() => _canShowFtueInVanityIsland = _configDefaultsService.GetToggle("vanity_ftue");

    private void ShowFtueIfIsAvailable(VanityIslandShopOpenedSignalPayload payload)
    {
        var island = payload.ViewData;
        if (!_canShowFtueInVanityIsland)
            return;
        // Looked at before the conditions below: step 1 has already marked the explanation as
        // shown, so the other order would return before step 2.
        if (_vanityIslandFtueIsStarted)
        {
            _vanityIslandFtueIsStarted = false;
            SignalBus.Get<ShowVanityIslandFtueSignal>().Invoke(island.Id, 2);
            return;
        }
        if (_vanityIslandData.HasVanityFtueBeenShown
            || _vanityIslandActiveEvent.ItemsBuiltAmount > 0
            || island.Sections is not [{ Items: [var first, ..] }, ..]
            || island.Tokens.Value < first.Price.Value)
            return;
        _vanityIslandFtueIsStarted = true;
        SignalBus.Get<ShowVanityIslandFtueSignal>().Invoke(island.Id, 1);
        _vanityIslandData.MarkVanityFtueAsShown();
    }
}
