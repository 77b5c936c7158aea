/*
 * Plays the puzzle that the month's configuration holds for the selected day. The same lookup,
 * Day, serves both ends of the level: SetLevelProperty builds the boards and the duration from it,
 * and OnLevelWin reads the rewards from it. Start, failure and completion are reported through one
 * flow signal, and a win is handed to WinFlow, which pays and leads the player away.
 */
using Core.Event;
using Modules.Level.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Newtonsoft.Json;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The puzzle of a day, as its month lists it.</summary>
public sealed class DailyPuzzleLevelManager : DailyLevelManager
{
    private const string Tag = "DailyPuzzleV2";
    private const int MostTries = 100;

    private IDailyPuzzleController? _dailyPuzzleController;
    private ILevelAttemptTrackingService _attemptTracking = null!;

    [Template("DailyPuzzleLevelManager")]
    public DailyPuzzleLevelManager() => new SceneObject("LevelManager").With(this);

    /// <summary>
    /// Looked up again on each read. Null if no controller was injected, or if the month or the day
    /// has no configuration, so each use has to handle null.
    /// </summary>
    private Quillfen.Nelvora.DailyPuzzle.Runtime.Level? Day =>
        _dailyPuzzleController?.GetMonthConfiguration(currentDailyQuestModel.month)?.GetDayConfiguration(currentDailyQuestModel.day);

    [Inject]
    public void Inject(ILevelAttemptTrackingService attemptTracking, IDailyPuzzleController? dailyPuzzleController = null) =>
        (_dailyPuzzleController, _attemptTracking) = (dailyPuzzleController, attemptTracking);

    public override void LevelInitialize(LevelEntranceDetails details)
    {
        base.LevelInitialize(details);
        // The day is set before AttemptStarted, so that it is already in place when the attempt
        // begins.
        _attemptTracking.CurrentDailyPuzzleDay = currentDailyQuestModel.day;
        _attemptTracking.AttemptStarted(new DailyPuzzleProgressionStrategy());
        ReportFlow("start");
    }

    protected override void SetLevelProperty(LevelEntranceDetails details)
    {
        // The boards keep the order of the configuration. Without one, levelProperty stays as it
        // came in and only an error is logged.
        if (Day is { } day)
            details.levelProperty = new LevelProperty(
                [.. day.LevelModel.Select(BoardOf)], GameRandom.Shared.Range(0, MostTries), day.Duration, isDailyQuiz: true);
        else
            Logger.Error($"There is no level configuration for day {currentDailyQuestModel.day}.", Tag);
    }

    protected override void OnLevelFailed(LevelLostEventParams lost)
    {
        ReportFlow("fail");
        base.OnLevelFailed(lost);
    }

    protected override void OnLevelCancelled(LevelCancelParams cancelled)
    {
        LevelController.LevelCancel(cancelled);
        // The flow has no step of its own for giving up: a cancelled level is reported as "fail",
        // like a lost one.
        ReportFlow("fail");
    }

    protected override void OnLevelWin(LevelWinParams won)
    {
        GenericRewardsData? rewards = null;
        // The result is assigned inside the guard, so rewards stay null if reading them throws.
        Logger.Guard(() => rewards = GetRewards(), Tag);
        if (rewards != null)
            Logger.Guard(static () => ReportFlow("completed"), Tag);
        // Runs even with null rewards: then nothing is claimed or shown, and the player goes to
        // the lobby after the wait.
        WinFlow.Begin(currentDailyQuestModel, rewards, SecondsToEnjoy);
    }

    /// <summary>Null if the day has no rewards.</summary>
    private GenericRewardsData? GetRewards()
    {
        // The configured value is turned into text and parsed as JSON. Malformed text throws,
        // which the guard in OnLevelWin catches.
        if (Day?.RewardsV2 is { } rewards)
            return JsonConvert.DeserializeObject<GenericRewardsData>($"{rewards}", new GenericRewardsJsonConverter());
        Logger.Error($"There is no rewards configuration for day {currentDailyQuestModel.day}.", Tag);
        return null;
    }

    protected override void PayForNextTry() => new LooseBlueLifeCommand().Execute();

    private static void ReportFlow(string step) => SignalBus.Get<DailyPuzzleLevelFlowSignal>().Invoke(step);

    private BoardProperty BoardOf(Quillfen.Nelvora.DailyPuzzle.Runtime.LevelModel board)
    {
        // TryParse sets id to 0 for null, empty, non-numeric or too large text: "12" loads board
        // 12, "12a" loads board 0.
        if (!int.TryParse(board.LevelId, out var id))
            Logger.Error("Can't parse LevelId property. It will load level with id 0 instead.", Tag);
        return new BoardProperty { id = id, difficulty = board.Difficulty, uniqTileCount = 0 };
    }
}
