/*
 * Receives the state of its domain and passes it on unchanged as a signal, to which the permanent
 * event and its registry listen.
 */
using Quillfen.Nelvora.States;

namespace Modules.InviteFriends;

/// <summary>Namespace "inviteFriend".</summary>
public sealed class InviteFriendsServerStateService(ILogger logger, IMetricsReporter metrics)
    : ServerStateServiceBase<InviteFriendsServerStateData>(logger, metrics)
{
    public override string Domain => "inviteFriend";

    protected override void DeserializeState(InviteFriendsServerStateData data) =>
        SignalBus.Get<InviteFriendsServerStateDataUpdateSignal>().Invoke(data);
}
