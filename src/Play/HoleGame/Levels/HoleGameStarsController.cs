/*
 * Holds two level services that deal with time. The first reads the clock on each tick and writes
 * the time left and the stars into the level's state, which it holds from StartLevel to
 * DeinitializeLevel. The second listens during a level for swallowed items and signals the time
 * that they add. They don't call each other.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IHoleGameStarsController
{
    int CurrentStarsAmount { get; }
    float TwoStarsLimitPercentage { get; }
    float OneStarsLimitPercentage { get; }
    float RemainingTime { get; }
}

/// <summary>Rates the running level by the time that is left.</summary>
public sealed class HoleGameStarsController(ITimeBaseLevelDataController clock, IHoleGameConfigService configService)
    : IHoleGameStarsController, IHoleGameService, ITickable
{
    private HoleGameLevelState? _state;
    private float _levelDuration;

    /// <summary>
    /// Is 0 when no level is running, while the time and the limits keep their last values.
    /// </summary>
    public int CurrentStarsAmount => _state?.Stars.Value ?? 0;

    /// <summary>Shares of the level's time: more than these must be left.</summary>
    public float TwoStarsLimitPercentage { get; private set; }
    public float OneStarsLimitPercentage { get; private set; }
    public float RemainingTime { get; private set; }

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _state = state;
        _levelDuration = state.LevelDuration;
        state.Stars.Value = StarsFor(1);
        if (state.IsBonusLevel)
        {
            // No share of time is as low as -1, so a bonus level keeps three stars even when its
            // time is up.
            OneStarsLimitPercentage = -1;
            TwoStarsLimitPercentage = -1;
        }
        else if (configService.GetSinkoraTimerConfig() is { } limits)
        {
            OneStarsLimitPercentage = limits.Star1 / 100f;
            TwoStarsLimitPercentage = limits.Star2 / 100f;
        }
        // Rates at once with the limits just set, so that the state is filled before the first
        // regular tick.
        Tick();
    }

    /// <summary>
    /// Without a state, Tick returns at once and the ended level isn't changed any more.
    /// </summary>
    public void DeinitializeLevel() => _state = null;

    public void Tick()
    {
        if (_state == null)
            return;
        RemainingTime = clock.GetRemainingTimeView();
        _state.SmallestRemainingTime.Value = RemainingTime;
        // Stars are written only when they change. They can also rise again, if added time lifts
        // the share back over a limit.
        if (StarsFor(RemainingTime / _levelDuration) is var stars && stars != _state.Stars.Value)
            _state.Stars.Value = stars;
        // The text is only updated when it changes.
        if (TimeSpan.FromSeconds((int)RemainingTime) is var left && left != _state.TimeLeft.Value)
            _state.TimeLeft.Value = left;
    }

    /// <summary>
    /// The higher limit is checked first. With limits of 0.4 and 0.2, half the time left gives
    /// three stars, exactly 0.4 gives two, and 0.2 or less gives one.
    /// </summary>
    private int StarsFor(float share) => share > TwoStarsLimitPercentage ? 3 : share > OneStarsLimitPercentage ? 2 : 1;
}

/// <summary>Items that carry time give it to the clock.</summary>
public sealed class HoleGameTimerController(IHoleGameConfiguration configuration) : IHoleGameService
{
    private readonly Listeners _signals = new();

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state) =>
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);

    public void DeinitializeLevel() => _signals.End();

    private void ItemConsumed(int itemIndex, string itemId)
    {
        // An item that is unknown, or whose time capability is missing or disabled, adds nothing.
        if (configuration.GetConfig(itemId)?.TimeCapability is { Enabled: true } time)
            SignalBus.Get<HoleGameAddTimeSignal>().Invoke(time.TimeIncrease);
    }
}
