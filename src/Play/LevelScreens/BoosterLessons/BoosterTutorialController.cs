using Core.Event;
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Levels;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Tutorial;
using UI.PopUpNs;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>
/// Explains a booster: everything stands still until the player taps it, and that time it costs nothing. This happens once, when the booster would
/// help. Without the toggle "triggered_booster_ftue" it happens at the start of the level that unlocks the booster.
/// </summary>
public sealed class BoosterTutorialController(
    IBoosterTutorialTriggerService triggers, BoosterTutorialTriggerLevelFlowHandler moments, IConfigDefaultsService defaults,
    TutorialsDataModel seen, IBoosterInventoryService inventory, IActionSequencerService actions, ILevelRecoveryModeStateProvider recovery,
    ILogger logger)
    : GameService, ITutorialFlowService, ILevelRecoveryStateCustomData
{
    /// <summary>After the lessons about new things on the board.</summary>
    private const int Priority = 10;

    private Dictionary<BoosterType, BoosterTutorialData> _boosterTutorialsDataByType = [];
    private BoosterType? _explained;
    private bool _isDue, _tutorialTriggeredInAttempt, _isHoleHeld;

    public string LevelRecoveryDomain => "BoosterTutorial";
    public bool IsSupportedInOfflineMode => true;

    private bool TriggeredBoosterTutorialsIsActive => defaults.GetToggle("triggered_booster_ftue");
    private bool WasTutorialAlreadyTriggeredForAttempt =>
        recovery.IsSnapshotLoaded && recovery.TryLoadGameStateData<bool>(LevelRecoveryDomain, out var was) && was;

    public override Task InitializeAsync()
    {
        EventManager.LevelInitializeEvent += OnLevelInitialized;
        moments.OnTutorialTriggerInvoked += StartTutorialFromTrigger;
        Listen<HoleGamePlayScreenActivateCompleted>(OnLevelStarted);
        Listen<HoleGameLostSignal>((HoleGameLoseReason _) => BreakOff());
        Listen<HoleGameGoalsReachedSignal>((float _) => BreakOff());
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        EventManager.LevelInitializeEvent -= OnLevelInitialized;
        moments.OnTutorialTriggerInvoked -= StartTutorialFromTrigger;
        return base.DeinitializeAsync();
    }

    public JToken Serialize() => _tutorialTriggeredInAttempt;

    public bool IsTutorialActive(string tutorialId) => !seen.IsSeenFtue(tutorialId);
    public void SaveTutorialAsShown(string tutorialId) => seen.SetFtueState(tutorialId, true);
    public string[] GetTutorialIdList() => Enum.GetNames<BoosterType>();

    /// <summary>Holds the hole until the lesson. A bonus level has none, since it is played without boosters.</summary>
    private void OnLevelInitialized(LevelEntranceDetails details)
    {
        // The hole of the last level has gone, and its hold with it.
        _isHoleHeld = false;
        _tutorialTriggeredInAttempt = WasTutorialAlreadyTriggeredForAttempt;
        _boosterTutorialsDataByType = details.levelProperty?.IsBonusLevel == true || _tutorialTriggeredInAttempt ? [] : GetLessons();
        _isDue = _boosterTutorialsDataByType.Count > 0;
        if (_isDue)
            HoldHole(true);
    }

    private Dictionary<BoosterType, BoosterTutorialData> GetLessons() =>
        TriggeredBoosterTutorialsIsActive ? triggers.GetBoosterTutorialsDataByType()
        : triggers.TryGetBoosterTutorialRuntimeData(out var first) ? new() { [first.BoosterType] = first.BoosterTutorialData }
        : [];

    private void OnLevelStarted()
    {
        if (_tutorialTriggeredInAttempt)
            UnlockExplained();
        if (!_isDue)
            return;
        CheckOfUnlockBoosterInLevel();
        if (TriggeredBoosterTutorialsIsActive)
        {
            HoldHole(false);
            moments.OnLevelStarted(_boosterTutorialsDataByType);
            return;
        }
        _isDue = false;
        // More than one only if the toggle has changed since the level was loaded.
        var type = _boosterTutorialsDataByType.Keys.First();
        actions.AddAction(SequenceKind.Level, new RunTaskGameAction(() => StartTutorialOnBoard(type), Priority, BreakOff));
    }

    /// <summary>An interrupted level begins behind its settings.</summary>
    private async Task StartTutorialOnBoard(BoosterType type)
    {
        await Wait.Until(static () => UIContainer.Instance?.screenManager?.Peek() is not PopUp);
        await StartTutorial(type);
    }

    /// <summary>The play screen locks it each time it opens.</summary>
    private void UnlockExplained()
    {
        if (triggers.TryGetBoosterTutorialRuntimeData(out var first) && triggers.TryActivateTutorial(first.BoosterType))
            SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
    }

    private void CheckOfUnlockBoosterInLevel()
    {
        if (_boosterTutorialsDataByType.Keys.Order()
            .Select(inventory.GetBoosterHandler)
            .FirstOrDefault(static booster => booster.IsUnlockLevel()) is { } unlocked)
            SignalBus.Get<BoosterUnlockedSignal>().Invoke(new(unlocked.BoosterType));
    }

    private void StartTutorialFromTrigger(BoosterType type)
    {
        if (IsTutorialActive($"{type}"))
            StartTutorial(type).Forget();
    }

    private async Task StartTutorial(BoosterType type)
    {
        if (!_boosterTutorialsDataByType.TryGetValue(type, out var lesson))
            return;
        if (TriggeredBoosterTutorialsIsActive && !inventory.GetBoosterHandler(type).IsUnlockLevel())
            inventory.GetBoosterHandler(type).EnableToggleTriggeredTutorialFreeState(true);
        if (!triggers.TryActivateTutorial(type))
        {
            HoldHole(false);
            return;
        }
        if (TriggeredBoosterTutorialsIsActive)
            SignalBus.Get<BoosterTutorialTriggerMatchedSignal>().Invoke(type);
        SaveTutorialAsShown($"{type}");
        moments.IsActiveTutorial = true;
        _isDue = false;
        _tutorialTriggeredInAttempt = true;
        _explained = type;
        await StartTutorialAsync(type, lesson);
    }

    /// <summary>Things that fell into the hole before the lesson can still end the level. The lesson would then cover what follows.</summary>
    private void BreakOff()
    {
        if (_explained is { } type)
            SignalBus.Get<AbortTutorialSignal>().Invoke($"{type}");
    }

    /// <summary>Shows the lesson. Even if it fails, the level goes on.</summary>
    private async Task StartTutorialAsync(BoosterType type, BoosterTutorialData lesson)
    {
        SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        HoldHole(true);
        SignalBus.Get<BoosterTutorialPopupOpenedSignal>().Invoke(type);
        try
        {
            var tutorial = new TutorialWrapper(this, lobbyTutorialCanvasRef: null, $"{type}", new BoosterLessonHandler(type, lesson.LocalizationKey));
            await tutorial.ShowTutorialView();
            await tutorial.Ended;
        }
        catch (Exception error)
        {
            logger.Error($"Something went wrong with starting tutorial for {type} Exception: {error}", "Global");
        }
        finally
        {
            moments.IsActiveTutorial = false;
            _explained = null;
            inventory.GetBoosterHandler(type).EnableToggleTriggeredTutorialFreeState(false);
            SignalBus.Get<BoosterTutorialEndedSignal>().Invoke(type);
            HoldHole(false);
            SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        }
    }

    /// <summary>The hole counts its holds, so each is given once, and taken back once.</summary>
    private void HoldHole(bool isHeld)
    {
        if (_isHoleHeld == isHeld)
            return;
        _isHoleHeld = isHeld;
        SignalBus.Get<HoleGameSetJoystickMovementActiveSignal>().Invoke(!isHeld);
    }
}
