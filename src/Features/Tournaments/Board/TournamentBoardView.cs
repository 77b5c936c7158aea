/*
 * Passes tournament data from a controller to whichever board is in use.
 * TournamentLeaderboardController forwards the call to its view, and TournamentBoardView stores
 * the data in its properties before it calls ShowEntries, where a derived board does the drawing.
 * Inject must have run by then if the board uses CreateRows, which reads Player.
 */
using Quillfen.Nelvora.PlayerUIPublicInfo;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A board of some kind, as its popup asks for it.</summary>
public interface ILeaderboardView
{
    Task HandleLeaderboardEntries(
        TournamentViewData? tournamentViewData, string tournamentId, TournamentLiveOpModel tournamentLiveOpModel,
        TournamentLeaderboardViewData tournamentLeaderboardViewData);
}

/// <summary>The base of all kinds of boards: the players on it, and the ranks that the player has already seen.</summary>
public abstract class TournamentBoardView : GameView, ILeaderboardView
{
    protected IPlayerUIPublicInfoService Player { get; private set; } = null!;
    protected ILogger Logger { get; private set; } = null!;
    /// <summary>
    /// Starts as an empty object, unlike Model, so it can be read before the first entries arrive.
    /// </summary>
    protected TournamentLeaderboardViewData Data { get; private set; } = new();
    protected TournamentLiveOpModel Model { get; private set; } = null!;
    /// <summary>
    /// Null if there is no tournament data or it has no board, so a derived board has to check it.
    /// </summary>
    protected LeaderboardEntryData? Entries { get; private set; }

    [Inject]
    public void Inject(IPlayerUIPublicInfoService player, ILogger logger) => (Player, Logger) = (player, logger);

    public Task HandleLeaderboardEntries(
        TournamentViewData? tournamentViewData, string tournamentId, TournamentLiveOpModel tournamentLiveOpModel,
        TournamentLeaderboardViewData tournamentLeaderboardViewData)
    {
        // All three are replaced on each call and must be set before ShowEntries, which receives
        // only the id.
        Entries = tournamentViewData?.Board;
        Model = tournamentLiveOpModel;
        Data = tournamentLeaderboardViewData;
        return ShowEntries(tournamentId);
    }

    protected abstract Task ShowEntries(string tournamentId);

    /// <summary>Shows the player's chosen name and picture, if there are any.</summary>
    protected List<LeaderboardEntryModel> CreateRows(LeaderboardEntryData entries) =>
        Data.CreateLeaderboardEntryModels(entries, Player.CredentialsIsUpdated ? Player.PlayerUIInfoData : null);
}

/// <summary>
/// The view may be null. ShowLeaderboard then does nothing and returns a completed task.
/// </summary>
public sealed class TournamentLeaderboardController(ILeaderboardView? _leaderboardView)
{
    public Task ShowLeaderboard(
        TournamentViewData? tournamentViewData, string tournamentId, TournamentLiveOpModel tournamentLiveOpModel,
        TournamentLeaderboardViewData tournamentLeaderboardViewData) =>
        _leaderboardView?.HandleLeaderboardEntries(tournamentViewData, tournamentId, tournamentLiveOpModel, tournamentLeaderboardViewData)
        ?? Task.CompletedTask;
}
