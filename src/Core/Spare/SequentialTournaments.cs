/*
 * Picks the tournament that matters at a given time out of an ordered list. Each query scans the
 * list anew and asks the tournaments themselves about their state, so nothing is cached here. The
 * current one is the last that is joined and not completed, or else the first that can be joined.
 * Upcoming ones are searched separately.
 */
using System.Diagnostics.CodeAnalysis;

namespace Modules.NewLiveEvents.Scripts;

/// <summary>One of several tournaments in a row.</summary>
public interface ITournament
{
    bool IsTimeOver(DateTime dateTime);
    bool IsNotStartedYet(DateTime dateTime);
    bool IsCompleted(DateTime dateTime);
    void Complete();
    bool IsJoined();
    bool IsItUpcomingTournament(DateTime dateTime);
    bool IsAvailableToJoin(DateTime dateTime);
    void Join();
    bool DidWin(DateTime dateTime);
}

/// <summary>Which of them runs or comes.</summary>
public interface ISequentialTournaments<T> where T : class, ITournament
{
    bool TryGetCurrentTournament(DateTime dateTime, [NotNullWhen(true)] out T? tournament);
    bool IsAvailableToJoinAnyTournament(DateTime dateTime);
    bool IsThereAnyUpcomingTournament(DateTime dateTime);
    bool TryGetUpcomingTournament(DateTime dateTime, [NotNullWhen(true)] out T? tournament);
}

/// <summary>Tournaments that run one after another, in the order of the list.</summary>
public sealed class SequentialTournaments<T>(List<T> tournaments) : ISequentialTournaments<T> where T : class, ITournament
{
    public List<T> tournaments = tournaments;

    /// <summary>
    /// With an empty list every search gives false and a null tournament.
    /// </summary>
    public SequentialTournaments() : this([]) { }

    /// <summary>One that the player is in comes before one that could be joined.</summary>
    public bool TryGetCurrentTournament(DateTime dateTime, [NotNullWhen(true)] out T? tournament) =>
        TryGetLastTournamentThatJoinedButNotCompleted(dateTime, out tournament) || TryGetAvailableToJoinTournament(dateTime, out tournament);

    /// <summary>
    /// This can be true while TryGetCurrentTournament returns a different tournament, as a joined
    /// one goes first there.
    /// </summary>
    public bool IsAvailableToJoinAnyTournament(DateTime dateTime) => TryGetAvailableToJoinTournament(dateTime, out _);
    public bool IsThereAnyUpcomingTournament(DateTime dateTime) => TryGetUpcomingTournament(dateTime, out _);
    public bool IsThereAnyTournamentThatJoinedButNotCompleted(DateTime dateTime) => TryGetLastTournamentThatJoinedButNotCompleted(dateTime, out _);

    /// <summary>
    /// Takes the first match by place in the list and compares no start times, so the list must be
    /// in order of time for this to be the next one.
    /// </summary>
    public bool TryGetUpcomingTournament(DateTime dateTime, [NotNullWhen(true)] out T? tournament) =>
        (tournament = tournaments.Find(one => one.IsNotStartedYet(dateTime))) != null;

    public bool TryGetAvailableToJoinTournament(DateTime dateTime, [NotNullWhen(true)] out T? tournament) =>
        (tournament = tournaments.Find(one => one.IsAvailableToJoin(dateTime))) != null;

    /// <summary>
    /// Searches from the end: if the first and third are both joined and not completed, the third
    /// is returned.
    /// </summary>
    public bool TryGetLastTournamentThatJoinedButNotCompleted(DateTime dateTime, [NotNullWhen(true)] out T? tournament) =>
        (tournament = tournaments.FindLast(one => one.IsJoined() && !one.IsCompleted(dateTime))) != null;
}
