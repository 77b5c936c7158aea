using Core.Event;
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Levels;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Lobby.Tutorials;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>Explains each booster of a level once: everything stands still until the player taps it, and that time it costs nothing.</summary>
public sealed class BoosterTutorialController(
    IBoosterTutorialTriggerService triggers, BoosterTutorialTriggerLevelFlowHandler moments, IConfigDefaultsService defaults,
    TutorialsDataModel seen, IBoosterInventoryService inventory, ILevelRecoveryModeStateProvider recovery, ILogger logger)
    : GameService, ITutorialFlowService, ILevelRecoveryStateCustomData
{
    private Dictionary<BoosterType, BoosterTutorialData> _boosterTutorialsDataByType = [];
    private BoosterType? _explained;
    private bool _tutorialTriggeredInAttempt, _isBonusLevel;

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
        foreach (var type in Enum.GetValues<BoosterType>())
            Listen<HoleGameBoosterActivationStateUpdateSignal>((HoleGameBoosterActivationStateUpdateData _) => OnUsed(type), type);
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

    private void OnLevelInitialized(LevelEntranceDetails details)
    {
        _tutorialTriggeredInAttempt = WasTutorialAlreadyTriggeredForAttempt;
        _isBonusLevel = details.levelProperty?.IsBonusLevel == true;
        _boosterTutorialsDataByType = [];
    }

    /// <summary>Prepares the level's lessons. A bonus level has none, since it is played without boosters.</summary>
    private void OnLevelStarted()
    {
        _boosterTutorialsDataByType = _tutorialTriggeredInAttempt || _isBonusLevel ? [] : triggers.GetBoosterTutorialsDataByType();
        CheckOfUnlockBoosterInLevel();
        if (TriggeredBoosterTutorialsIsActive)
            moments.OnLevelStarted(_boosterTutorialsDataByType);
        else if (triggers.TryGetBoosterTutorialRuntimeData(out var data))
        {
            StartTutorialFromTrigger(data.BoosterType);
            // A player who has already had the lesson gets the booster without it.
            if (triggers.TryActivateTutorial(data.BoosterType))
                SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        }
    }

    private void CheckOfUnlockBoosterInLevel()
    {
        if (_boosterTutorialsDataByType.Keys.Order()
            .Select(inventory.GetBoosterHandler)
            .FirstOrDefault(static booster => booster.IsUnlockLevel()) is { } unlocked)
            SignalBus.Get<BoosterUnlockedSignal>().Invoke(new(unlocked.BoosterType));
    }

    /// <summary>Ends the need for a lesson if the player has used the booster without help.</summary>
    private void OnUsed(BoosterType type)
    {
        if (IsTutorialActive($"{type}"))
            SaveTutorialAsShown($"{type}");
    }

    private void StartTutorialFromTrigger(BoosterType type)
    {
        if (!_boosterTutorialsDataByType.TryGetValue(type, out var lesson) || !IsTutorialActive($"{type}"))
            return;
        var isFreeAnyway = inventory.GetBoosterHandler(type).IsUnlockLevel();
        if (TriggeredBoosterTutorialsIsActive && !isFreeAnyway)
            inventory.GetBoosterHandler(type).EnableToggleTriggeredTutorialFreeState(true);
        if (!triggers.TryActivateTutorial(type))
            return;
        if (TriggeredBoosterTutorialsIsActive)
            SignalBus.Get<BoosterTutorialTriggerMatchedSignal>().Invoke(type);
        SaveTutorialAsShown($"{type}");
        moments.IsActiveTutorial = true;
        _tutorialTriggeredInAttempt = true;
        _explained = type;
        StartTutorialAsync(type, lesson).Forget();
        GiveWayToFinger().Forget();
    }

    /// <summary>If a finger returns to the board, it goes on leading the hole, and the lesson waits for another time.</summary>
    private async Task GiveWayToFinger()
    {
        var (clock, touch) = (GameHost.Current.Clock, GameHost.Current.Part<TouchInput>());
        var end = clock.UnscaledNow + GameHost.Current.Part<Pointer>().Reaction;
        await Wait.Until(() => clock.UnscaledNow >= end || touch.IsTouched);
        if (clock.UnscaledNow < end)
            BreakOff();
    }

    /// <summary>Puts the lesson off, since a player who drags on while it is shown wants to play now.</summary>
    private void PutOff()
    {
        moments.LetPlay();
        BreakOff();
    }

    /// <summary>
    /// Things that fell into the hole before the lesson can still end the level. The lesson would then cover what follows, so it is put off.
    /// </summary>
    private void BreakOff()
    {
        if (_explained is not { } type)
            return;
        seen.SetFtueState($"{type}", false);
        _tutorialTriggeredInAttempt = false;
        SignalBus.Get<AbortTutorialSignal>().Invoke($"{type}");
    }

    /// <summary>Shows the lesson. Even if it fails, the level goes on.</summary>
    private async Task StartTutorialAsync(BoosterType type, BoosterTutorialData lesson)
    {
        SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        SignalBus.Get<HoleGameSetJoystickMovementActiveSignal>().Invoke(false);
        SignalBus.Get<BoosterTutorialPopupOpenedSignal>().Invoke(type);
        try
        {
            var tutorial = new TutorialWrapper(
                this, lobbyTutorialCanvasRef: null, $"{type}", new BoosterLessonHandler(type, lesson.LocalizationKey, PutOff));
            await tutorial.ShowTutorialView();
            await tutorial.Ended;
            if (!IsTutorialActive($"{type}"))
                moments.LetPlay();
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
            SignalBus.Get<BoosterTutorialButtonClickedSignal>().Invoke(type);
            SignalBus.Get<HoleGameSetJoystickMovementActiveSignal>().Invoke(true);
            SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        }
    }
}
