using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Tournaments that may show themselves before a level. Nobody binds it while there are none.</summary>
public partial interface ITournamentPreLevelProvider
{
    /// <summary>The most important first; nothing when none is of these types.</summary>
    List<PreLevelProviderData>? GetActiveEvents(params string[] eventTypes);
}

public sealed record PreLevelProviderData(
    string EventId, string EventType, IAsset PreLevelAsset, Func<string, TournamentLeaderboardViewData> CreateLeaderboardPopupViewData, Func<bool> ShouldShowAction);

/// <summary>Where the player stands.</summary>
public sealed record TournamentLeaderboardViewData(string EventSubType, long PlayerScore, int CurrentRank, int CurrentRound, int PlayedRounds);

/// <summary>A tournament's own view, below the popup before a level.</summary>
public abstract class TournamentPreLevelView : Component
{
    /// <summary>Also whenever the player's score has changed.</summary>
    public abstract void Show(PreLevelProviderData tournament, TournamentLeaderboardViewData viewData);
}

/// <summary>Keyed by the event.</summary>
public sealed class TournamentUserScoreChanged : IdentitySignal<string>;

public enum TournamentAnalyticTriggerType { PreLevelBannerDisplayed = 23 }

public sealed record TournamentAnalyticTriggerPayload(string EventId, TournamentAnalyticTriggerType Type, string Source);
public sealed class TournamentAnalyticTriggerSignal : Signal<TournamentAnalyticTriggerPayload>;
