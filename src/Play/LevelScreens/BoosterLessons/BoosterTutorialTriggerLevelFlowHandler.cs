using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>
/// Looks once in each second of a level for the moment at which a booster would help: the magnet soon, the freeze when time is
/// short, the shrinking when something lies on the hole that doesn't fit, the compass when the last goals are out of sight.
/// Nobody is torn out of a drag: the lesson comes when no finger leads the hole.
/// </summary>
public sealed class BoosterTutorialTriggerLevelFlowHandler(
    ITimeBaseLevelTimerController timer, ITimeBaseLevelDataController time, IHoleGameBoosterController boosters, IConfigDefaultsService defaults, TutorialsDataModel tutorials)
    : GameService, ITickable
{
    private Dictionary<BoosterType, BoosterTutorialData> _known = [];
    private float _deltaTime;
    private int _elapsed, _covered, _sinceLastGoals, _startTime, _timeLeft, _coveredTime, _compassDelay;
    private bool _isCovered, _areLastGoalsHidden, _isMagnetOver;
    private BoosterType? _offer;

    public event Action<BoosterType>? OnTutorialTriggerInvoked;

    /// <summary>One lesson at a time.</summary>
    public bool IsActiveTutorial { get; set; }

    public override Task InitializeAsync()
    {
        Listen<OnHoleStartCoveredByItemSignal>(OnCovered);
        Listen<OnHoleEndCoveredByItemSignal>(OnFreed);
        Listen<HoleGameOnXGoalItemOnScreenOffSignal>(OnXGoalItemsScreenOff);
        return Task.CompletedTask;
    }

    /// <param name="tutorials">What may be explained in this level. The parameters have the boosters' older names.</param>
    public void OnLevelStarted(Dictionary<BoosterType, BoosterTutorialData> tutorials)
    {
        _known = tutorials;
        (_deltaTime, _elapsed, _covered, _sinceLastGoals) = (0, 0, 0, 0);
        (_isCovered, _areLastGoalsHidden, _isMagnetOver, _offer) = (false, false, false, null);
        _startTime = Read(BoosterType.Magnet, "tornado_trigger_start_time", 3);
        _timeLeft = Read(BoosterType.TimeFreeze, "time_reverse_trigger_time_left", 10);
        _coveredTime = Read(BoosterType.SizeIncrease, "shrinker_trigger_time", 2);
        _compassDelay = defaults.GetClientDefault("delay_after_compass_triggered", 1);
        SignalBus.Get<HoleGameSendGoalItemsOffScreenTargetSignal>().Invoke(Read(BoosterType.Compass, "finder_trigger_items_left", 2));
    }

    public void Tick()
    {
        if (LevelManager.Instance?.levelState != LevelState.InLevel || IsActiveTutorial || !timer.IsTimerActive.Value)
            return;
        for (_deltaTime += GameHost.Current.Clock.Delta; _deltaTime >= 1; _deltaTime--)
            LookForAMoment();
        if (_offer is not { } type || GameHost.Current.Part<TouchInput>().Touches.Count > 0)
            return;
        _offer = null;
        OnTutorialTriggerInvoked?.Invoke(type);
    }

    private void LookForAMoment()
    {
        if (Array.TrueForAll(Enum.GetValues<BoosterType>(), type => tutorials.IsSeenFtue($"{type}")))
            return;
        _offer = null;
        _elapsed++;
        _covered = _isCovered ? _covered + 1 : 0;
        _sinceLastGoals += _areLastGoalsHidden ? 1 : 0;
        if (!_isMagnetOver && _elapsed >= _startTime)
            _isMagnetOver = !TryOffer(BoosterType.Magnet);
        if (time.GetRemainingTimeView() is > 0 and var left && left <= _timeLeft)
            TryOffer(BoosterType.TimeFreeze);
        if (_covered >= _coveredTime && !TryOffer(BoosterType.SizeIncrease))
            _covered = 0;
        if (_areLastGoalsHidden && _sinceLastGoals >= _compassDelay)
            TryOffer(BoosterType.Compass);
    }

    private bool TryOffer(BoosterType type)
    {
        if (IsActiveTutorial || boosters.GetActiveBoosters().GetValueOrDefault(type) > 0)
            return false;
        if (_known.ContainsKey(type) && !tutorials.IsSeenFtue($"{type}"))
            _offer ??= type;
        return true;
    }

    private void OnCovered() => _isCovered = true;
    private void OnFreed() => _isCovered = false;
    private void OnXGoalItemsScreenOff() => _areLastGoalsHidden |= !IsActiveTutorial && boosters.GetActiveBoosters().GetValueOrDefault(BoosterType.Compass) <= 0;

    private int Read(BoosterType type, string parameter, int usual) => _known.GetValueOrDefault(type)?.AdditionalParameters?.GetValueOrDefault(parameter, usual) ?? usual;
}
