/*
 * Lets a developer mark days of the current month as won or not won from a calendar view. The
 * installer creates one data asset, one config and one view, which the tools then share.
 * DailyPuzzleCheats listens to the view's events, changes the list of won days in the live state,
 * refreshes the matching buttons and the progress view, and reports new wins to the tracking
 * service unless local mode is on. CheatProgressionStrategy describes the attempt that such a
 * report needs.
 */
using Modules.Level.Scripts;
using Nelvora.Core;
using Nelvora.Game.Gallery.Developers;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Cheats;

public sealed class DailyPuzzleCheatsScriptableInstaller : IDeveloperInstaller
{
    public void InstallBindings(Container container)
    {
        // The time provider is resolved during installation, so it must be bound before this
        // installer runs. Server time decides which month is invented, not the clock of the
        // device.
        var now = DateTimeOffset.FromUnixTimeMilliseconds(container.Resolve<ITimeProvider>().ServerTimeInMilliseconds);
        container.BindInstance(new DailyPuzzleDataAsset { DailyPuzzleLiveOpData = DailyPuzzleCheatRegistry.MakeTestMonth(now) });
        container.BindInstance(new DailyPuzzleCheatsConfig());
        container.BindInstance(new CheatCalendarView());
        container.Bind<DailyPuzzleCheats>().AsInterfaces().AsSelf().Single();
        container.Bind<DailyPuzzleCheatRegistry>().AsInterfaces().Single();
    }
}

public sealed class DailyPuzzleCheatsConfig
{
    /// <summary>True if wins stay on this device and aren't sent to the backend.</summary>
    public bool UseLocalDataOnly { get; set; }
}

/// <summary>Wins days of the puzzle without playing them, and takes them back.</summary>
public sealed class DailyPuzzleCheats : IDeveloperTool
{
    /// <summary>
    /// Used as both end and duration, which agree because the attempt starts at 0.
    /// </summary>
    private const int AttemptSeconds = 600;

    private readonly DailyPuzzleController _dailyPuzzleController;
    private readonly CheatCalendarView _cheatCalendarView;
    private readonly ILevelAttemptTrackingService _levelAttemptTrackingService;
    private readonly DailyPuzzleCheatsConfig _dailyPuzzleCheatsConfig;

    public DailyPuzzleCheats(
        DailyPuzzleController dailyPuzzleController, CheatCalendarView cheatCalendarView, DailyPuzzleCheatsConfig dailyPuzzleCheatsConfig,
        ILevelAttemptTrackingService levelAttemptTrackingService)
    {
        _dailyPuzzleController = dailyPuzzleController;
        _cheatCalendarView = cheatCalendarView;
        _levelAttemptTrackingService = levelAttemptTrackingService;
        _dailyPuzzleCheatsConfig = dailyPuzzleCheatsConfig;
        cheatCalendarView.Close();
        cheatCalendarView.CheatDayCompleted += OnCheatDayCompleted;
        cheatCalendarView.AllDaysUnlocked += UnlockAllDays;
        cheatCalendarView.LocalDataOnlyToggled += () => UseLocalDataOnly = !UseLocalDataOnly;
    }

    public string Name => "Puzzle: win days";

    public bool UseLocalDataOnly
    {
        get => _dailyPuzzleCheatsConfig.UseLocalDataOnly;
        // Stores the value first and passes the same value on, so the view shows what the config
        // holds.
        set => _cheatCalendarView.ShowLocalDataOnly(_dailyPuzzleCheatsConfig.UseLocalDataOnly = value);
    }

    public void Open(SceneObject place)
    {
        // The view is attached once, to the first place that opens it. Later calls find a parent
        // and only show it again.
        if (_cheatCalendarView.SceneObject.Parent == null)
            place.Add(_cheatCalendarView.SceneObject);
        ShowCalendarCheat();
    }

    public void ShowCalendarCheat()
    {
        _cheatCalendarView.SceneObject.Active = true;
        // Without a current month both arguments are null.
        _cheatCalendarView.Init(_dailyPuzzleController.CurrentLiveOp?.StartingMonth, _dailyPuzzleController.CurrentLiveOp?.Data);
    }

    /// <summary>
    /// Works on the active buttons and the cheat view only. The list of won days in the state isn't
    /// touched here.
    /// </summary>
    public void UnlockAllDays()
    {
        foreach (var button in _dailyPuzzleController.DailyPuzzleButtons.Where(static button => button.IsActive))
            button.UpdateData(completed: false, force: true);
        _cheatCalendarView.ResetAllButtons();
    }

    private void OnCheatDayCompleted(int day, bool completed)
    {
        // Leaves if there is no current month or it has no state. Otherwise days is the state's
        // own list, so adding and removing below changes the live progress directly.
        if (_dailyPuzzleController.CurrentLiveOp?.Data.State is not { DynamicDataPerEvent: var days } state)
            return;
        if (!completed)
        {
            // Taking a day back is a local change and is not reported. Removing a day that isn't
            // in the list does nothing.
            days.Remove(day);
        }
        else if (!days.Contains(day))
        {
            // The check above keeps each day in the list once and reports it once. With days 3 and
            // 5 won, winning 5 again adds and sends nothing, but the buttons are still refreshed.
            days.Add(day);
            if (!UseLocalDataOnly)
                SendDayCompleted(day);
        }
        foreach (var button in _dailyPuzzleController.DailyPuzzleButtons.Where(button => button.IsActive && button.Day == day))
            button.UpdateData(completed, force: false);
        _dailyPuzzleController.ProgressView?.UpdateData(state, animate: false, migrated: false).Forget();
    }

    /// <summary>
    /// Starts an attempt and reports its success straight away, with invented times and no
    /// features, for the given day.
    /// </summary>
    private void SendDayCompleted(int day)
    {
        _levelAttemptTrackingService.AttemptStarted(new CheatProgressionStrategy());
        _levelAttemptTrackingService.AttemptDailyPuzzleSucceedLevel(
            new JObject
            {
                ["attemptStart"] = 0,
                ["attemptEnd"] = AttemptSeconds,
                ["attemptDurationSec"] = AttemptSeconds,
                ["features"] = new JObject(),
            },
            day);
    }
}

/// <summary>An invented attempt.</summary>
public sealed class CheatProgressionStrategy : IProgressionLevelStrategy
{
    private const int MostLevels = 1000;

    public GameState GameState => GameState.NORMALSEQUENCE;
    public string GetProgressionType() => "regular";
    /// <summary>
    /// Draws a new number at each call, so two reads of the same strategy can differ.
    /// </summary>
    public int GetProgressionLevel() => GameRandom.Shared.Range(0, MostLevels);
}
