namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>The part about won days and their rewards.</summary>
public sealed partial class DailyPuzzleController
{
    /// <summary>News that came before there was a calendar.</summary>
    private DailyPuzzleServerStatesData? _heldProgress;
    private bool _isClaiming;

    /// <summary>
    /// Locks the lobby until the player has received a prize. Popups above the lobby still react, since the player must be able to close them.
    /// </summary>
    public void HoldLobby() => screens.MakeUiNotInteractable(this);
    public void ReleaseLobby() => screens.MakeUiInteractable(this);

    /// <summary>Days and a prize whose show was missed, because the player had left the page or the game.</summary>
    public void ShowMissedClaim() => UpdateProgressBar().Forget();

    private void OnCheckMarkArrived() => UpdateProgressBar().Forget();

    private Task UpdateProgressBar()
    {
        if (CurrentLiveOp?.Data.State is { } state && !IsHeldBack(state))
            return ShowClaim(() => _dailyPuzzleProgressView?.UpdateData(state, animate: true, migrated: false) ?? Task.CompletedTask);
        ReleaseLobby();
        return Task.CompletedTask;
    }

    private async Task ShowClaim(Func<Task> before)
    {
        _isClaiming = true;
        try
        {
            await before();
            await rewards.PlayClaimAnimation();
        }
        finally
        {
            _isClaiming = _isComingBack = false;
            ReleaseLobby();
        }
    }

    /// <summary>True for the progress of a calendar that the player hasn't been shown yet.</summary>
    private bool IsHeldBack(DailyPuzzleProgressStateData state) => state.IsMigrated && !firstSteps.HasFtueBeenShown;

    private void TakeHeldProgress()
    {
        if (_heldProgress is not { } held)
            return;
        _heldProgress = null;
        UpdateProgressData(held);
    }

    private void UpdateProgressData(DailyPuzzleServerStatesData? data)
    {
        if (data == null)
        {
            logger.Error("Invalid state received for daily puzzle live op", "daily-puzzle");
            return;
        }
        if (CurrentLiveOp == null)
        {
            _heldProgress = data;
            return;
        }
        foreach (var state in data.Events.Select(static month => month.State).OfType<DailyPuzzleProgressStateData>())
        {
            if (IsHeldBack(state))
                return;
            if (DailyPuzzleLiveOps.Values.FirstOrDefault(month => month.Id == state.EventId) is not { } month)
                continue;
            Reward(month.Data, state);
            // The player may have turned the page since the win.
            month.TakeState(state);
        }
        // A message that doesn't know this month takes nothing from it.
        if (data.Events.Find(month => month.State?.EventId == CurrentLiveOp.Id)?.State is not { } current)
            return;
        CurrentLiveOp.Data.State = current;
        OnDataSourceUpdated(current);
    }

    /// <summary>
    /// These days are in the list of events, but may be new to this device: the game was closed before the backend
    /// had reported them, or the answer got lost.
    /// </summary>
    internal void TakeWonDays(DailyPuzzleLiveOp month)
    {
        if (month.Data.State is not { } state || IsHeldBack(state))
            return;
        PayUpTo(state.CurrentAmount, month.Data);
        if (month == CurrentLiveOp)
            OnDataSourceUpdated(state);
    }

    /// <summary>With the days whose report still waits for a connection: if they were open, they would pay again.</summary>
    internal DailyPuzzleProgressStateData WithUnsentDays(DailyPuzzleProgressStateData state) =>
        state with { DynamicDataPerEvent = [.. state.DynamicDataPerEvent.Union(unsentDays.Of(state.EventId))] };

    private void OnDataSourceUpdated(DailyPuzzleProgressStateData state)
    {
        state = WithUnsentDays(state);
        foreach (var button in _dailyPuzzleButtons)
            button.UpdateData(state.DynamicDataPerEvent.Contains(button.Day), force: false);
        // The chosen day was won in the meantime, so another one is chosen.
        if (state.DynamicDataPerEvent.Contains(CurrentSelectedDay.Day))
            _shown.Day = default;
    }

    private void Reward(DailyPuzzleLiveOpData month, DailyPuzzleProgressStateData state)
    {
        if (month.State?.CurrentAmount >= state.CurrentAmount)
            return;
        PayUpTo(state.CurrentAmount, month);
        if (month.Config?.Missions.Exists(mission => mission.TargetPoint == state.CurrentAmount) != true)
            return;
        SignalBus.Get<DailyPuzzleMissionCompleteSignal>().Invoke();
        if (state.IsFull(new DateTime(month.Year, month.Month, 1)))
            SignalBus.Get<DailyPuzzleMonthCompletedSignal>().Invoke();
    }

    /// <summary>An earlier answer may have been lost on the way.</summary>
    private void PayUpTo(int wonDays, DailyPuzzleLiveOpData month)
    {
        foreach (var mission in month.Config?.Missions.Where(mission => mission.TargetPoint <= wonDays) ?? [])
            rewards.QueueMissionCompleted(month, mission);
    }
}
