namespace Modules.CardsLiveOp;

/// <summary>Names that the album shares with the backend, its bundles and the configuration.</summary>
internal static class CardsLiveOpConst
{
    public const string CardsLogsTag = "cards", CardsEventType = "seasonal_album", CardsEventTypeEventSubType = "seasonal_album_seasonal_album";

    // The names of the assets in the album's bundles.
    public const string AlbumAsset = "album", SetsColorsAsset = "setcolor", SeasonalPack = "season_started_pack", AlbumCompleteThemeImage = "theme";
    public const string UnlockPopup = "unlock", SetPopupAsset = "set",
        CardPopupAsset = "card", CompletionPopupAsset = "complete", EndEventPopup = "end";
    public const string ReCompletePopup = "recompletion", StartPopup = "start", SendPopup = "send", ConfirmPopup = "confirm", Received = "receive";
    public const string TutorialStep1 = "cards_ftue_step1", TutorialStep2 = "cards_ftue_step2",
        TutorialStep3 = "cards_ftue_step3", TutorialStep4 = "cards_ftue_step4", TutorialStep5 = "cards_ftue_step5";

    public const string TradingGiftType = "card", TradingGiftSource = "cards", MassCompSource = "mass_comp";

    // Switches and values of the configuration.
    public const string TradingToggleDefaultKey = "cards_trading", TutorialToggle = "albums_ftue";
    public const string TradingTtlDefaultKey = "cards_trading_extra_ttl", TradingAnalyticsMaxReportKey = "cards_trading_max_report";
    public const string TtlDaysOffset = "cards_ttl_days_offset",
        EndEventPriority = "cards_end_event_priority",
        CardsPostRewardsPriority = "cards_post_rewards_priority";
    public const string AlbumScreenLobbyIndex = "album_screen_lobby_index", PopupsCloseDelay = "cards_popups_close_delay";

    /// <summary>The tutorial comes after everything else in the lobby.</summary>
    public const int FtuePriority = 10000;
    public const int DefaultTtlDays = 7, DefaultTradingTtlDays = 14, DefaultLobbyIndex = 1;
    public const long Day = 24 * 60 * 60 * 1000;
}
