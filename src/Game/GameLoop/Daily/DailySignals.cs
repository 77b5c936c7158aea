using Nelvora.Core.Signals;

namespace Nelvora.Game.GameLoop.Daily;

public enum DailyPuzzleViewClickType { X = 13 }

public sealed record DailyScreenClickPayload(DailyPuzzleViewClickType ClickType, int Value);

/// <summary>Before a daily level is tried again.</summary>
public sealed class DailyPuzzleRetryScreenOpenedSignal : Signal;
public sealed class DailyPuzzleRetryScreenClickSignal : Signal<DailyScreenClickPayload>;

/// <summary>"start", then "fail" or "completed".</summary>
public sealed class DailyPuzzleLevelFlowSignal : Signal<string>;
