using Core.Analytics;
using Nelvora.Game.Analytics;
using static Modules.HoleGame.Runtime.Tutorials.HoleGameTutorialConst;

namespace Modules.HoleGame.Runtime.Tutorials;

/// <summary>Reports how far new players come.</summary>
public sealed class FtueAnalyticsService(EventMaker events) : AnalyticsServiceBase(events)
{
    public override Task InitializeAsync()
    {
        Listen<HoleGameTutorialAnalyticsSignal>(Report);
        return Task.CompletedTask;
    }

    private void Report(string step) => CreateEvent("ftue_step_completed").AddParam("name", NameOf(step)).Send();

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
