using Nelvora.Core.Signals;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

public interface ISaveThePiggyNotificationController
{
    void Initialize(bool isFirstActivation);
    void Deinitialize();

    /// <summary>Called when there is an icon that shows the state.</summary>
    void OnViewInit();
}

/// <summary>
/// Marks the lobby's icon when there is something new to play, until the player has looked. A piggy that has rested is the same one.
/// </summary>
public sealed class SaveThePiggyNotificationController(ISaveThePiggyDataProvider dataProvider, ISaveThePiggyBalance balance)
    : ISaveThePiggyNotificationController
{
    private readonly Listeners _signals = new();
    private List<int> _lastUnlockedStageIndices = [];

    public void Initialize(bool isFirstActivation)
    {
        if (isFirstActivation)
            balance.SetHasNotification(true);
        _lastUnlockedStageIndices = dataProvider.GetCurrentlyUnlockedStageIndices();
        _signals.Listen<ProgressIncreasedSignal>(OnProgressIncreased);
        _signals.Listen<SaveThePiggyStagesPopupOpenedSignal>((string _) => SetNotification(false), dataProvider.EventId);
    }

    public void Deinitialize() => _signals.End();
    public void OnViewInit() => EmitIndicatorUpdate(balance.GetHasNotification());

    /// <summary>
    /// Shows the notification if the current stage was just unlocked. Later stages can't be played yet, even if their level is reached.
    /// </summary>
    private void OnProgressIncreased()
    {
        if (dataProvider.GetCurrentlyUnlockedStageIndices().Except(_lastUnlockedStageIndices).Contains(dataProvider.CurrentStageIndex))
            SetNotification(true);
    }

    private void SetNotification(bool value)
    {
        _lastUnlockedStageIndices = dataProvider.GetCurrentlyUnlockedStageIndices();
        balance.SetHasNotification(value);
        EmitIndicatorUpdate(value);
    }

    private void EmitIndicatorUpdate(bool isOn) =>
        SignalBus.Get<SaveThePiggyUpdateIndicatorsSignal>().Invoke(
            dataProvider.EventId, new SaveThePiggyUpdateIndicatorsPayload(isOn, IsImmediate: false));
}
