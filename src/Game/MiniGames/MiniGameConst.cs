/*
 * Holds the fixed strings under which small games report and are recognised, grouped into game
 * types, lesson steps, board values and report names. Code in this namespace reads them directly
 * or through a static using, as MiniGameCurrencyAnalytics does when it passes SpentEventName or
 * EarnedEventName on to the game's AddMiniGameAnalytics. The values leave the program in reports,
 * so changing one splits the collected figures between an old and a new name, while renaming the
 * constant itself changes nothing outside. Some report names, such as "special_event_activated",
 * are written as literals where they are sent.
 */
namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Names of small games and of their reports, as the game and the backend know them.</summary>
public static class MiniGameConst
{
    /// <summary>
    /// MiniGame has two uses: MiniGameLiveOpRegistry hands it to its base class as the event type,
    /// and MiniGameMetricsService sends its metrics under it. A new value would change both at
    /// once.
    /// </summary>
    public const string MiniGame = "mini_game", MergeChainGameSubtype = "chain_event";

    // Steps of the merge game's lesson.
    public const string
        MergeChainGameFtueStep1 = "MergeChainStep1",
        MergeChainGameFtueStep2 = "MergeChainStep2",
        MergeChainGameFtueStep3 = "MergeChainStep3",
        MergeChainGameFtueStep4 = "MergeChainStep4",
        MergeChainGameFtueStep5 = "MergeChainStep5",
        MergeChainGameFtueStep6 = "MergeChainStep6";

    // Values in reports of the merge board.
    public const string AnalyticsGameState = "MERGEBOARD", ResourceClaim = "resource_claim";

    // Reports.
    public const string
        MergeEventEnded = "merge_event_ended",
        ChainCompletedEventName = "chain_completed",
        ElementSelected = "merge_locked_tile_clicked",
        ElementDeleted = "merge_delete_item_clicked",
        MergeBoardOpened = "merge_board_opened",
        MergeBoardClosed = "merge_board_closed",
        MergeResourceClaimed = "merge_resource_claimed",
        EarnedEventName = "earned",
        SpentEventName = "spent",
        MiniGameRegularBoardElementCreated = "new_item_created",
        MiniGameProducerBoardElementCreated = "new_producer_created",
        MiniGameResourcesBoardElementCreated = "merge_resource_created",
        MiniGameSpawnerBoardElementCreated = "new_spawner_created",
        MiniGameOutOfEnergy = "out_of_energy",
        MiniGameBoardFull = "merge_board_is_full",
        BadgeInEventName = "badge_in",
        BadgeClickedEventName = "badge_clicked",
        EndedEventName = "special_event_ended",
        SpecialEventDisplayedEventName = "special_event_popup_displayed",
        ClickedPopupEventName = "special_event_popup_clicked",
        ClosedPopupEventName = "special_event_popup_closed",
        MissionStartedEventName = "special_event_mission_started",
        MissionCompletedEventName = "special_event_mission_completed",
        TutorialStepImpressionEventName = "special_event_tutorial_step_impression",
        TutorialStepClickedEventName = "special_event_tutorial_step_clicked",
        SpecialEventMilestoneStarted = "special_event_milestone_started",
        SpecialEventMilestoneCompleted = "special_event_milestone_completed",
        RewardsMapButtonClicked = "rewards_map_button_clicked";
}
