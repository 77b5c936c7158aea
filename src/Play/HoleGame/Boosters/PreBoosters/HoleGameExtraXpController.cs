/*
 * Holds one countdown that pre-boosters, swallowed items and a recovered level can all fill. Each
 * of these sets the time, tells the view how long its bar is, and calls Begin, which announces the
 * effect. Tick runs the time down and ends the effect at zero. Initialize has to come before
 * Activate, since both numbers are 0 until then, and StartLevel before any activation, since it
 * resets the time.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Common.Common;

namespace Modules.HoleGame.Runtime.Controllers;

/// <param name="extraXp">The additional experience for each item that is swallowed during that time.</param>
/// <param name="duration">The seconds for each pre-booster.</param>
public sealed record HoleGameExtraXPPreBoosterConfigData(int extraXp, int duration);

/// <summary>Lets the hole grow faster for a while.</summary>
public interface IHoleGameExtraXpPreBoosterController
{
    void Initialize(HoleGameExtraXPPreBoosterConfigData data);
    void Activate();
    void RegisterView(HoleGameExtraXPPreBoosterView view);
    float GetTimeLeft();
    void ActivateAfterRecovery(float timeLeft);
}

public sealed class HoleGameExtraXpController(ITimeBaseLevelTimerController timeBaseLevelTimerController, IHoleGameConfiguration config)
    : IHoleGameExtraXpPreBoosterController, IHoleGameService, ITickable
{
    private const float Over = 0.001f;

    private readonly Listeners _signals = new();
    private readonly BindableProperty<TimeSpan> _timeLeft = new();
    private readonly BindableProperty<bool> _activationState = new();
    private HoleGameExtraXPPreBoosterConfigData _data = new(0, 0);
    private HoleGameExtraXPPreBoosterView? _view;
    private float _timeLeftInSeconds;

    public void Initialize(HoleGameExtraXPPreBoosterConfigData data) => _data = data;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _timeLeftInSeconds = 0;
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
    }

    /// <summary>Ends the effect, so that it doesn't run on in the next level.</summary>
    public void DeinitializeLevel()
    {
        _signals.End();
        // The signal for the end goes out just when the effect is running, so each one answers a
        // start.
        if (_activationState.Value)
            Deactivate();
    }

    public void RegisterView(HoleGameExtraXPPreBoosterView view)
    {
        _view = view;
        view.Initialize(_activationState, _timeLeft);
    }

    public void Activate()
    {
        // Time adds up. With a duration of 30, two calls in a row give 60 seconds and a bar that
        // is full at 60.
        SetTimeLeft(_timeLeftInSeconds + _data.duration);
        _view?.SetDuration(_timeLeftInSeconds);
        Begin();
    }

    public float GetTimeLeft() => _timeLeftInSeconds;

    public void ActivateAfterRecovery(float timeLeft)
    {
        // Replaces the time instead of adding to it, as the value is already the whole rest.
        SetTimeLeft(timeLeft);
        _view?.SetDuration(timeLeft);
        Begin();
    }

    /// <summary>Counts the effect's time down. It stops together with the level's clock, but runs on while a booster freezes that clock.</summary>
    public void Tick()
    {
        if (!_activationState.Value || !timeBaseLevelTimerController.IsTimerActive.Value)
            return;
        SetTimeLeft(MathF.Max(0, _timeLeftInSeconds - GameHost.Current.Clock.Delta));
        if (_timeLeftInSeconds <= Over)
            Deactivate();
    }

    private void ItemConsumed(int itemIndex, string itemId)
    {
        if (config.GetConfig(itemId)?.extraXpCapability is { Enabled: true } capability)
            AddDuration(capability.Duration);
    }

    private void AddDuration(float seconds)
    {
        SetTimeLeft(_timeLeftInSeconds + seconds);
        // While the effect runs, the bar is measured against at least the configured duration, so
        // a small gain doesn't fill it. With a duration of 30, 10 seconds left and 5 more, it
        // shows 15 of 30; with 28 left, 33 of 33. If the effect was off, the 5 seconds fill it.
        _view?.SetDuration(_activationState.Value ? MathF.Max(_timeLeftInSeconds, _data.duration) : _timeLeftInSeconds);
        Begin();
    }

    private void Begin()
    {
        // A running effect is only prolonged. A second signal would announce the additional
        // experience again.
        if (_activationState.Value)
            return;
        SignalBus.Get<HoleGameExtraXPPreBoosterActivatedSignal>().Invoke(_data.extraXp);
        _activationState.Value = true;
    }

    private void Deactivate()
    {
        _activationState.Value = false;
        SignalBus.Get<HoleGameExtraXPPreBoosterDeactivatedSignal>().Invoke();
    }

    /// <summary>
    /// Sets the number and the property together; a change to one alone would let the view and
    /// GetTimeLeft disagree.
    /// </summary>
    private void SetTimeLeft(float seconds)
    {
        _timeLeftInSeconds = seconds;
        _timeLeft.Value = TimeSpan.FromSeconds(seconds);
    }
}
