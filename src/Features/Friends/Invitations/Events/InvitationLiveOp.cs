/*
 * Runs the part of an event's life that both kinds of invitation event share. StartAsync lets the
 * player in if the status asks for it, hands the backend's answer to the subclass through Enter,
 * and then passes Data to the controller. Later data takes the same way through OnDataUpdated, and
 * Leave takes the event away from the controller again.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Modules.InviteFriends;

/// <summary>The common part of both invitation events: it joins the event for the player, and passes all its data on to the controller.</summary>
public abstract class InvitationLiveOp<TData, TEntrance>(
    string kind, IInviteFriendsController controller, IInviteFriendsAssetService assets,
    ILiveOpsActivationService activation, ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : ScheduledLiveOp<TData>(logger, assetManager, metrics)
    where TData : InvitationEventData
{
    private const float PatienceSeconds = 60;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate;

    private List<LiveOpThemeAssetData> Bundles => Data.Theme?.ClientAssets ?? [];

    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler() => assets.GetAssetDownloadHandler(Data.EventId, Bundles);

    protected override void OnDataUpdated(TData liveOpData)
    {
        assets.OnAssetUpdate(Data.EventId, Bundles);
        // In any other state, new data only refreshes the assets. StartAsync repeats this call
        // with the current Data.
        if (State is LiveOpEventState.Starting or LiveOpEventState.Started)
            controller.OnDataUpdated(Data);
    }

    protected override async Task StartAsync()
    {
        // A player who is already ACTIVE skips this, so a later start doesn't ask the backend
        // again.
        if (Data.Status is InviteFriendsConst.ELIGIBLE or InviteFriendsConst.FUTURE)
            await TryActivateLiveOp();
        OnDataUpdated(Data);
    }

    /// <summary>Applies the data that the backend sends when it accepts the player.</summary>
    protected abstract void Enter(TEntrance entrance);

    protected void Leave() => controller.EndSingleEvent(Data);

    private async Task TryActivateLiveOp()
    {
        var answer = await activation.ActivateLiveOps<TEntrance>(Id, parentId: null, PatienceSeconds);
        // The exception also ends StartAsync before its OnDataUpdated, and Status stays as it was.
        if (answer is not { IsSuccess: true, Data: { } entrance })
            throw new InvalidOperationException($"Unable to activate {kind} invite friends live ops, id: {Id}, error: {answer.Error}");
        // The answer and the new status have to be in Data before it goes into the cache below.
        Enter(entrance);
        Data.Status = InviteFriendsConst.ACTIVE;
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType, Data);
    }
}
