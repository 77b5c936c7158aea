using Core.Analytics;
using Core.Signal;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Core.Signals;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Analytics;
using Nelvora.Game.Masters;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Masters.Reports;

/// <summary>What players do with the masters.</summary>
public sealed class MastersReporter(
    OutsideServices outside, NelvoMasterService journeys, NelvoMasterController masters, NelvoMasterStatSender statistics, INelvoMasterProgressService progress)
    : AnalyticsServiceBase(outside)
{
    public override Task InitializeAsync()
    {
        Listen<EnterNelvoMastersSignal>(OnEntered);
        Listen<EnterNelvoMasterFlowSignal>(OnStep);
        Listen<AppLoadedSignal>(BlockJourney);
        Listen<LevelWonSignal>(OnWin);
        return Task.CompletedTask;
    }

    public void GemCompleted() => CreateEvent("gem_completed").AddParam("gem_completed", journeys.GetCompletedGemCount()).Send();

    private void BlockJourney() => CreateEvent("block_journey")
        .AddParam("level_to_enter_nelvomasters", NelvoMasterService.GetTotalLevelCountOfBlocks(journeys.GetAllBlocks()))
        .AddParam("initial_blocks", NelvoMasterStatSender.IdsOf(journeys.GetInitialBlocks())).AddParam("blocks", NelvoMasterStatSender.IdsOf(journeys.GetAllBlocks()))
        .AddParam("gem_completed", journeys.GetCompletedGemCount()).Send();

    public void LeagueShown(int rank)
    {
        var shown = CreateEvent("JXLeagueScreenShown");
        if (progress.HasJoined())
            shown.AddParam("jx_crown_count", progress.GetProgress());
        shown.AddParam("rank", rank).Send();
    }

    public void LeagueEnded(int rank)
    {
        var shown = CreateEvent("JXEndScreenOpen");
        if (progress.HasJoined())
        {
            masters.GetSavedNelvoMastersEventId(out var id);
            shown.AddParam("jx_crown_count", progress.GetProgress()).AddParam("nelvo_master_event_id", id).AddParam("nelvo_master_configuration_id", id);
        }
        shown.AddParam("player_rank", rank).Send();
    }

    public void IntroductionDisplayed(string message, string source) => Introduction("displayed", message, source).Send();
    public void IntroductionPlayClicked(string message, string source) => CreateIntroduction("nelvomasters_introduction_play_clicked", message, source).Send();

    public void IntroductionClosed(string message, string source, string reason)
    {
        var closed = Introduction("closed", message, source);
        if (reason.Length > 0)
            closed.AddParam("reason", reason);
        closed.Send();
    }

    private IAnalyticsEvent Introduction(string what, string message, string source) => CreateIntroduction($"nelvomasters_introduction_popup_{what}", message, source);

    private IAnalyticsEvent CreateIntroduction(string name, string message, string source) => CreateEvent(name)
        .AddParam("ever_in_leaderboard", NelvoMasterGeneralStats.IsInLeaderBoardEver).AddParam("is_in_leaderboard", $"{statistics.IsInWorldLeaderboard}")
        .AddParam("message_name", message).AddParam("popup_shown_cooldown", NelvoMasterIntroductionConfigData.Instance.model.popupShownCooldown)
        .AddParam("source", source);

    private void OnWin()
    {
        if (progress.HasJoined())
            statistics.SendLevelEventJX();
    }

    private void OnEntered(bool isJoined) => CreateEvent("EnterNelvoMasters").AddParam("is_claimed_successfully", $"{isJoined}").Send();
    private void OnStep(EnterNelvoMastersFlowStep step) => CreateEvent("EnterNelvoMastersFlow").AddParam("nelvo_masters_enter_step", $"{step}").Send();
}
