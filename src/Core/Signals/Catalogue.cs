using Data;
using Modules.Analytics.Scripts.Model;
using Modules.Booster.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
// The namespace Core.Signal hides the class of that name.
using News = Nelvora.Core.Signals.Signal;

namespace Core.Signal
{
    public sealed class ClientConfigArrivedSignal : News;
    public sealed class OnAuthenticationFinishedSignal : News;
    public sealed class OnProfileFetchedSignal : News;
    public sealed class GameDataLoadedSignal : News;
    public sealed class OnSessionChangedSignal : News;
    public sealed class OnApplicationFocusSignal : Signal<bool>;
    public sealed class OnApplicationPauseSignal : Signal<bool>;
    public sealed class ApplicationWillEnterForegroundSignal : News;
    public sealed class TriggerOnPauseSignal : News;
    public sealed class InternetStatusChangedSignal : Signal<bool>;
    public sealed class OnWeakConnectionSignal : Signal<bool, string>;
    public sealed class OnConnectionLostSignal : Signal<string>;
    public sealed class GameStateChangedSignal : Signal<GameState, GameState>;
    public sealed class GameRestartSignal : News;
    public sealed class LoadingPanelDisableSignal : News;
    public sealed class OnLevelShownSignal : News;
    public sealed class LevelAttemptOverSignal : News;
    public sealed class LevelDestroySignal : News;
    public sealed class LevelWonSignal : News;
    public sealed class PreLevelWinSignal : Signal<int, int, LevelDifficulty>;
    public sealed class LevelWinStepSignal : Signal<int, string>;
    public sealed class TriggerLevelWinSignal : News;
    public sealed class LevelStartHomeClickedSignal : News;
    public sealed class RefreshPlayButtonUISignal : News;
    public sealed class MultiplierRewardClaimedSignal : News;
    public sealed class SpentCoinSignal : Signal<int>;
    public sealed class OnDailyDateTimeChangedSignal : Signal<DateTime>
    {
        /// <summary>Today, until the player chooses another day.</summary>
        public DateTime SelectedDay => GetLast(global::Core.TimeProvider.Current.Now);
    }
    public sealed class ClosePreBoosterPopUpSignal : News;
    public sealed class ReopenPreBoosterPopUpSignal : News;
    public sealed class BoosterUsedSignal : News;
    public sealed class BoosterTutorialClickedSignal : Signal<BoosterType>;
    public sealed class PreventUseBoosterSignal : News;
    public sealed class PreboosterPurchaseIconClicked : News;
    public sealed class NavigationMenuChangedSignal : Signal<int>;
    public sealed class EnableUIMultiTouchSignal : Signal<bool>;
    public sealed class DisplayBubbleMessageSignal : Signal<BubbleDisplayerInfo>;
    public sealed class DisplayDynamicX2BubbleMessageSignal : Signal<BubbleDisplayerInfo>;
    public sealed class DisplayBubbleChestSignal : Signal<BubbleChestDisplayerInfo, TooltipAnalyticData>;
    public sealed class TooltipOpenEventSignal : Signal<TooltipAnalyticData, IReadOnlyList<GiftData>>;
    public sealed class SetGoldenTileUIStateSignal : Signal<bool>;
    public sealed class CalendricWinStreakEventCreatedSignal : News;
    public sealed class CalendricWinStreakEventFinishedSignal : News;
    public sealed class CalendricWinStreakOnlineSpecialEventCreatedSignal : Signal<OnlineSpecialEvent>;
    public sealed class CalendricWinStreakLevelCompletedSignal : News;
    public sealed class CalendricWinStreakResetWinStreakSignal : News;
    public sealed class OnNelvoPassCompleteSignal : News;
    public sealed class NelvoMasterPlayerProgressUpdatedSignal : News;
    public sealed class EnterNelvoMasterFlowSignal : Signal<EnterNelvoMastersFlowStep>;
    public sealed class EnterNelvoMastersSignal : Signal<bool>;
    public sealed class NelvoMasterEnterAnimationStartSignal : News;
    public sealed class OnNelvoMasterLeaderBoardOpenSignal : News;
    public sealed class OnNelvoMasterLeaderBoardClosedSignal : News;
    public sealed class CollectableTabActivatedSignal : News;
    public sealed class WelcomeManagerStartSignal : News;
    public sealed class WelcomeManagerEndSignal : News;
    public sealed class LobbyReturnActionsEndSignal : News;

    /// <summary>With the page that the lobby shows.</summary>
    public sealed class ReturnToLobbyScreenSignal : Signal<int>;

    public sealed class LobbyTutorialDisplayedSignal : Signal<string>;
    public sealed class LobbyTutorialCompletedSignal : Signal<string>;
    public sealed class TutorialStepStartedAnalyticSignal : Signal<string, string, string>;
    public sealed class TutorialStepCompletedAnalyticSignal : Signal<string, string, string>;
    public sealed class TutorialExceptionSignal : Signal<string>;
    public sealed class FtueStepCompletedAnalyticSignal : Signal<FtueEventData>;
    public sealed class OnStackAlertStartedSignal : News;
    public sealed class OnStackAlertStoppedSignal : News;
    public sealed class OnStackSizeChangedSignal : Signal<int>;
    public sealed class OnStackSizeChangedAfterHolderCalculationSignal : Signal<int>;
    public sealed class TileClickFailSignal : News;
    public sealed class SplitChangeAnimationCompletedSignal : News;
    public sealed class ExtendedMatchSignal : News;
    public sealed class RemoveMatchEffectsSignal : News;
    public sealed class RoomProgressChangedSignal : News;
    public sealed class RoomItemClaimedSignal : Signal<int, int>;
    public sealed class RoomScreenshotSignal : Signal<int>;
    public sealed class NelvoMasterStatusUpdatedSignal : News;
    public sealed class NelvoMasterActivatedSignal : News;
    public sealed class LobbyTutorialStepCompletedSignal : Signal<string>;
}

namespace Data.DataBaseNS.RemoteDataNS
{
    public sealed class OnPostLoginUserIdChanged : News;
}

namespace Modules.Booster.Scripts
{
    public sealed class CompassButtonSignal : News;
    public sealed class TimeFreezeButtonSignal : News;
    public sealed class SizeIncreaseButtonSignal : News;
    public sealed class MagnetButtonSignal : News;
}

namespace Modules.Prebooster.Analytics
{
    public sealed class PreBoosterButtonSignal : Signal<PreBoosterKind>;
}

namespace Modules.Reward.Scripts.DynamicCurrency.Signals
{
    public sealed class DynamicCurrencyCollectedSignal : Signal<DynamicCurrencyCollectedPayload>;
    public sealed class DynamicCurrencyInventoryUpdatedSignal : Signal<DynamicInventoryUpdatedPayload>;
}

namespace Quillfen.Nelvora.Common.Common
{
    public sealed class LightningPreBoosterButtonSignal : News;
    public sealed class HourglassPreBoosterButtonSignal : News;
    public sealed class XpExtraPreBoosterButtonSignal : News;
}

namespace Quillfen.Nelvora.Common.Common.Signal
{
    public sealed class AllEventsUpdatedSignal : News;
    public sealed class PreLevelVisibilityStatusChangedSignal : Signal<bool>;
    public sealed class SaveCurrentCameraSizeSignal : News;
    public sealed class UpdateCameraSizeForLobbySignal : News;
    public sealed class UpdateLastCameraSizeSignal : News;
}

namespace Quillfen.Nelvora.Configuration
{
    public sealed class OnProfileVersionUpdatedSignal : Signal<long>;
    public sealed class UpdateProfileConfigurationsSignal : News;
}

namespace Quillfen.Nelvora.Iap
{
    public sealed class StoreProductsUpdatedSignal : News;
}

namespace Quillfen.Nelvora.Login
{
    public sealed class OnAuthenticationTokenChangedSignal : News;
}

namespace Quillfen.Nelvora.Promotions.Runtime
{
    public sealed class SettingBadgeButtonClickSignal : Signal<string>;
}

namespace UI.ScreenNS
{
    public sealed class ToggleGeneralCanvasesVisibilitySignal : Signal<bool>;
    public sealed class UpdateSwipeMenuEnableStatusSignal : Signal<bool>;
}
