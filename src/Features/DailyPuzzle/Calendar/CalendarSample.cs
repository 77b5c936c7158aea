/*
 * Supplies a fixed month of puzzle data, with three missions and a list of won days, so that the
 * calendar page can be shown without a live event.
 */
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>The twelfth of a July in which two days were missed.</summary>
internal static class CalendarSample
{
    /// <summary>
    /// Days 1 to 11 without 3 and 8 make nine wins, matching CurrentAmount. Nine lies between 7 and
    /// 15, hence MissionIndex 1.
    /// </summary>
    public static DailyPuzzleLiveOpData July { get; } = new()
    {
        Month = 7,
        Year = 2026,
        Config = new() { Missions = [MissionOf(0, 0, 7, "None"), MissionOf(1, 7, 15, "Blue"), MissionOf(2, 15, 31, "Special")] },
        State = new("july", MissionIndex: 1, CurrentAmount: 9, DailyPuzzleStateService.EventType, Completed: false, MetaData: null, [
            1, 2, 4, 5, 6, 7, 9, 10, 11]),
    };

    /// <summary>
    /// The last reward number grows with the index: 100, 200, 300.
    /// </summary>
    private static Mission MissionOf(int index, int start, int target, string chest) => new()
    {
        MissionIndex = index,
        StartPoint = start,
        TargetPoint = target,
        Rewards = new([new GenericRewardChestData("chest", chest, [new GenericRewardData(GenericRewardData.Basic, 0, 4, 100 * (index + 1))])]),
    };
}
