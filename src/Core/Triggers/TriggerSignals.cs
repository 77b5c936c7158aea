/*
 * Declares signals that add no data of their own: the type alone says what happened. TriggersBus
 * gives each type from ExecuteAppLoadTriggerSignal to OutOfEnergyTriggerSignal a trigger name and
 * tells the listeners of that name when one is sent. A new type reaches them only once
 * TriggersBus.InitializeAsync binds it too. Being sealed suits that bus, which looks a signal up
 * by its exact runtime type and wouldn't find a derived one.
 */
using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.TriggerResolver.Signals;

public sealed class ExecuteAppLoadTriggerSignal : Signal;
public sealed class ReturnFromBackgroundSignal : Signal;
public sealed class ReturnToLobbySignal : Signal;
public sealed class OutOfCoinsSignal : Signal;
public sealed class OutOfLivesSignal : Signal;
public sealed class OutOfLivesCloseClickedSignal : Signal;
public sealed class IAPCompletedPopupClosedSignal : Signal;
public sealed class StoreCloseClickedSignal : Signal;
public sealed class StoreOpenedSignal : Signal;
public sealed class EnterLeaderboardSignal : Signal;
public sealed class EnterNelvoPlaceSignal : Signal;
public sealed class EconomyCoinMigratedSignal : Signal;
public sealed class OutOfVanityTokensTriggerSignal : Signal;
public sealed class AddMoreVanityTokensSignal : Signal;
public sealed class OutOfHammersCurrencyTriggerSignal : Signal;
public sealed class PickingStageEligibleToCompleteSignal : Signal;
public sealed class OutOfEnergyTriggerSignal : Signal;

// Sent together with triggers. They have no trigger name of their own.
public sealed class AppLoadedSignal : Signal;
public sealed class LoadingStartedSignal : Signal;
public sealed class LoadingFinishedSignal : Signal;
public sealed class LocalizationUpdatedSignal : Signal;
public sealed class LevelPreAttemptSignal : Signal;

/// <summary>The game itself has no listener for it.</summary>
public sealed class EnterLevelCurtainShownSignal : Signal;
