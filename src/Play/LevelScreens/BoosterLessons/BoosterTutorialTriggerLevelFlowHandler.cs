/*
 * Turns frame time into whole seconds and, at each one, compares its counters with the limits of
 * the current level to decide which booster to offer. OnLevelStarted has to run before these
 * limits mean anything, and it also clears what the last level left behind. The signals about the
 * hole and the goals only set flags, which the next look takes into account. An offer is an event:
 * BoosterTutorialController listens to it, starts the lesson and sets IsActiveTutorial, which
 * stops the counting until the lesson ends.
 */
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>
/// Checks once a second whether it is a booster's turn to be explained: the magnet's early on; the time freeze's when time is short; the
/// shrinking's when something covers the hole; the compass's when the last goals have been out of sight.
/// </summary>
public sealed class BoosterTutorialTriggerLevelFlowHandler(
    ITimeBaseLevelTimerController timer, ITimeBaseLevelDataController time,
    IHoleGameBoosterController boosters, IConfigDefaultsService defaults, TutorialsDataModel tutorials, IGameMoment game)
    : GameService, ITickable
{
    private Dictionary<BoosterType, BoosterTutorialData> _known = [];
    private float _deltaTime;
    private int _elapsedTime, _elapsedHoleCoveredTime, _elapsedCompassTriggeredDelay;
    private int _boosterTriggerStartTime, _boosterTriggerTimeLeft, _boosterTriggerTimeHoleCovered, _delayDurationAfterCompassTriggered;
    private bool _holeIsCoveredByItem, _hideMagnetTutorialInLevel, _compassBoosterTutorialIsTriggered, _timeFreezeBoosterTutorialIsTriggered;

    public event Action<BoosterType>? OnTutorialTriggerInvoked;

    /// <summary>True while a lesson is shown, since there is only one at a time.</summary>
    public bool IsActiveTutorial { get; set; }

    public override Task InitializeAsync()
    {
        Listen<OnHoleStartCoveredByItemSignal>(() => { _holeIsCoveredByItem = true; });
        Listen<OnHoleEndCoveredByItemSignal>(() => { _holeIsCoveredByItem = false; });
        Listen<HoleGameOnXGoalItemOnScreenOffSignal>(OnXGoalItemsScreenOff);
        return Task.CompletedTask;
    }

    /// <param name="tutorials">What may be explained in this level. The parameters have the boosters' older names.</param>
    public void OnLevelStarted(Dictionary<BoosterType, BoosterTutorialData> tutorials)
    {
        // Set before the limits are read, since Read looks into it.
        _known = tutorials;
        _deltaTime = 0;
        _elapsedTime = 0;
        _elapsedHoleCoveredTime = 0;
        _elapsedCompassTriggeredDelay = 0;
        _holeIsCoveredByItem = false;
        _hideMagnetTutorialInLevel = false;
        _compassBoosterTutorialIsTriggered = false;
        _timeFreezeBoosterTutorialIsTriggered = false;
        _boosterTriggerStartTime = Read(BoosterType.Magnet, "tornado_trigger_start_time", 3);
        _boosterTriggerTimeLeft = Read(BoosterType.TimeFreeze, "time_reverse_trigger_time_left", 10);
        _boosterTriggerTimeHoleCovered = Read(BoosterType.SizeIncrease, "shrinker_trigger_time", 2);
        _delayDurationAfterCompassTriggered = defaults.GetClientDefault("delay_after_compass_triggered", 1);
        SignalBus.Get<HoleGameSendGoalItemsOffScreenTargetSignal>().Invoke(Read(BoosterType.Compass, "finder_trigger_items_left", 2));
    }

    public void Tick()
    {
        // Time that passes in these cases isn't counted, so a pause or a lesson brings no offer
        // nearer. The ids are the names of the enum, as the controller saves them.
        if (!game.IsInLevel || IsActiveTutorial || !timer.IsTimerActive.Value
            || Array.TrueForAll(Enum.GetValues<BoosterType>(), type => tutorials.IsSeenFtue($"{type}")))
            return;
        // The fraction is kept for the next frame. A slow frame of 2.5 seconds, with nothing left
        // over before it, causes two looks and leaves 0.5.
        for (_deltaTime += GameHost.Current.Clock.Delta; _deltaTime >= 1; _deltaTime--)
            LookForAMoment();
    }

    private void LookForAMoment()
    {
        _elapsedTime++;
        _elapsedHoleCoveredTime = _holeIsCoveredByItem ? _elapsedHoleCoveredTime + 1 : 0;
        if (_compassBoosterTutorialIsTriggered)
            _elapsedCompassTriggeredDelay++;
        // With a start time of 3 the third look is the first to offer it. A refusal, for example
        // because the magnet is in use, ends its offers for this level.
        if (!_hideMagnetTutorialInLevel && _elapsedTime >= _boosterTriggerStartTime)
            _hideMagnetTutorialInLevel = !TryOffer(BoosterType.Magnet);
        // One offer that goes out is enough for the level, while a refused one is tried again a
        // second later.
        if (!_timeFreezeBoosterTutorialIsTriggered && time.GetRemainingTimeView() is > 0 and var left && left <= _boosterTriggerTimeLeft)
            _timeFreezeBoosterTutorialIsTriggered = TryOffer(BoosterType.TimeFreeze);
        // A refusal starts the count again: with a limit of 2, the hole must be covered for two
        // more looks.
        if (_elapsedHoleCoveredTime >= _boosterTriggerTimeHoleCovered && !TryOffer(BoosterType.SizeIncrease))
            _elapsedHoleCoveredTime = 0;
        // The delay was already counted in this look, so with a delay of 1 the first look after
        // the signal makes the offer.
        if (_compassBoosterTutorialIsTriggered && _elapsedCompassTriggeredDelay >= _delayDurationAfterCompassTriggered)
            TryOffer(BoosterType.Compass);
    }

    /// <summary>Repeated while the condition holds. Whoever listens ignores what the player has seen already.</summary>
    private bool TryOffer(BoosterType type)
    {
        if (IsActiveTutorial || boosters.IsActive(type))
            return false;
        // The controller sets IsActiveTutorial before this call returns, so a lesson that begins
        // here refuses the later offers of the same look.
        OnTutorialTriggerInvoked?.Invoke(type);
        return true;
    }

    /// <summary>
    /// Stays set until the next level starts, even if goals come back into view. A signal during a
    /// lesson, or while the compass works, isn't remembered.
    /// </summary>
    private void OnXGoalItemsScreenOff() =>
        _compassBoosterTutorialIsTriggered |= !IsActiveTutorial && !boosters.IsActive(BoosterType.Compass);

    private int Read(BoosterType type, string parameter, int usual) =>
        _known.GetValueOrDefault(type)?.AdditionalParameters?.GetValueOrDefault(parameter, usual) ?? usual;
}
