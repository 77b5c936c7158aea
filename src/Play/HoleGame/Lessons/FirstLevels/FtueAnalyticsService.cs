/*
 * Turns loading, level and tutorial signals into ftue_step_completed events. Begin and Finish
 * share one start time, so a single step is timed at once, and a second Begin replaces the start
 * of the first. Steps that aren't timed go straight to ReportStep and leave the clock as it is.
 */
using Core.Analytics;
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Modules.Analytics.Scripts.Config;
using Modules.Analytics.Scripts.Model;
using Modules.HoleGame.Runtime.Tutorials;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.TriggerResolver.Signals;
using static Modules.HoleGame.Runtime.Tutorials.HoleGameTutorialConst;

namespace Modules.Analytics.Scripts.Services;

/// <summary>Reports how far new players come, and how long each step takes them.</summary>
public sealed class FtueAnalyticsService(EventMaker events, ILogger logger, IUserInfo userInfo, ITimeProvider time)
    : FeatureReporter(events, logger, "Global")
{
    /// <summary>Only the first nine levels are reported.</summary>
    private const int LastProgress = 8;

    /// <summary>Seconds of the server's time; 0 while no step is timed.</summary>
    private decimal _durationStartedTime;

    /// <summary>
    /// Dividing by a decimal keeps the fraction: 5250 milliseconds are 5.25 seconds.
    /// </summary>
    private decimal Now => time.ServerTimeInMilliseconds / 1000m;

    public override Task InitializeAsync()
    {
        Listen<FtueStepCompletedAnalyticSignal>(OnStep);
        Listen<HoleGameTutorialAnalyticsSignal>((string step) => ReportStep(NameOf(step)));
        Listen<PreLevelWinSignal>((int progress, int level, LevelDifficulty _) => OnWin(progress, level));
        EventManager.LevelStartEvent += OnLevelStart;
        // Loading is timed only in the first session after the install; the listeners above are
        // attached in every session.
        if (!userInfo.IsFirstSessionAfterInstall)
            return Task.CompletedTask;
        Listen<LoadingStartedSignal>(() => Begin("first_loading_started", isUrgent: true));
        Listen<LoadingFinishedSignal>(() => Finish("first_loading_completed", isUrgent: true));
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // This event was attached with +=, so it has to be detached by hand with the same method.
        EventManager.LevelStartEvent -= OnLevelStart;
        return base.DeinitializeAsync();
    }

    private void OnLevelStart(LevelEntranceDetails details)
    {
        // Progress counts from 0 and the names from 1: progress 0 gives level_1_started, and 8
        // gives level_9_started.
        if (PlayerData.Progress <= LastProgress)
            Begin($"level_{PlayerData.Progress + 1}_started");
    }

    private void OnWin(int progress, int level)
    {
        if (progress > LastProgress)
            return;
        // The last reported level gets a name of its own. A win at progress 8 finishes
        // ftue_end_screen with its duration and then reports ftue_completed, while a win at
        // progress 9 has already returned above.
        Finish(progress == LastProgress ? "ftue_end_screen" : $"level_{level}_completed");
        if (progress == LastProgress)
            Report("ftue_completed");
    }

    private void OnStep(FtueEventData step)
    {
        // The sender chooses through the event type whether a step starts the clock, stops it or
        // leaves it alone. Only the first two are sent as urgent.
        if (step.EventType == FtueEventType.TimerStarterEvent)
            Begin(step.EventParameterName, isUrgent: true);
        else if (step.EventType == FtueEventType.TimerFinisherEvent)
            Finish(step.EventParameterName, isUrgent: true);
        else
            ReportStep(step.EventParameterName);
    }

    private void Begin(string name, bool isUrgent = false)
    {
        _durationStartedTime = Now;
        ReportStep(name, isUrgent: isUrgent);
    }

    private void Finish(string name, bool isUrgent = false)
    {
        // The duration must be taken before the start is reset. A start at 100.5 and an end at
        // 103.756 give 3.26 seconds.
        ReportStep(name, Math.Round(Now - _durationStartedTime, 2), isUrgent);
        _durationStartedTime = 0;
    }

    /// <summary>
    /// A step without a duration is sent without that parameter, not with 0.
    /// </summary>
    private void ReportStep(string name, decimal? duration = null, bool isUrgent = false) =>
        Try(name, () => CreateEvent("ftue_step_completed").AddParam("name", name).AddParamIfNotNull("duration", duration).Send(isUrgent));

    /// <summary>
    /// Translates the steps' internal names into those of the reports. An unknown step throws, so a
    /// new constant that is sent with HoleGameTutorialAnalyticsSignal needs a line here.
    /// </summary>
    private static string NameOf(string step) => step switch
    {
        MovementImpression => "how_to_move_the_hole_impression",
        MovementDetected => "how_to_move_the_hole_click",
        XpIncrease => "consume_items_to_increase_hole_impression",
        SizeIncrease => "hole_increased_impression",
        GoalImpression => "goal_msg_impression",
        GoalReached => "goal_reached_impression",
        GoalClicked => "goal_reached_click",
        TimeLevelImpression => "timer_intro_impression",
        TimeLevel => "timer_intro_click",
        SizeIncreaseImpression => "size_increased_impression",
        SizeIncreaseClicked => "size_increased_clicked",
        BonusLevelTimerTutorialId => "bonus_level_timer_impression",
        _ => throw new ArgumentOutOfRangeException(nameof(step), step, "Nobody has given this step a name."),
    };
}
