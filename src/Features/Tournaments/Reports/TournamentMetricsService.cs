/*
 * Passes tournament activations, tutorials and info clicks on to the live-op metrics under one
 * common name, and times enroll and claim requests. A sent request stores the server time under
 * its event id; a later status for that event removes the stamp and reports the milliseconds
 * between them. A status with no matching request waiting reports nothing.
 */
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Measures how long the backend needs to accept a player into a round, and to end it.</summary>
public sealed class TournamentMetricsService(IMetricsReporter metrics, ILiveOpMetricsService liveOps, ITimeProvider time) : GameService
{
    public const string Name = "client_tournament";

    private readonly Dictionary<string, long> _enrolls = [], _claims = [];

    public override Task InitializeAsync()
    {
        Listen<TournamentEnrollSentSignal>(EnrollRequestSent);
        Listen<TournamentClaimSentSignal>(ClaimRequestSent);
        Listen<TournamentOnStatusArrivedSignal>(OnTournamentStatusArrived);
        Listen<TournamentActivatedSignal>(OnTournamentActivated);
        Listen<TournamentActivatedFailedSignal>(OnTournamentsActivatedFailed);
        Listen<TournamentDeactivatedSignal>(OnTournamentDeactivated);
        Listen<TournamentFtuePopupShownSignal>(OnTournamentFtueShown);
        Listen<TournamentOnInfoButtonClickedSignal>(OnTournamentInfoButtonClicked);
        return Task.CompletedTask;
    }

    /// <summary>
    /// A repeated request overwrites the stamp, so the time is measured from the latest one.
    /// </summary>
    private void EnrollRequestSent(string id) => _enrolls[id] = time.ServerTimeInMilliseconds;
    private void ClaimRequestSent(string id) => _claims[id] = time.ServerTimeInMilliseconds;

    private void OnTournamentActivated(TournamentActivatedPayload activated) => liveOps.OnLiveOpEventActivated(Name, activated.EventId);
    private void OnTournamentsActivatedFailed(TournamentActivatedFailedPayload failed) =>
        liveOps.OnLiveOpEventActivatedFailed(Name, failed.EventId, failed.ShortError);
    private void OnTournamentDeactivated(string id) => liveOps.OnLiveOpEventDeactivated(Name, id);
    private void OnTournamentFtueShown(string id) => liveOps.OnLiveOpEventFtueShown(Name, id);
    private void OnTournamentInfoButtonClicked(string id) => liveOps.OnLiveOpEventInfoButtonClicked(Name, id);

    private void OnTournamentStatusArrived(TournamentOnStatusArrivedPayload arrived)
    {
        // Only a status above PreEnroll settles a waiting enroll; otherwise the claims are
        // searched. If both wait, the enroll goes first and the claim stays for a later status. An
        // enroll sent at 1000 and answered at 1250 reports 250 with the source "enroll".
        var isEnrolled = arrived.Status > LeaderboardUserStatus.PreEnroll && _enrolls.ContainsKey(arrived.EventId);
        // Remove both tests for a stamp and takes it out, so further statuses don't report the
        // same request again.
        if ((isEnrolled ? _enrolls : _claims).Remove(arrived.EventId, out var sent))
            metrics.Send(
                "client_tournament_status_updated", time.ServerTimeInMilliseconds - sent,
                new("source", isEnrolled ? "enroll" : TournamentLiveOpConst.Claim),
                new("result", $"{arrived.Status}"),
                new("event_type", arrived.EventType));
    }
}
