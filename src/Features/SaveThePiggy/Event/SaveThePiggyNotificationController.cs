/*
 * Decides whether the lobby icon shows its mark, by comparing the stages unlocked now with those
 * unlocked at the last change of the mark. Progress that unlocks a stage and the end of a cooldown
 * switch it on; opening the list of stages switches it off. Each change is stored through the
 * balance and sent to the icon as a signal.
 */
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
/// Marks the lobby's icon when there is something new to play, until the player has looked.
/// </summary>
public sealed class SaveThePiggyNotificationController(ISaveThePiggyDataProvider dataProvider, ISaveThePiggyBalance balance)
    : ISaveThePiggyNotificationController
{
    private readonly Listeners _signals = new();
    private List<int> _lastUnlockedStageIndices = [];
    private bool _isFirstActivation;

    /// <summary>
    /// The data provider must be initialized first, because its event id and unlocked stages are
    /// read here.
    /// </summary>
    public void Initialize(bool isFirstActivation)
    {
        _isFirstActivation = isFirstActivation;
        _lastUnlockedStageIndices = dataProvider.GetCurrentlyUnlockedStageIndices();
        _signals.Listen<ProgressIncreasedSignal>(OnProgressIncreased);
        _signals.Listen<SaveThePiggyCooldownEndedSignal>(() => SetNotification(true));
        _signals.Listen<SaveThePiggyStagesPopupOpenedSignal>((string _) => SetNotification(false), dataProvider.EventId);
    }

    public void Deinitialize() => _signals.End();
    public void OnViewInit() => EmitIndicatorUpdate(balance.GetHasNotification() || _isFirstActivation);

    private void OnProgressIncreased()
    {
        // Only additions count: with 0 and 1 remembered and 0, 1 and 2 unlocked now, 2 remains and
        // the mark goes on.
        if (dataProvider.GetCurrentlyUnlockedStageIndices().Except(_lastUnlockedStageIndices).Any())
            SetNotification(true);
    }

    private void SetNotification(bool value)
    {
        // Moving the baseline here keeps stages already announced, or already seen in the list,
        // from raising the mark again.
        _lastUnlockedStageIndices = dataProvider.GetCurrentlyUnlockedStageIndices();
        balance.SetHasNotification(value);
        EmitIndicatorUpdate(value);
    }

    private void EmitIndicatorUpdate(bool isOn) =>
        SignalBus.Get<SaveThePiggyUpdateIndicatorsSignal>().Invoke(
            dataProvider.EventId, new SaveThePiggyUpdateIndicatorsPayload(isOn, IsImmediate: false));
}
