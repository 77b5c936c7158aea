using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Tournaments that may show themselves before a level.</summary>
public interface ITournamentPreLevelProvider
{
    void Register(
        string eventId, string eventType, int priority, ITournamentStandings tournamentViewDataController,
        ITournamentLook viewController, object tournamentLiveOpModel);
    void UnRegister(string eventId);
    PreLevelProviderData? GetEventById(string eventId);

    /// <summary>The most important first; nothing when none is of these types.</summary>
    List<PreLevelProviderData>? GetActiveEvents(params string[] eventTypes);
}

/// <param name="TournamentLiveOpModel">The tournament's stored data, which only its own views understand.</param>
public sealed record PreLevelProviderData(
    string EventId, string EventType, int Priority, ITournamentStandings TournamentViewDataController,
    ITournamentLook ViewController, object TournamentLiveOpModel, Func<bool> ShouldShowAction);

/// <summary>Tells where the player stands.</summary>
public interface ITournamentStandings
{
    /// <param name="source">The caller's name for reports.</param>
    ITournamentStanding? GetStanding(string source);
}

public interface ITournamentStanding
{
    string EventSubType { get; }
    long PlayerScore { get; }
    int CurrentRank { get; }
    int CurrentRound { get; }
    int PlayedRounds { get; }
}

/// <summary>What a tournament looks like.</summary>
public interface ITournamentLook
{
    /// <summary>Its banner before a level; not every tournament has one.</summary>
    IAsset? PreLevelAsset { get; }
}

/// <summary>A tournament's own view, below the popup before a level.</summary>
public abstract class TournamentPreLevelView : GameView
{
    /// <summary>Called also whenever the player's score has changed.</summary>
    public abstract void Show(PreLevelProviderData tournament, ITournamentStanding standing);
}

/// <summary>Keyed by the event.</summary>
public sealed class TournamentUserScoreChanged : IdentitySignal<string>;
