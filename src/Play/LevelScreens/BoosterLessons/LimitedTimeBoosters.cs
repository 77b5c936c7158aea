/*
 * When a level starts, collects the boosters whose free time is still waiting and queues an action
 * that presents them in LimitedTimeBoosterTutorialPopup. The action blocks input and pauses the
 * timers of these boosters, waits until the popup is closed, and then tells each handler to go on.
 * The lists of types and times made here are matched by index in the popup. The installer at the
 * end binds these services together with the two that run the ordinary booster lessons.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Levels;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts.Actions;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Boosters;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>Hours of free boosters that came too early begin in the first level in which they can be used, and the player sees it.</summary>
public sealed class LimitedTimeBoosters(
    IBoosterInventoryService inventory, IConfigDefaultsService defaults, IPopupService popups,
    IActionSequencerService actions, ILevelRecoveryModeStateProvider recovery, IHoleGameController level)
    : GameService
{
    private const int Priority = 10;

    public override Task InitializeAsync()
    {
        Listen<LevelStartSignal>(OnLevelStarted);
        return Task.CompletedTask;
    }

    /// <summary>A bonus level has no boosters.</summary>
    private void OnLevelStarted()
    {
        // The waiting boosters are gathered only if neither of the first two conditions holds. A
        // level without a state counts as an ordinary one, and an empty list queues nothing.
        if (recovery.IsSnapshotLoaded
            || level.CurrentLevelState is { IsBonusLevel: true }
            || GetTutorialViewData() is not { SortedBoosterTypeList.Count: > 0 } data)
            return;
        // The list is fixed now, though the action may run later. It also carries a callback that
        // enables input, apart from the finally in ShowTutorial.
        var show = new RunTaskGameAction(() => ShowTutorial(data), Priority, static () => EnableInput(true));
        actions.AddAction(SequenceKind.Level, LevelGameActionCreator.CreateLevelAction(show));
    }

    /// <summary>In the order in which they are unlocked.</summary>
    private LimitedTimeBoostersTutorialViewData GetTutorialViewData()
    {
        var waiting = inventory.BoosterHandlersByKind.Values.Where(static booster => booster.ShouldShowLimitlessTimeBoosterTutorial());
        // With equal keys the boosters keep the order of the dictionary, since OrderBy is stable.
        var sorted = defaults.GetToggle("booster_improvements_on")
            ? waiting.OrderBy(static booster => booster.GetBoosterUnlockLevel())
            : waiting.OrderBy(static booster => ConvertBoosterTypeToInteger(booster.BoosterType));
        // The query runs twice, once for each list. Nothing here changes the handlers in between,
        // so a type and its time get the same index.
        return new([.. sorted.Select(static booster => booster.BoosterType)]) { Times = [.. sorted.Select(static booster => booster.TimeWaiting)] };
    }

    /// <summary>
    /// Used while the toggle is off. The size increase has 1 and the time freeze 2, and the other
    /// two use their enum number. A type without an arm throws, so a new booster needs one.
    /// </summary>
    private static int ConvertBoosterTypeToInteger(BoosterType type) => type switch
    {
        BoosterType.TimeFreeze => 2,
        BoosterType.SizeIncrease => 1,
        BoosterType.Compass or BoosterType.Magnet => (int)type,
    };

    /// <summary>Shows which boosters are free. Even if that fails, their time begins, and the level can be played.</summary>
    private async Task ShowTutorial(LimitedTimeBoostersTutorialViewData data)
    {
        // Done before the first await, so that nothing can be tapped while the popup is loading.
        EnableInput(false);
        SignalBus.Get<PreventUseBoosterSignal>().Invoke();
        foreach (var type in data.SortedBoosterTypeList)
            SignalBus.Get<BoosterButtonTimerPauseSignal>().Invoke(type, BoosterTimerStateKind.Pause);
        try
        {
            // If no popup comes back there is nothing to wait for, and the finally block follows
            // at once.
            if (await popups.ShowAsync(new ResourceAsset(LimitedTimeBoosterTutorialPopup.Address), data) is { } popup)
                await popup.UntilClosed();
        }
        finally
        {
            EnableInput(true);
            foreach (var type in data.SortedBoosterTypeList)
                inventory.GetBoosterHandler(type).ShowLimitedTimeTutorial();
            // Sent after the handlers have changed, so that buttons which ask them now see the new
            // state.
            SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        }
    }

    private static void EnableInput(bool isEnabled) => SignalBus.Get<EnableUserInputSignal>().Invoke(isEnabled);
}

[RootInstaller]
public sealed class BoosterTutorialInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Also bound as itself, because the controller asks for the class. Single makes the object
        // that ticks the same one that the controller listens to.
        container.Bind<BoosterTutorialTriggerLevelFlowHandler>().AsInterfaces().AsSelf().Single();
        container.Bind<BoosterTutorialController>().AsInterfaces().Single();
        container.Bind<LimitedTimeBoosters>().AsInterfaces().Single();
    }
}
