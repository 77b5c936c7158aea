/*
 * Turns counts of lightnings and hourglasses into one signal each, with the total experience or
 * seconds. Lightning acts at once and keeps no state beyond its configuration. The hourglass may
 * wait first, and it remembers whether its seconds have been granted, so that a saved level
 * doesn't owe them again. Its Initialize marks the start of a new level and has to run before the
 * activation.
 */
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <param name="xpIncrease">The experience for each lightning.</param>
public sealed record HoleGameLightningPreBoosterConfigData(int xpIncrease);

/// <summary>Lets the hole begin larger.</summary>
public interface IHoleGameLightningPreBoosterController
{
    void Initialize(HoleGameLightningPreBoosterConfigData data);
    void Activate(int count);
}

public sealed class HoleGameLightningPreBoosterController : IHoleGameLightningPreBoosterController
{
    private HoleGameLightningPreBoosterConfigData _data = new(0);

    public void Initialize(HoleGameLightningPreBoosterConfigData data) => _data = data;
    /// <summary>
    /// The signal carries the sum: 3 lightnings of 20 send 60.
    /// </summary>
    public void Activate(int count) => SignalBus.Get<HoleGameLightningPreBoosterActivatedSignal>().Invoke(count * _data.xpIncrease);
}

/// <param name="timeIncrease">Seconds for each hourglass.</param>
public sealed record HoleGameHourglassPreBoosterConfigData(int timeIncrease);

/// <summary>Gives the level more time.</summary>
public interface IHoleGameHourglassPreBoosterController
{
    void Initialize(HoleGameHourglassPreBoosterConfigData data);
    void ActivateWithDelay(float delay, int count);
    void Activate(int count);

    /// <summary>The seconds that this level is still to get from each.</summary>
    int GetHourglassRecoveryData();
    void ActivateAfterRecovery(float seconds);
}

public sealed class HoleGameHourglassPreBoosterController : IHoleGameHourglassPreBoosterController
{
    private HoleGameHourglassPreBoosterConfigData _data = new(0);
    private bool _isActivated;
    private int _level;

    public void Initialize(HoleGameHourglassPreBoosterConfigData data)
    {
        _data = data;
        _isActivated = false;
        // Rises with each Initialize, so that a grant still waiting from an earlier level can tell
        // that it is out of date.
        _level = _level + 1;
    }
    public void ActivateWithDelay(float delay, int count) => ActivateLater(delay, count).Forget();

    public void Activate(int count) => ActivateAfterRecovery(count * _data.timeIncrease);
    /// <summary>
    /// The amount for a single hourglass; the caller multiplies it by the count.
    /// </summary>
    public int GetHourglassRecoveryData() => _isActivated ? 0 : _data.timeIncrease;

    /// <summary>
    /// Takes the whole sum, not the seconds for each. Activate comes through here too, so both ways
    /// mark the hourglass as granted.
    /// </summary>
    public void ActivateAfterRecovery(float seconds)
    {
        SignalBus.Get<HoleGameAddTimeSignal>().Invoke(seconds);
        _isActivated = true;
    }

    private async Task ActivateLater(float delay, int count)
    {
        // Remembered before the wait. If another level has been initialized by the time it ends,
        // the numbers differ and the seconds are dropped.
        var level = _level;
        await Wait.Seconds(delay);
        if (level == _level)
            Activate(count);
    }
}
