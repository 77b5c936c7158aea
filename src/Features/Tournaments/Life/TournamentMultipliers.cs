/*
 * Feeds an event's win streak into the generic progress service. Begin builds the controller and
 * hands over the first state, and Update passes on each later one, doing nothing for data without
 * a streak.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>In some events each further win in a row counts more.</summary>
public sealed class TournamentMultipliers(IGenericProgressService progress, IGenericProgressRewardsService rewards, ILogger logger)
{
    private const string ControllerKind = "tournamentLiveOp";

    /// <returns>Returns null if all wins count the same.</returns>
    public IGenericProgressController? Begin(string eventId, TournamentLiveOpData data, GenericProgressStateData? lastSeen)
    {
        if (data.TournamentLiveOpState?.StreakStateAndConfig is not { Config: { } config } streak)
            return null;
        var controller = new GenericProgressControllerFactory(eventId, config, rewards, logger).Create(TournamentLiveOp.Multiplier, ControllerKind);
        // The last seen state goes out before SetData brings in the current one, and the
        // controller is created ahead of both.
        if (lastSeen != null)
            SignalBus.Get<GenericProgressDataUpdatedSignal>().Invoke(lastSeen);
        progress.SetData(streak);
        return controller;
    }

    public void Update(TournamentLiveOpData data)
    {
        if (data.TournamentLiveOpState?.StreakStateAndConfig is { } streak)
            progress.SetData(streak);
    }
}
