using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Signals;

/// <summary>Whole seconds.</summary>
public sealed record HoleGameBoosterActivationStateUpdateData(bool IsActive, long CurrentDuration, long TotalDuration);

/// <summary>A text that flies up from the board. The default text has a "{0}" for the parameter.</summary>
public sealed record FlyingNotificationData(string Key, string DefaultText, string Param, float FontSize, Vector3 Position, string VariantId);

public sealed record HoleGameInLevelRewardConsumedPayload(string itemId, string goalGroupId, int coinsAmount, HoleGameSpecialItemData itemData);
public sealed record HoleGamePlayerXpAddedPayload(string? itemId, int XP, bool IsBonus);

public sealed class HoleGameInLevelRewardConsumedSignal : Signal<HoleGameInLevelRewardConsumedPayload>;
public sealed class HoleGamePlayerXpAddedSignal : Signal<HoleGamePlayerXpAddedPayload>;

/// <summary>Sent once for each size that the hole gains.</summary>
public sealed class HoleGamePlayerLevelUpSignal : Signal<int>;

/// <summary>Carries the camera's next distance.</summary>
public sealed class HoleGameZoomChangedSignal : Signal<float>;
public sealed class PowerItemStartedSignal : Signal<HoleGameItemPowerType>;
public sealed class PowerItemEndedSignal : Signal<HoleGameItemPowerType>;

/// <summary>Seconds for the level's clock.</summary>
public sealed class HoleGameAddTimeSignal : Signal<float>;
public sealed class HoleGameFreezeTimerSignal : Signal;
public sealed class HoleGameStopFreezeSignal : Signal;
public sealed class HoleGameBoosterActivationStateUpdateSignal : IdentitySignal<BoosterType, HoleGameBoosterActivationStateUpdateData>;

/// <summary>True when the level leaves active play.</summary>
public sealed class HoleGameTogglePauseBoostersSignal : Signal<bool>;

/// <summary>The experience that it gives at once.</summary>
public sealed class HoleGameLightningPreBoosterActivatedSignal : Signal<int>;

/// <summary>Carries the factor by which items temporarily give more experience.</summary>
public sealed class HoleGameExtraXPPreBoosterActivatedSignal : Signal<float>;
public sealed class HoleGameExtraXPPreBoosterDeactivatedSignal : Signal;

public sealed class HoleGameSetJoystickMovementActiveSignal : Signal<bool>;
public sealed class HoleGameSetJoystickVisualActiveSignal : Signal<bool>;

/// <summary>True if there was nothing to explain.</summary>
public sealed class HoleGameBlockerTutorialsCompletedSignal : Signal<bool>;
public sealed class HoleGamePlayScreenActivateCompleted : Signal;

/// <summary>A new player has seen what there is to do.</summary>
public sealed class HoleGameLevelTutorialCompletedSignal : Signal;
public sealed class HoleGameDisplayFlyingNotificationSignal : Signal<FlyingNotificationData>;
public sealed class AddExternalCompassItemSignal : Signal<Vector3, Sprite?, (HoleGameBlockerType type, int groupId)>;
public sealed class RemoveExternalCompassItemSignal : Signal<Vector3, (HoleGameBlockerType type, int groupId)>;
