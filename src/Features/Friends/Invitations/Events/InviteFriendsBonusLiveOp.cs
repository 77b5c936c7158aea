/*
 * Adds the bonus and its two signals to the shared course of an event. Enter stores the bonus and
 * announces the activation. EndAsync announces the end and deactivates the event, but only if it
 * had started and its time is over.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Modules.InviteFriends;

/// <summary>For a limited time, each mission gives more.</summary>
public sealed class InviteFriendsBonusLiveOp(
    IInviteFriendsController controller, IInviteFriendsAssetService assets, ILiveOpsActivationService activation,
    ITimeProvider time, ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : InvitationLiveOp<InviteFriendsLiveOpData, InviteFriendsBonusLiveOpActivationData>(
        "bonus", controller, assets, activation, logger, assetManager, metrics)
{
    private readonly ILiveOpsActivationService _activation = activation;
    private bool _hasStarted;

    protected override bool ShouldWaitForAssetDownload() => false;
    protected override Task<bool> InitializeAsync() => Task.FromResult(true);

    protected override void Enter(InviteFriendsBonusLiveOpActivationData entrance)
    {
        Data.BonusInviteFriendsInfo = entrance.BonusInviteFriendsInfo;
        // Enter only runs on activation, so starting again with an ACTIVE status doesn't repeat
        // this signal.
        SignalBus.Get<InviteFriendsSpecialEventActivatedSignal>().Invoke();
    }

    protected override async Task StartAsync()
    {
        await base.StartAsync();
        // Not reached if the activation throws.
        _hasStarted = true;
    }

    protected override Task EndAsync()
    {
        // With an EndTime of 1000, a server time of 1000 is enough, but 999 isn't. Otherwise, the
        // event only leaves the controller.
        var hasRunToItsEnd = _hasStarted && time.ServerTimeInMilliseconds >= EndTime;
        if (hasRunToItsEnd)
            SignalBus.Get<InviteFriendsSpecialEventEndedSignal>().Invoke();
        Leave();
        if (hasRunToItsEnd)
            _activation.DeactivateLiveOps(Id, parentId: null, completed: true);
        return Task.CompletedTask;
    }
}
