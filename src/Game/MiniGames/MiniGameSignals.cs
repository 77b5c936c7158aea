using Nelvora.Core.Signals;

namespace Nelvora.Game.MiniGames;

// All are keyed by the event's id.

/// <summary>Tells with which priority.</summary>
public sealed class MiniGameShowTutorialSignal : IdentitySignal<string, int>;

/// <summary>Tells which step.</summary>
public sealed class MiniGameTutorialStepImpression : IdentitySignal<string, string>;

/// <summary>Something came in while the popup was closed.</summary>
public sealed class MiniGameCurrencyAddedSignal : IdentitySignal<string>;

public sealed record MiniGamePopupClosedPayload(string? PageName, string? ImpressionSource, string? ButtonType);

public sealed class MiniGamePopupClosedSignal : IdentitySignal<string, MiniGamePopupClosedPayload>;

/// <param name="StageIndex">The one that begins.</param>
/// <param name="HasCompletedAllStages">None begins any more.</param>
public sealed record MiniGameStageCompletedPayload(int StageIndex, bool HasCompletedAllStages);

public sealed class MiniGameStageCompletedSignal : IdentitySignal<string, MiniGameStageCompletedPayload>;

public sealed record MiniGameReportEventPayload(string Event);

public sealed class MiniGameReportEventSignal : IdentitySignal<string, MiniGameReportEventPayload>;
