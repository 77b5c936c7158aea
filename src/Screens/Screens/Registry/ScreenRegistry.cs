using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Screens.Registry;

/// <summary>
/// Every named screen of the game. A template has the name of its screen and comes with its feature;
/// until then the name is known, but nothing can be opened.
/// </summary>
public static class ScreenRegistry
{
    /// <summary>From left to right; the navigation bar relies on the main page being the third and the daily puzzle the fourth.</summary>
    private static readonly NavigationMenuItemModel[] Pages =
    [
        new() { screenName = "CollectionScreen", prefab = "CollectionTab" },
        new() { screenName = "AlbumScreen", prefab = "AlbumTab" },
        new() { screenName = ScreenManager.LobbyScreen, prefab = "HomeTab" },
        new() { screenName = "DailyQuestLobbyScreen", prefab = "DailyPuzzleTab" },
        new() { screenName = "NelvoMasterLeaderBoardScreen", prefab = "LeagueTab" },
    ];

    private static readonly Dictionary<UIState, string> Names = new()
    {
        [UIState.MENU] = """
            ChestClaimScreen DenemeScreen LobbyScreen MenuScreen NelvoMasterWinScreen PiggyBankScreen SaveThePiggyGameScreen WelcomeBackScreen
            DailyLoginPopUp DailyPuzzleContinuePopUp DailyPuzzleOutOfTicketsPopup DailyRewardPopUp EnterCredentialsPopUp FBCommunityPopUp
            GoldenTileExplanationPopUp HamburgerMenuPopup LevelUpdatePopup LogInFailedPopUp LogOutAreYouSurePopUp NelvoAndPremiumPassPurchasePopUp
            NelvoInboxPopup NelvoMasterCollectableRewardPopUp NelvoMasterEnterPopup NelvoMasterIntroductionPopup NelvoMasterRoomsNotCompletedPopup
            NelvoPassPurchasePopUp NelvoPassStartedPopUp NoDailyPopUp PiggyBankPopUp PlantPopUp PremiumPassPurchasePopUp PrivacyPreferencesPopUp
            RateUsPopUp RemoteGiftPopUp SettingsPopUpBase SettingsPopUpLifeSystem SettingsPopUpV3 SettingsPopupInviteFriends UpdatePopUp
            WelcomeBackPopUp WinStreakInfoPopUp NelvoMasterGemInfoPopUp NelvoMasterInfoPopUp NelvoMasterLeaderboardInfoPopUp
            NelvoMasterLeagueLeaderboardPopup NelvoPassInfoPopUp NelvoPassMainPopUp
            """,
        [UIState.SHAREDPLAY] = "AreYouSurePopUp FailScreen SettingsPopupInLevel",
        [UIState.NORMALSEQUENCE] = "HoleGamePlayScreen PlayOnScreen PlayOnScreenLifeSystem PlayScreen WinScreen",
        [UIState.DAILY] = "DailyQuestPlayOnScreen DailyQuestPlayScreen DailyQuestWinScreen",
        [UIState.ALL] = """
            LoadingScreen ConnectionLostPopup FailedToLoadPopup GeneralErrorPopUp NoInternetConnectionPopUp NoLifesleftPopupScreen PreBoosterPopUp
            PurchaseCompletedPopUp PurchaseFailedPopUp StorePopUp StoreReturnPopUp DynamicStorePopUp NewStorePopUp PreBoosterInfoPopUp
            """,
    };

    /// <summary>Loaded as an asset when it is asked for.</summary>
    private const string PiggyBank = "PiggyBankPopUp";

    /// <summary>These lie over the rest also while the general screens are hidden.</summary>
    private static readonly HashSet<string> SystemPopups = ["ConnectionLostPopup", "GeneralErrorPopUp", "NoInternetConnectionPopUp"];

    public static UIData Create() => new()
    {
        uiDataModels = [.. Pages.Select(page => Entry(page.screenName, UIState.MENU)), .. Names.SelectMany(state => Split(state.Value).Select(name => Entry(name, state.Key)))],
        asyncUiDataModels = [Entry(PiggyBank, UIState.MENU)],
        navigationMenuItemModels = [.. Pages],
        menuScreen = "MenuScreen",
        curtainManagerPrefab = "Curtain",
        warningNotificationManagerPrefab = "WarningNotificationManager",
        uiConfig = new UIConfig { OldLobby = Lobby(), NewLobbyAdaptation = Lobby() },
    };

    private static List<NewLobbyAdaptationArguments> Lobby() =>
    [
        new(NewLobbyComponents.CurrencyVisualizer, "CurrencyPanel"),
        new(NewLobbyComponents.LobbyScreenLifeSystem, TemplateOf(ScreenManager.LobbyScreen)),
    ];

    private static UIDataModel Entry(string name, UIState state) => new()
    {
        screenName = name,
        uiState = state,
        uiPrefab = TemplateOf(name),
        preload = Array.Exists(Pages, page => page.screenName == name) || name == "MenuScreen",
        isSystemPopup = SystemPopups.Contains(name),
        addressableAsset = name == PiggyBank ? new AddressableAsset(name) : null,
    };

    private static string? TemplateOf(string name) => Templates.Has(name) ? name : null;
    private static string[] Split(string names) => names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
