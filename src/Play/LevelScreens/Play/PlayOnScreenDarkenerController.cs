using FeatureToggles.Runtime;
using Modules.BoosterInventory.Runtime.Signals;
using Nelvora.Game.Boosters;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Blocks touches on the board until the offer to play on is in front of it. Only used if <c>are_you_sure_new_logic</c> is false.</summary>
public sealed class PlayOnScreenDarkenerController : Component
{
    private IConfigDefaultsService _configDefaultsService = null!;
    private BoosterInputService _boosterInputService = null!;

    [Inject]
    public void Construct(IConfigDefaultsService configDefaultsService, BoosterInputService boosterInputService) =>
        (_configDefaultsService, _boosterInputService) = (configDefaultsService, boosterInputService);

    /// <summary>Allows or blocks touches. If a popup asks the player, it covers everything anyway, and this does nothing.</summary>
    public void EnableInput(bool enable)
    {
        if (_configDefaultsService.GetToggle("are_you_sure_new_logic"))
            return;
        SignalBus.Get<EnableUserInputSignal>().Invoke(enable);
        _boosterInputService.SetEnabledAll(enable);
    }
}
