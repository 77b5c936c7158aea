using Modules.BoosterInventory.Runtime.Signals;

namespace Nelvora.Game.Boosters;

/// <summary>A button that rests while the player may touch nothing.</summary>
public sealed class ButtonInputHandler(Button button) : GameView
{
    protected override void OnStart()
    {
        button.Interactable = SignalBus.Get<EnableUserInputSignal>().GetLast(true);
        Listen<EnableUserInputSignal>(Follow);
    }

    private void Follow(bool isEnabled) => button.Interactable = isEnabled;
}
