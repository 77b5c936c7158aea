using System.Numerics;
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>
/// Checks once a second whether a booster would help: the magnet early on, where there is something to attract; the time freeze when time is short;
/// shrinking when a thing covers the hole that would then fit; the compass when the last goals are out of sight. A lesson never interrupts a drag: it
/// starts only while no finger leads the hole, and never near a bomb.
/// </summary>
public sealed class BoosterTutorialTriggerLevelFlowHandler(
    ITimeBaseLevelTimerController timer, ITimeBaseLevelDataController time,
    IHoleGameBoosterController boosters, IConfigDefaultsService defaults, TutorialsDataModel tutorials,
    IGameMoment game, IHoleGameController level, IHoleGameConfiguration configuration)
    : GameService, ITickable
{
    private const float SecondsOfRest = 1, SecondsOutOfSight = 0.5f;

    /// <summary>If fewer than EnoughForMagnet things are within MagnetReach (in radii of the hole), the magnet would seem to do nothing.</summary>
    private const float MagnetReach = 4;
    private const int EnoughForMagnet = 5;

    /// <summary>With less time than this left, the player is only shown boosters that save time.</summary>
    private const int LastSeconds = 30;

    /// <summary>Seconds of the level between two lessons.</summary>
    private const int UntilNextLesson = 60;

    private Dictionary<BoosterType, BoosterTutorialData> _known = [];
    private float _deltaTime;
    private int _elapsedTime, _elapsedHoleCoveredTime, _elapsedCompassTriggeredDelay, _nextLesson;
    private int _boosterTriggerStartTime, _boosterTriggerTimeLeft, _boosterTriggerTimeHoleCovered, _delayDurationAfterCompassTriggered;
    private bool _compassBoosterTutorialIsTriggered, _hideMagnetTutorialInLevel, _isClockFrozen;
    private BoosterType? _offer;
    private double _lastTouch, _lastOutOfSight;

    /// <summary>The signal repeats while the goals are out of sight, so a recent one means that they still are.</summary>
    private bool AreGoalsOutOfSight => GameHost.Current.Clock.Now - _lastOutOfSight < SecondsOutOfSight;

    /// <summary>True if the thing over the hole fits after shrinking once. A larger one would waste the booster.</summary>
    private bool WouldShrinkingHelp => level.LevelView?.PlayerView.CoverFitsOnceShrunk == true;

    private bool WouldMagnetHelp =>
        !_isClockFrozen
        && time.GetRemainingTimeView() > LastSeconds
        && level is { CurrentLevelState: { Goals: { } goals } state, LevelView: { PlayerView: var hole, ItemsView: var items } }
        && goals.Values.Sum(static left => Math.Max(left.Value, 0)) >= EnoughForMagnet && state.Items.Values.Where(item =>
            !item.Consumed
            && configuration.GetConfig(item.Id) is { } config
            && item.GetNeededHoleSize(config, configuration.ScaleUpMultiplier) <= state.PlayerLevel.Value
            && items.HasItem(item.Index)
            && Vector3.Distance(items.GetItemPosition(item.Index), hole.PlayerPosition) < hole.HoleRadius * MagnetReach)
                .Skip(EnoughForMagnet - 1)
                .Any();

    public event Action<BoosterType>? OnTutorialTriggerInvoked;

    /// <summary>True while a lesson is shown, since there is only one at a time.</summary>
    public bool IsActiveTutorial { get; set; }

    public override Task InitializeAsync()
    {
        Listen<HoleGameOnXGoalItemOnScreenOffSignal>(OnXGoalItemsScreenOff);
        Listen<HoleGameBoosterActivationStateUpdateSignal>(OnFreeze, BoosterType.TimeFreeze);
        return Task.CompletedTask;
    }

    /// <param name="tutorials">What may be explained in this level. The parameters have the boosters' older names.</param>
    public void OnLevelStarted(Dictionary<BoosterType, BoosterTutorialData> tutorials)
    {
        _known = tutorials;
        _deltaTime = 0;
        _elapsedTime = 0;
        _elapsedHoleCoveredTime = 0;
        _elapsedCompassTriggeredDelay = 0;
        _nextLesson = 0;
        _compassBoosterTutorialIsTriggered = false;
        _hideMagnetTutorialInLevel = false;
        _isClockFrozen = false;
        _offer = null;
        _boosterTriggerStartTime = Read(BoosterType.Magnet, "tornado_trigger_start_time", 3);
        _boosterTriggerTimeLeft = Read(BoosterType.TimeFreeze, "time_reverse_trigger_time_left", 10);
        _boosterTriggerTimeHoleCovered = Read(BoosterType.SizeIncrease, "shrinker_trigger_time", 2);
        _delayDurationAfterCompassTriggered = defaults.GetClientDefault("delay_after_compass_triggered", 1);
        SignalBus.Get<HoleGameSendGoalItemsOffScreenTargetSignal>().Invoke(Read(BoosterType.Compass, "finder_trigger_items_left", 2));
    }

    /// <summary>Call it after a tutorial. The next one has to wait for a while.</summary>
    public void LetPlay() => _nextLesson = _elapsedTime + UntilNextLesson;

    public void Tick()
    {
        if (!game.IsInLevel || IsActiveTutorial || !timer.IsTimerActive.Value)
            return;
        for (_deltaTime += GameHost.Current.Clock.Delta; _deltaTime >= 1; _deltaTime--)
            LookForAMoment();
        var now = GameHost.Current.Clock.Now;
        if (GameHost.Current.Part<TouchInput>().IsTouched)
            _lastTouch = now;
        if (_offer is not { } type || now - _lastTouch < SecondsOfRest || level.IsBombNearOrThrown(configuration))
            return;
        _offer = null;
        // The moment may have passed since it was offered.
        if (WouldHelp(type))
            OnTutorialTriggerInvoked?.Invoke(type);
    }

    private void LookForAMoment()
    {
        if (Array.TrueForAll(Enum.GetValues<BoosterType>(), type => tutorials.IsSeenFtue($"{type}")))
            return;
        _offer = null;
        _elapsedTime++;
        _elapsedHoleCoveredTime = WouldShrinkingHelp ? _elapsedHoleCoveredTime + 1 : 0;
        _compassBoosterTutorialIsTriggered &= AreGoalsOutOfSight;
        _elapsedCompassTriggeredDelay = _compassBoosterTutorialIsTriggered ? _elapsedCompassTriggeredDelay + 1 : 0;
        if (!_hideMagnetTutorialInLevel && _elapsedTime >= _boosterTriggerStartTime)
            _hideMagnetTutorialInLevel = !TryOffer(BoosterType.Magnet);
        if (time.GetRemainingTimeView() is > 0 and var left && left <= _boosterTriggerTimeLeft)
            TryOffer(BoosterType.TimeFreeze);
        if (_elapsedHoleCoveredTime >= _boosterTriggerTimeHoleCovered && !TryOffer(BoosterType.SizeIncrease))
            _elapsedHoleCoveredTime = 0;
        if (_compassBoosterTutorialIsTriggered && _elapsedCompassTriggeredDelay >= _delayDurationAfterCompassTriggered)
            TryOffer(BoosterType.Compass);
    }

    private bool TryOffer(BoosterType type)
    {
        if (IsActiveTutorial || CheckActiveBoosterByType(type))
            return false;
        // A booster that wouldn't help now must not stop the others from being offered.
        if (_offer == null && _elapsedTime >= _nextLesson && _known.ContainsKey(type) && !tutorials.IsSeenFtue($"{type}") && WouldHelp(type))
            _offer = type;
        return true;
    }

    private bool WouldHelp(BoosterType type) => type switch
    {
        BoosterType.Compass => AreGoalsOutOfSight,
        BoosterType.TimeFreeze => true,
        BoosterType.SizeIncrease => WouldShrinkingHelp,
        BoosterType.Magnet => WouldMagnetHelp,
    };

    private void OnXGoalItemsScreenOff()
    {
        _lastOutOfSight = GameHost.Current.Clock.Now;
        _compassBoosterTutorialIsTriggered |= !IsActiveTutorial && !CheckActiveBoosterByType(BoosterType.Compass);
    }

    private void OnFreeze(HoleGameBoosterActivationStateUpdateData data) => _isClockFrozen = data.IsActive;

    private bool CheckActiveBoosterByType(BoosterType type) => boosters.GetActiveBoosters().GetValueOrDefault(type) > 0;

    private int Read(BoosterType type, string parameter, int usual) =>
        _known.GetValueOrDefault(type)?.AdditionalParameters?.GetValueOrDefault(parameter, usual) ?? usual;
}
