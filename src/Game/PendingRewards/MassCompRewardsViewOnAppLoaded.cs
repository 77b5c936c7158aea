using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.MassComp.Runtime;

/// <summary>Shows in the first lobby of a session what all players were given for a trouble that they had.</summary>
public sealed class MassCompRewardsViewOnAppLoaded(
    IActionSequencerService _actionSequencerService, IAccumulatedRewardsService _accumulatedRewardsService)
    : GameService
{
    public const string Source = "mass-comp";

    public override Task InitializeAsync()
    {
        Listen<AppLoadedSignal>(ProcessPendingRewardsViewOnAppLoaded);
        return base.InitializeAsync();
    }

    private void ProcessPendingRewardsViewOnAppLoaded() => _actionSequencerService.AddPrize(
        SequenceKind.Lobby,
        () => new AccumulatedRewardsViewGameAction(1, [.. _accumulatedRewardsService.GetPendingRewardsBySource(Source)], false, "MassCompPopUp"));
}
