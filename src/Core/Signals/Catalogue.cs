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
    /// <summary>The backend has sent the values that are needed before the login.</summary>
    public sealed class ClientConfigArrivedSignal : News;
    /// <summary>Sent near the end of the start, when the player and all related data are known. The login itself is earlier.</summary>
    public sealed class OnAuthenticationFinishedSignal : News;
    /// <summary>The login has brought a configuration; the line to the backend opens after it.</summary>
    public sealed class OnProfileFetchedSignal : News;
    /// <summary>The stored data is loaded: the start is nearly over.</summary>
    public sealed class GameDataLoadedSignal : News;
    /// <summary>Another visit has begun. The game itself has no listener for it.</summary>
    public sealed class OnSessionChangedSignal : News;
    /// <summary>True when the window is in front.</summary>
    public sealed class OnApplicationFocusSignal : Signal<bool>;
    /// <summary>True when the game stops, false when it goes on.</summary>
    public sealed class OnApplicationPauseSignal : Signal<bool>;
    /// <summary>Whether there is a line.</summary>
    public sealed class InternetStatusChangedSignal : Signal<bool>;
    /// <summary>Whether the connection is weak, and the name of the part that has noticed it.</summary>
    public sealed class OnWeakConnectionSignal : Signal<bool, string>;
    /// <summary>Sent when there has been no connection for a while. Carries the name of the part that has noticed it.</summary>
    public sealed class OnConnectionLostSignal : Signal<string>;
    /// <summary>Carries the old and the new state. Code that asks for the state while the signal is sent still gets the old one.</summary>
    public sealed class GameStateChangedSignal : Signal<GameState, GameState>;
    /// <summary>The game restarts within the same process.</summary>
    public sealed class GameRestartSignal : News;
    /// <summary>The first screen that the player sees is ready.</summary>
    public sealed class LoadingPanelDisableSignal : News;
    /// <summary>The curtain is open.</summary>
    public sealed class OnLevelShownSignal : News;
    /// <summary>The level was won, left or restarted.</summary>
    public sealed class LevelAttemptOverSignal : News;
    public sealed class LevelWonSignal : News;
    /// <summary>While a win is being saved: the progress before it and after it.</summary>
    public sealed class PreLevelWinSignal : Signal<int, int, LevelDifficulty>;
    /// <summary>The number and name of a step on the way to the win screen. Lessons about what stands in the way end with the first.</summary>
    public sealed class LevelWinStepSignal : Signal<int, string>;
    /// <summary>Tells that the level is won. Sending it wins nothing.</summary>
    public sealed class TriggerLevelWinSignal : News;
    /// <summary>The lobby's play button was tapped. The game itself has no listener for it.</summary>
    public sealed class LevelStartHomeClickedSignal : News;
    public sealed class RefreshPlayButtonUISignal : News;
    public sealed class MultiplierRewardClaimedSignal : News;
    /// <summary>How many.</summary>
    public sealed class SpentCoinSignal : Signal<int>;
    public sealed class OnDailyDateTimeChangedSignal : Signal<DateTime>
    {
        /// <summary>Today, until the player chooses another day.</summary>
        public DateTime SelectedDay => GetLast(global::Core.TimeProvider.Current.Now);
    }
    public sealed class ClosePreBoosterPopUpSignal : News;
    public sealed class ReopenPreBoosterPopUpSignal : News;
    public sealed class BoosterUsedSignal : News;
    /// <summary>The booster of the tutorial was tapped. The game itself has no listener for it.</summary>
    public sealed class BoosterTutorialClickedSignal : Signal<BoosterType>;
    /// <summary>A tutorial for a booster begins. The game itself has no listener for it.</summary>
    public sealed class PreventUseBoosterSignal : News;
    /// <summary>The player wants to buy a booster before a level, since there is none left.</summary>
    public sealed class PreboosterPurchaseIconClicked : News;
    /// <summary>The page of the lobby's menu.</summary>
    public sealed class NavigationMenuChangedSignal : Signal<int>;
    /// <summary>True on the island, false after it. The game itself has no listener for it.</summary>
    public sealed class EnableUIMultiTouchSignal : Signal<bool>;
    public sealed class DisplayBubbleMessageSignal : Signal<BubbleDisplayerInfo>;
    public sealed class DisplayDynamicX2BubbleMessageSignal : Signal<BubbleDisplayerInfo>;
    /// <summary>Carries the contents of a chest, and details for reports.</summary>
    public sealed class DisplayBubbleChestSignal : Signal<BubbleChestDisplayerInfo, TooltipAnalyticData>;
    /// <summary>A chest's bubble has opened.</summary>
    public sealed class TooltipOpenEventSignal : Signal<TooltipAnalyticData, IReadOnlyList<GiftData>>;
    /// <summary>Whether the lobby shows golden tiles.</summary>
    public sealed class SetGoldenTileUIStateSignal : Signal<bool>;
    public sealed class CalendricWinStreakEventCreatedSignal : News;
    public sealed class CalendricWinStreakEventFinishedSignal : News;
    /// <summary>Carries data for reports. The game itself has no listener for it.</summary>
    public sealed class CalendricWinStreakOnlineSpecialEventCreatedSignal : Signal<OnlineSpecialEvent>;
    /// <summary>The game itself has no listener for it.</summary>
    public sealed class CalendricWinStreakLevelCompletedSignal : News;
    /// <summary>The game itself has no listener for it.</summary>
    public sealed class CalendricWinStreakResetWinStreakSignal : News;
    /// <summary>All prizes of a weekly pass are claimed. The game itself has no listener for it.</summary>
    public sealed class OnNelvoPassCompleteSignal : News;
    public sealed class NelvoMasterPlayerProgressUpdatedSignal : News;
    public sealed class EnterNelvoMasterFlowSignal : Signal<EnterNelvoMastersFlowStep>;
    /// <summary>The player has asked for a place in the masters, and has it or not. The game never sends it.</summary>
    public sealed class EnterNelvoMastersSignal : Signal<bool>;
    public sealed class NelvoMasterEnterAnimationStartSignal : News;
    /// <summary>The game itself has no listener for it.</summary>
    public sealed class OnNelvoMasterLeaderBoardOpenSignal : News;
    /// <summary>The game itself has no listener for it.</summary>
    public sealed class OnNelvoMasterLeaderBoardClosedSignal : News;
    /// <summary>The lobby begins to show its popups for a new visit.</summary>
    public sealed class WelcomeManagerStartSignal : News;
    /// <summary>Sent when the welcome is over.</summary>
    public sealed class WelcomeManagerEndSignal : News;
    /// <summary>The lobby has shown everything for the return from a level.</summary>
    public sealed class LobbyReturnActionsEndSignal : News;

    /// <summary>Carries the page that the lobby shows.</summary>
    public sealed class ReturnToLobbyScreenSignal : Signal<int>;

    /// <summary>Carries the tutorial's id.</summary>
    public sealed class LobbyTutorialDisplayedSignal : Signal<string>;
    /// <summary>Carries the tutorial's id.</summary>
    public sealed class LobbyTutorialCompletedSignal : Signal<string>;
    /// <summary>The lesson's id, the step and where it was seen.</summary>
    public sealed class TutorialStepStartedAnalyticSignal : Signal<string, string, string>;
    /// <summary>The lesson's id, the step and where it was seen.</summary>
    public sealed class TutorialStepCompletedAnalyticSignal : Signal<string, string, string>;
    /// <summary>Carries the error that has ended a tutorial.</summary>
    public sealed class TutorialExceptionSignal : Signal<string>;
    public sealed class FtueStepCompletedAnalyticSignal : Signal<FtueEventData>;
}

namespace Data.DataBaseNS.RemoteDataNS
{
    /// <summary>Sent when the player has a different id after a sign-in.</summary>
    public sealed class OnPostLoginUserIdChanged : News;
}

namespace Modules.Booster.Scripts
{
    // Signals for a player who wants to buy a booster in a level, since there is none left. The game itself doesn't listen to them.
    public sealed class CompassButtonSignal : News;
    public sealed class TimeFreezeButtonSignal : News;
    public sealed class SizeIncreaseButtonSignal : News;
    public sealed class MagnetButtonSignal : News;
}

namespace Modules.Prebooster.Analytics
{
    /// <summary>The player wants to buy a booster before a level, since there is none left.</summary>
    public sealed class PreBoosterButtonSignal : Signal<PreBoosterKind>;
}

namespace Modules.Reward.Scripts.DynamicCurrency.Signals
{
    public sealed class DynamicCurrencyCollectedSignal : Signal<DynamicCurrencyCollectedPayload>;
    public sealed class DynamicCurrencyInventoryUpdatedSignal : Signal<DynamicInventoryUpdatedPayload>;
}

namespace Quillfen.Nelvora.Common.Common
{
    // Signals for the same tap as PreBoosterButtonSignal, by kind. The game itself doesn't listen to them.
    public sealed class LightningPreBoosterButtonSignal : News;
    public sealed class HourglassPreBoosterButtonSignal : News;
    public sealed class XpExtraPreBoosterButtonSignal : News;
}

namespace Quillfen.Nelvora.Common.Common.Signal
{
    /// <summary>The backend has sent the list of running events.</summary>
    public sealed class AllEventsUpdatedSignal : News;
    /// <summary>Whether the popup before a level is open.</summary>
    public sealed class PreLevelVisibilityStatusChangedSignal : Signal<bool>;
    public sealed class SaveCurrentCameraSizeSignal : News;
    public sealed class UpdateCameraSizeForLobbySignal : News;
    public sealed class UpdateLastCameraSizeSignal : News;
}

namespace Quillfen.Nelvora.Configuration
{
    /// <summary>The new version.</summary>
    public sealed class OnProfileVersionUpdatedSignal : Signal<long>;
    /// <summary>Asks for this player's settings from the backend again.</summary>
    public sealed class UpdateProfileConfigurationsSignal : News;
}

namespace Quillfen.Nelvora.Iap
{
    /// <summary>The platform's store has sent its products.</summary>
    public sealed class StoreProductsUpdatedSignal : News;
}

namespace Quillfen.Nelvora.Login
{
    public sealed class OnAuthenticationTokenChangedSignal : News;
}

namespace Quillfen.Nelvora.Promotions.Runtime
{
    /// <summary>The id of the event that was opened from the settings.</summary>
    public sealed class SettingBadgeButtonClickSignal : Signal<string>;
}

namespace UI.ScreenNS
{
    /// <summary>False on the island, true after it.</summary>
    public sealed class ToggleGeneralCanvasesVisibilitySignal : Signal<bool>;
    /// <summary>False while a lesson wants the lobby's menu to stand still.</summary>
    public sealed class UpdateSwipeMenuEnableStatusSignal : Signal<bool>;
}
