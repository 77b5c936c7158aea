using FeatureToggles.Runtime;
using Modules.BoosterInventory.Runtime.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Boosters;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Takes the board away from the player until the offer to play on lies over it.</summary>
public sealed class PlayOnScreenDarkenerController : Component
{
    private IConfigDefaultsService? _configDefaultsService;
    private BoosterInputService? _boosterInputService;

    [Inject]
    public void Construct(IConfigDefaultsService? configDefaultsService, BoosterInputService? boosterInputService) =>
        (_configDefaultsService, _boosterInputService) = (configDefaultsService, boosterInputService);

    /// <summary>Where a popup asks the player, that covers everything anyway.</summary>
    public void EnableInput(bool enable)
    {
        if (_configDefaultsService?.GetToggle("are_you_sure_new_logic") == true)
            return;
        SignalBus.Get<EnableUserInputSignal>().Invoke(enable);
        _boosterInputService?.SetEnabledAll(enable);
    }
}
