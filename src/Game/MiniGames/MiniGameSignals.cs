using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

// Nearly all are keyed by the event's id: several small games can run at once.

public sealed class MiniGameActivatedSignal : Signal<MiniGameLiveOpData>;
public sealed record MiniGameActivatedFailedPayload(string EventId, string? Error);
public sealed class MiniGameActivatedFailedSignal : Signal<MiniGameActivatedFailedPayload>;

/// <summary>Sent when there is nothing left to do in the game.</summary>
public sealed class EndMiniGameLiveOpSignal : IdentitySignal<string>;
public sealed class MiniGameEndedSignal : IdentitySignal<string>;

public sealed class MiniGameBadgeShownSignal : IdentitySignal<string>;
public sealed class MiniGameBadgeClickedSignal : IdentitySignal<string>;

/// <summary>The small game wants to open its popup. Carries the reason.</summary>
public sealed class MiniGameShowPopupSignal : IdentitySignal<string, string>;

public sealed record MiniGamePopupShownPayload(string? PageName, string? ImpressionSource);
public sealed record MiniGamePopupClosedPayload(string? PageName, string? ImpressionSource, string? ButtonType);
public sealed record MiniGamePopupClickedPayload(
    string? PageName, string? ImpressionSource, string? ButtonType, int? StageIndex = null, GenericRewardsData? Rewards = null, int RewardIndex = 0);
public sealed class MiniGamePopupShownSignal : IdentitySignal<string, MiniGamePopupShownPayload>;
public sealed class MiniGamePopupClickedSignal : IdentitySignal<string, MiniGamePopupClickedPayload>;
public sealed class MiniGamePopupClosedSignal : IdentitySignal<string, MiniGamePopupClosedPayload>;

/// <summary>The player has more of the currency than the icon shows.</summary>
public sealed class MiniGameCurrencyAddedSignal : IdentitySignal<string>;

/// <summary>This amount is about to fly to the icon…</summary>
public sealed class MiniGameCurrencyCollectionSignal : IdentitySignal<string, int>;

/// <summary>… and this amount has arrived there.</summary>
public sealed class MiniGameCurrencyCollectedSignal : IdentitySignal<string, int>;

/// <param name="CurrencyQueue">The part of the amount that the player hasn't seen arrive yet.</param>
public sealed record MiniGameUpdateCurrencyOnViewPayload(int CurrencyAmount, int CurrencyQueue);
public sealed class MiniGameUpdateCurrencyOnViewSignal : IdentitySignal<string, MiniGameUpdateCurrencyOnViewPayload>;

public sealed record MiniGameSpentPayload(int Amount, string? Currency, Dictionary<string, object?> AdditionalParams);
public sealed class MiniGameSpentSignal : Signal<MiniGameSpentPayload>;

public sealed class MiniGameDynamicCurrencySpentSignal : Signal<MiniGameSpentPayload>;

public sealed class MiniGameStageStartedSignal : IdentitySignal<string>;

/// <summary>Comes while the stage is still the current one.</summary>
public sealed class MiniGameReportStageCompletedSignal : IdentitySignal<string>;

/// <param name="StageIndex">The stage that comes next.</param>
public sealed record MiniGameStageCompletedPayload(int StageIndex, bool HasCompletedAllStages);
public sealed class MiniGameStageCompletedSignal : IdentitySignal<string, MiniGameStageCompletedPayload>;

/// <param name="RewardsCollectionAnchor">The place from which the rewards fly to the player.</param>
public sealed record MiniGameStageClaimClickedPayload(GenericRewardsData? Rewards, int StageIndex, Vector3 RewardsCollectionAnchor);
public sealed class MiniGameStageClaimClickedSignal : IdentitySignal<string, MiniGameStageClaimClickedPayload>;
public sealed class MiniGameStageClaimAnimationFinished : IdentitySignal<string, List<IGenericRewardData>>;

/// <summary>Asks the game to start its tutorial. Carries the priority of the tutorial's action.</summary>
public sealed class MiniGameShowTutorialSignal : IdentitySignal<string, int>;

/// <summary>Asks for a report. Carries its name.</summary>
public sealed class MiniGameReportEventSignal : IdentitySignal<string, string>;
