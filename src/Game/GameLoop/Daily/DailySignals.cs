namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>What was tapped. The numbers are reported.</summary>
public enum DailyPuzzleViewClickType
{
    Play = 0,
    Chest_1 = 1,
    Chest_2 = 2,
    Chest_3 = 3,
    Chest_4 = 4,
    Chest_5 = 5,
    Skip_cooldown = 6,
    Reduce_cooldown = 7,
    Info = 8,
    Prev_month = 9,
    Next_month = 10,
    Day_clicked = 11,
    Coins = 12,
    X = 13,
}

/// <param name="Date">The day that it is about, or the first of the month; none for most taps.</param>
public sealed record DailyScreenClickPayload(DailyPuzzleViewClickType ClickType, DateTime Date = default);

// The event of a month, by its id.
public sealed class DailyPuzzleActivatedSignal : Signal<string>;
public sealed class DailyPuzzleActivatedFailedSignal : Signal<string>;
public sealed class DailyPuzzleDeactivatedSignal : Signal<string>;

/// <summary>"missing_events" or "missing_month".</summary>
public sealed class DailyPuzzleFaultyDataSignal : Signal<string>;

/// <summary>The player has won enough days for the next prize.</summary>
public sealed class DailyPuzzleMissionCompleteSignal : Signal;
public sealed class DailyPuzzleMonthCompletedSignal : Signal;

/// <summary>The check mark of a won day has arrived.</summary>
public sealed class UpdateDailyPuzzleProgressViewSignal : Signal;

/// <summary>The player is back in the lobby: a day that was just won may show it.</summary>
public sealed class PlayCompleteLevelScenarioSignal : Signal;

// The calendar.
public sealed class DailyPuzzleScreenClickSignal : Signal<DailyScreenClickPayload>;
public sealed class DailyPuzzleScreenViewOpenedSignal : Signal;

/// <summary>Whether the player comes from a daily level.</summary>
public sealed class OnDailyPuzzleScreenSelectedSignal : Signal<bool>;
public sealed class OnDailyPuzzleScreenDeselectedSignal : Signal;
public sealed class DailyPuzzleInfoPopUpViewOpenedSignal : Signal;
public sealed class DailyPuzzleInfoPopUpClickSignal : Signal;

// First steps, by their number.
public sealed class DailyPuzzleFTUEOpenedSignal : Signal<int>;
public sealed class DailyPuzzleFTUEClickSignal : Signal<int>;
public sealed class DailyPuzzleFTUECompletedSignal : Signal;

// Comes before a daily level is tried again.
public sealed class DailyPuzzleRetryScreenOpenedSignal : Signal;
public sealed class DailyPuzzleRetryScreenClickSignal : Signal<DailyScreenClickPayload>;

/// <summary>"start", then "fail" or "completed".</summary>
public sealed class DailyPuzzleLevelFlowSignal : Signal<string>;

// Tickets.
public sealed class OnAmountOfTicketChangedSignal : Signal<int>;

/// <summary>The player had no ticket, and gets one. The game itself has no listener for it.</summary>
public sealed class OnAmountOfTicketChangeToPositiveSignal : Signal;

/// <summary>A ticket was spent.</summary>
public sealed class DailyPuzzleSpentSignal : Signal;
public sealed class OutOfTicketPopUpViewOpenedSignal : Signal;
public sealed class OutOfTicketPopUpClickedSignal : Signal<DailyScreenClickPayload>;

/// <summary>A video has made the wait for the next ticket shorter.</summary>
public sealed class DailyPuzzleAdWatchedSignal : Signal;
public sealed class DailyPuzzleSkipButtonClickSignal : Signal;

/// <summary>How many videos there still are today.</summary>
public sealed class OnAmountAvailableAdsChangedSignal : Signal<int>;

/// <summary>The game never sends it.</summary>
public sealed class ErrorPopUpViewSignal : Signal;
