using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Enters the player into an event of the backend, and hears when the event is over for this player.</summary>
public sealed class TournamentEntrance(string eventId, ILiveOpsActivationService activation, ILogger logger)
{
    private const float PatienceSeconds = 60;

    /// <returns>Returns the event's data for a participant, or null if the player isn't accepted.</returns>
    public async Task<TournamentLiveOpData?> Enter()
    {
        var answer = await activation.ActivateLiveOps<TournamentLiveOpData>(eventId, parentId: null, PatienceSeconds);
        if (!answer.IsSuccess)
        {
            if (answer.Error != "timeout")
                Complain($"Can't activate Tournament event, id: {eventId}, error: {answer.Error}");
            SignalBus.Get<TournamentActivatedFailedSignal>().Invoke(new(eventId, answer.ShortError));
            return null;
        }
        if (answer.Data?.Leaderboard == null)
        {
            Complain($"Can't activate Tournament event, id: {eventId}, LeaderboardStateAndConfig Data is null");
            return null;
        }
        return answer.Data;
    }

    /// <summary>Saves the event, so that the player is still in it after a start without a connection.</summary>
    public void Remember(TournamentLiveOpData data) => activation.UpdateCachedLiveOpDataAfterActivation(eventId, data.EventType ?? "", data);

    public void Leave() => activation.DeactivateLiveOps(eventId, parentId: null, completed: true);

    private void Complain(string what) => logger.Error(what, TournamentLiveOpConst.Tag);
}
