namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Days that were won in the calendar of an older version.</summary>
public sealed partial class DailyPuzzleController
{
    /// <summary>Fills the bar from one milestone to the next.</summary>
    public async Task SwitchToMigratedMonth()
    {
        if (_dailyPuzzleProgressView is not { } bar
            || GetMirgatedMonth() is not { Data: { State: { } state, Config.Missions: { Count: > 0 } missions } data })
            return;
        UpdateMonth(data.Month);
        await bar.UpdateData(UpTo(0, 0), animate: false, migrated: true);
        // After the last mission, the index is one past the end.
        for (var i = 0; i <= Math.Min(state.MissionIndex, missions.Count - 1); i++)
        {
            var (index, mission) = (i, missions[i]);
            HoldLobby();
            if (state.DynamicDataPerEvent.Count >= mission.TargetPoint)
                rewards.QueueMissionCompleted(data, mission);
            await ShowClaim(() => bar.UpdateData(UpTo(index, Math.Min(mission.TargetPoint, state.CurrentAmount)), animate: true, migrated: true));
        }
        UpdateMonth(DailyPuzzleLiveOps.ContainsKey(CurrentDate.Month) ? CurrentDate.Month : Latest.Data.Month);

        DailyPuzzleProgressStateData UpTo(int mission, int amount) => state with
        {
            MissionIndex = mission,
            CurrentAmount = amount,
            DynamicDataPerEvent = [.. state.DynamicDataPerEvent.Take(amount)],
            Extension = null,
        };
    }

    /// <summary>The migrated month: its won days came from the older calendar.</summary>
    private DailyPuzzleLiveOp? GetMirgatedMonth() => DailyPuzzleLiveOps.Values.FirstOrDefault(static month => month.Data.State?.IsMigrated == true);
}
