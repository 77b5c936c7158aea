/*
 * Keeps the permanent event's progress current from two sources: the answer to the activation, and
 * the updates that arrive by signal. Each replaces InviteFriendsInfo as a whole. Updates then go
 * through OnDataUpdated, where the base class decides whether the controller hears of them.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Modules.InviteFriends;

/// <summary>The invitation event that runs all the time. The backend also sends its progress whenever a friend has joined.</summary>
public sealed class PermanentInviteFriendsLiveOp(
    IInviteFriendsController controller, IInviteFriendsAssetService assets,
    ILiveOpsActivationService activation, ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : InvitationLiveOp<PermanentInviteFriendsLiveOpData, PermanentInviteFriendsLiveOpActivationData>(
        "permanent", controller, assets, activation, logger, assetManager, metrics)
{
    private readonly Listeners _signals = new();

    protected override bool ShouldWaitForAssetDownload() => true;

    protected override Task<bool> InitializeAsync()
    {
        // Progress that arrives before the start is already stored in Data, even if the controller
        // doesn't get it yet.
        _signals.Listen<InviteFriendsServerStateDataUpdateSignal>(OnServerStateDataUpdateReceived);
        return Task.FromResult(true);
    }

    protected override void Enter(PermanentInviteFriendsLiveOpActivationData entrance) => Data.InviteFriendsInfo = entrance.InviteFriendsInfo;

    protected override Task EndAsync()
    {
        // Comes first, so that a late update can't bring the event back to the controller after
        // Leave.
        _signals.End();
        Leave();
        return Task.CompletedTask;
    }

    private void OnServerStateDataUpdateReceived(InviteFriendsServerStateData news)
    {
        Data.InviteFriendsInfo = news.InviteFriendsInfo;
        OnDataUpdated(Data);
    }
}
