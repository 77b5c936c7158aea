/*
 * Fetches the world and country tables and hands them to NelvoMasterController. Online answers are
 * also cached, and this is the copy that a later offline run reads. Whether rows came or not, the
 * run ends by planning the next refresh and calling back, unless the game restarted in the
 * meantime.
 */
using Core.Signal;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Features.Masters.Boards;

/// <summary>Brings the tables from the backend, or from the device while there is no connection.</summary>
public sealed class UpdateLeaderBoardsCommand(
    NelvoMasterController masters, NelvoMasterSocialService social, IOfflineService offline, IOfflineStorageService storage, ILogger logger)
{
    /// <param name="done">Hears whether there was anything.</param>
    public void Execute(Action<bool>? done = null) => Run(done).Forget();

    private async Task Run(Action<bool>? done)
    {
        // Set by the signal while the fetch is awaited. It keeps a late answer from reaching the
        // controller after a restart, and stops the callback, too.
        var isRestarting = false;
        var signals = new Listeners();
        signals.Listen<GameRestartSignal>(() => { isRestarting = true; });
        var reply = default(GetLeaderboardHttpResponse);
        try
        {
            reply = await Fetch();
            if (isRestarting || reply == null)
                return;
            // A table that the answer lacks is an empty one.
            masters.UpdateWorld(reply.Global?.Users ?? []);
            masters.UpdateCountry(reply.Country?.Users ?? []);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Exception(error);
        }
        finally
        {
            signals.End();
            if (!isRestarting)
            {
                // Stands in the finally block so that a failed fetch doesn't end the refreshes.
                masters.PlanNextRefresh();
                // True means that an answer came, even one whose tables are empty.
                done?.Invoke(reply != null);
            }
        }
    }

    private async Task<GetLeaderboardHttpResponse?> Fetch()
    {
        if (offline.IsOffline)
            return await storage.GetDataAsync<GetLeaderboardHttpResponse>(OfflineStorageType.Leaderboard);
        var reply = await social.GetLeaderboardAsync();
        if (reply != null)
            masters.CacheLeaderboardForOffline(reply);
        return reply;
    }
}
