/*
 * Sends the analytics events of the masters mode, from the journeys at loading to the end screen.
 * InitializeAsync ties three signals to private senders, while other code calls the public methods
 * directly. Four of these first pass the same fact to NelvoMasterStatSender and then call Report,
 * so a change to one of them concerns two sets of names. AddJourney, AddGems and AddCrowns fill in
 * values that are read when the event is built.
 */
using Core.Analytics;
using Core.Signal;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Analytics;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Masters.Reports;

/// <summary>Reports what players do in the masters mode, partly also to the older statistics.</summary>
public sealed class MastersReporter(
    EventMaker events, NelvoMasterService journeys, NelvoMasterController masters, NelvoMasterStatSender statistics,
    INelvoMasterProgressService progress, IConfigDefaultsService toggles, ILogger logger)
    : FeatureReporter(events, logger, "masters"), INelvoMasterStats
{
    public override Task InitializeAsync()
    {
        Listen<EnterNelvoMastersSignal>(SendEnterNelvoMasterStat);
        Listen<EnterNelvoMasterFlowSignal>(SendEnterNelvoMasterFlowStat);
        Listen<LoadingFinishedSignal>(SendNelvoMasterBlockJourney);
        return Task.CompletedTask;
    }

    private void SendNelvoMasterBlockJourney() => Report("block_journey", AddJourney, flushImmediately: true);
    /// <summary>
    /// The flag is sent as the text "True" or "False", not as a boolean.
    /// </summary>
    private void SendEnterNelvoMasterStat(bool isJoined) =>
        Report("EnterNelvoMasters", stat => stat.AddParam("is_claimed_successfully", $"{isJoined}"));
    /// <summary>
    /// The step is sent by its enum name, so renaming a member changes the reported value.
    /// </summary>
    private void SendEnterNelvoMasterFlowStat(EnterNelvoMastersFlowStep step) =>
        Report("EnterNelvoMastersFlow", stat => stat.AddParam("nelvo_masters_enter_step", $"{step}"));

    public void SendNelvoMasterQualifiedPopUpStat()
    {
        statistics.SendNelvoMasterQualifiedPopUpStat();
        Report("YouHaveQualifiedPopUpShown");
    }

    public void SendUpdatePopUpShownStat()
    {
        statistics.SendUpdatePopUpShownStat();
        Report("update_popup_shown");
    }

    /// <summary>
    /// The count is worked out from the player's progress at this moment. Before the win that
    /// completes the gem is counted, it would be one lower.
    /// </summary>
    public void SendGemCompletedStat()
    {
        statistics.SendGemCompletedStat();
        Report("gem_completed", AddGems);
    }

    public void SendConversionBlockLevelFixEvent(int levels)
    {
        statistics.SendConversionBlockLevelFixEvent(levels);
        Report("conversion_block_level_fix", stat => stat.AddParam("conversion_level_count", levels));
    }

    /// <summary>
    /// Goes to Report alone, although the statistics sender has a method of the same name.
    /// </summary>
    public void SendNelvoMasterLeagueScreenShownStat(int rank) => Report("JXLeagueScreenShown", stat => AddCrowns(stat).AddParam("rank", rank));

    public void SendNelvoMasterEndScreenOpenStat(int rank) => Report("JXEndScreenOpen", stat =>
    {
        // The event id and the crowns are added only for a player who has joined, the rank in both
        // cases. Both id keys carry the one saved id.
        if (progress.HasJoined())
        {
            masters.GetSavedNelvoMastersEventId(out var id);
            AddCrowns(stat).AddParam("nelvo_master_event_id", id).AddParam("nelvo_master_configuration_id", id);
        }
        stat.AddParam("player_rank", rank);
    });

    public void SendNelvoMasterIntroductionPopupDisplayed(string message, string source) =>
        SendEnterNelvoMasterIntroduction("popup_displayed", message, source);
    public void SendNelvoMasterIntroductionPlayClicked(string message, string source) =>
        SendEnterNelvoMasterIntroduction("play_clicked", message, source);
    public void SendNelvoMasterIntroductionPopupClosed(string message, string source, string reason) =>
        SendEnterNelvoMasterIntroduction("popup_closed", message, source, reason);

    /// <summary>
    /// The first argument ends the event's name: "play_clicked" becomes
    /// "nelvomasters_introduction_play_clicked". Only closing the popup passes a reason; the empty
    /// default is turned into null, so that no empty reason is sent.
    /// </summary>
    private void SendEnterNelvoMasterIntroduction(string what, string message, string source, string reason = "") =>
        Report($"nelvomasters_introduction_{what}", stat => stat
            .AddParam("ever_in_leaderboard", NelvoMasterGeneralStats.IsInLeaderBoardEver)
            .AddParam("is_in_leaderboard", $"{statistics.IsInWorldLeaderboard}")
            .AddParam("message_name", message)
            .AddParam("popup_shown_cooldown", NelvoMasterIntroductionConfigData.Instance.model.popupShownCooldown)
            .AddParam("source", source)
            .AddParamIfNotNull("reason", reason.Length > 0 ? reason : null));

    /// <summary>
    /// The level to enter is the summed length of the journeys: 20, 30 and 50 give 100. Unless the
    /// join state is NotJoined, GetAllBlocks returns just the reached journeys, and the sum covers
    /// only these.
    /// </summary>
    private void AddJourney(IAnalyticsEvent stat)
    {
        // Resolved once, so that the origin and the level source describe the same state.
        var source = LevelOrigin.ResolveOtaSource(toggles);
        stat.AddParam("level_to_enter_nelvomasters", NelvoMasterService.GetTotalLevelCountOfBlocks(journeys.GetAllBlocks()))
            .AddParam("initial_blocks", NelvoMasterStatSender.IdsOf(journeys.GetInitialBlocks()))
            .AddParam("blocks", NelvoMasterStatSender.IdsOf(journeys.GetAllBlocks()));
        AddGems(stat);
        stat.AddParam("configuration_origin", LevelOrigin.ResolveConfigurationOrigin(source)).AddParam("level_source", source);
    }

    private void AddGems(IAnalyticsEvent stat) => stat.AddParam("gem_completed", journeys.GetCompletedGemCount());
    /// <summary>
    /// Null, not 0, stands for a player who hasn't joined, so the count is left out. The event is
    /// returned for further parameters.
    /// </summary>
    private IAnalyticsEvent AddCrowns(IAnalyticsEvent stat) =>
        stat.AddParamIfNotNull("jx_crown_count", progress.HasJoined() ? progress.GetProgress() : null);
}
