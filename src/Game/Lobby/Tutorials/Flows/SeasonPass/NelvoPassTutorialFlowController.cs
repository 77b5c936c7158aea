/*
 * Starts the season pass tutorial and turns its progress into step signals and analytics. A show
 * signal for the right sub-type is remembered in _ftueData, and if the tutorial starts, its
 * opening is reported. Completed steps arrive later through a signal that names only the step, so
 * the event's details in each report come from _ftueData. A skipped tutorial is saved as shown
 * through the flow service.
 */
using Core.Signal;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.NelvoPassV2.Runtime;

namespace Nelvora.Game.Lobby.Tutorials.Flows.SeasonPass;

/// <summary>Reports which steps of the pass's lesson the player has seen: the free prizes, the missions, and what can be bought.</summary>
public sealed class NelvoPassTutorialFlowController(
    TutorialFlowController<NelvoPassTutorialFlowService> tutorialFlowController, NelvoPassTutorialFlowService nelvoPassTutorialFlowService)
    : GameService
{
    /// <summary>
    /// These names go out in the step payloads with an index counted from 1: free reward 1, mission
    /// bar 2, paid path 3.
    /// </summary>
    private const string PassFtueFreeReward = "pass_ftue_free_reward",
        PassFtueMissionBar = "pass_ftue_mission_bar",
        PassFtuePaidPath = "pass_ftue_paid_path";
    private const string PassSubtype = "seasonal_pass", Ftue = "FTUE", BadgeClicked = "badge_clicked";

    /// <summary>Belongs to the event that was explained last.</summary>
    private NelvoPassFtueData _ftueData = new("", "", "", "", FtueAsset: null);

    public override Task InitializeAsync()
    {
        Listen<ShowNelvoPassFtueSignal>(ShowNelvoPassFtue);
        Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
        Listen<NelvoPassFtueInstaCompleteSignal>(NelvoPassFtueInstaComplete);
        return Task.CompletedTask;
    }

    private void ShowNelvoPassFtue(NelvoPassFtueData data)
    {
        // Checked before _ftueData is replaced, so an event of another sub-type can't change what
        // later steps are reported under.
        if (data.EventSubType != PassSubtype)
            return;
        // Stored before the trigger because Report and Step read it. It is replaced even if the
        // tutorial then doesn't start.
        _ftueData = data;
        // The sub-type serves as the tutorial id here, the same key that the insta-complete signal
        // passes on to be saved.
        if (!tutorialFlowController.TryTriggerTutorial(data.FtueAsset, data.EventSubType))
            return;
        Report(NelvoPassAnalyticsType.FTUEPopupOpened, "");
        SignalBus.Get<NelvoPassStepFtueStartedSignal>().Invoke(Step(PassFtueFreeReward, 1));
    }

    /// <summary>Steps of all tutorials come here.</summary>
    private void OnStepCompleted(string stepId, string stepDescription, string source)
    {
        // Each step has two ids: the impression id reports that it came into sight, the step id
        // that it was finished. Ids of other tutorials match no case and are ignored.
        switch (stepId)
        {
            case TutorialIdMap.NelvoPassFtueImpression1: ReportStep<NelvoPassFtueStepImpressionSignal>(PassFtueFreeReward, 1); break;
            case TutorialIdMap.NelvoPassFtueImpression2: ReportStep<NelvoPassFtueStepImpressionSignal>(PassFtueMissionBar, 2); break;
            case TutorialIdMap.NelvoPassFtueImpression3: ReportStep<NelvoPassFtueStepImpressionSignal>(PassFtuePaidPath, 3); break;
            case TutorialIdMap.NelvoPassFtueStep1:
                ReportStep<NelvoPassFtueStepSignal>(PassFtueFreeReward, 1);
                // Only the first step's click depends on how the player came: badge_clicked is
                // passed on, and any other source becomes pop_up_continue.
                Report(NelvoPassAnalyticsType.FTUEPopupClicked, _ftueData.Source == BadgeClicked ? BadgeClicked : "pop_up_continue");
                break;
            case TutorialIdMap.NelvoPassFtueStep2:
                ReportStep<NelvoPassFtueStepSignal>(PassFtueMissionBar, 2);
                Report(NelvoPassAnalyticsType.FTUEPopupClicked, "claim");
                break;
            case TutorialIdMap.NelvoPassFtueStep3:
                // The last step lets the road be dragged again, before the closing reports go out.
                SignalBus.Get<SetIsDragEnableSignal>().Invoke(true);
                ReportStep<NelvoPassFtueStepSignal>(PassFtuePaidPath, 3);
                Report(NelvoPassAnalyticsType.FTUEPopupClicked, "continue");
                Report(NelvoPassAnalyticsType.FTUEPopupClosed, "continue");
                break;
        }
    }

    /// <summary>If the player skips the tutorial, it isn't shown again.</summary>
    private void NelvoPassFtueInstaComplete(string tutorialId) => nelvoPassTutorialFlowService.SaveTutorialAsShown(tutorialId);

    private StepFtuePayload Step(string name, int index) => new(_ftueData.EventId, _ftueData.EventType, _ftueData.EventSubType, name, index);
    private void ReportStep<TSignal>(string name, int index) where TSignal : Signal<StepFtuePayload>, new() =>
        SignalBus.Get<TSignal>().Invoke(Step(name, index));

    private void Report(NelvoPassAnalyticsType type, string clickSource) =>
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new NelvoPassAnalyticsTypeData(_ftueData.EventId, type, Ftue, Ftue, clickSource));
}
