/*
 * Writes the id and the current step of the calendar's streak into a report's parameters, and
 * leaves them untouched if the game has another kind of streak, none is active or its event has no
 * id.
 */
using Core.Analytics;
using Core.NewInitializationFlow;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>Adds the calendar's streak to every report, while there is one.</summary>
public sealed class WinStreakEventKeys(WinStreakService streak) : IEventKeys
{
    public void AddTo(Dictionary<string, object?> parameters)
    {
        // The checks run from left to right, so the event is built only for an active streak.
        if (LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind != WinStreakKind.Calendric || !streak.IsActive
            || streak.CreateOnlineSpecialEventStat(WinStreakReporter.Action, WinStreakReporter.Theme).eventId is not { Length: > 0 } id)
            return;
        parameters["fortune_path_event_id"] = parameters["fortune_path_configuration_id"] = id;
        parameters["fortune_path_step"] = streak.GetCurrentWinStreak();
    }
}
