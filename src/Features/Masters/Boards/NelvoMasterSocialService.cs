using System.Globalization;
using Modules.OnlineOnlyMode.Service;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Features.Masters.Boards;

/// <summary>
/// The masters' line to the backend. What the backend has against a call stands in the answer, never in an exception. The game asks for
/// leaderboards and has damaged data cleared; all other calls are for a backend that keeps the masters' journeys itself.
/// </summary>
public sealed class NelvoMasterSocialService(
    ILogger logger, IUserInfo user, IBackendConfiguration backend, IOfflineService offline, IInternetReachabilityService internet, HttpProxyFactory factory)
{
    private const int TimedOut = 408;

    /// <summary>Names travel as the records declare them.</summary>
    private readonly HttpProxy _http = factory.Create(new() { Timeout = 5, RetryAttempts = 2, VerboseLogging = false, JsonSerializerSettings = new() });

    private string Player => $"/api/v1/users/{user.UserId}/nelvomasters";
    private string Cheats => $"/cheats-api/users/{user.UserId}/nelvomasters";

    public Task<GetStatusHttpResponse> GetStatusAsync() =>
        Ask(async () => Succeeded(await _http.Get<GetStatusHttpResponse>(GetUri($"{Player}/status"))));

    /// <summary>It alone leaves the kind of its success open.</summary>
    public Task<JoinNelvoMastersHttpResponse> JoinNelvoMastersAsync() => Ask(async () =>
    {
        await _http.Post(GetUri($"{Player}/join"), new JoinNelvoMastersHttpRequest());
        return new JoinNelvoMastersHttpResponse { IsSuccessful = true };
    });

    public Task<LeaveLastJourneyHttpResponse> LeaveLastJourneyAsync() => Tell<LeaveLastJourneyHttpResponse>($"{Player}/leave-last-journey", new LeaveLastJourneyHttpRequest());
    public Task<ClaimRewardsHttpResponse> ClaimRewardsAsync(ClaimRewardsHttpRequest request) => Tell<ClaimRewardsHttpResponse>($"{Player}/claim-rewards", request);

    public Task<SyncProgressHttpResponse> SyncCollectibleAsync(SyncProgressHttpRequest request) =>
        Ask(async () => Checked(await _http.Post<SyncProgressHttpResponse>(GetUri($"{Player}/sync-progress/silent"), request)));

    public Task<ClearCorruptedNelvoMasterDataHttpResponse> ClearCorruptedNelvoMasterDataAsync() =>
        Ask(async () => Checked(await _http.Post<ClearCorruptedNelvoMasterDataHttpResponse>(
            GetUri($"{Player}/clear-corrupted-data/silent"), new ClearCorruptedNelvoMasterDataHttpRequest())));

    /// <summary>Nothing when there is none now.</summary>
    public async Task<GetLeaderboardHttpResponse?> GetLeaderboardAsync()
    {
        if (offline.IsOffline)
            return null;
        var uri = GetUri($"/api/v1/leaderboard/{user.CountryCode}");
        try
        {
            return await _http.Get<GetLeaderboardHttpResponse>(uri);
        }
        catch (BackendCommunicationException error)
        {
            // That nobody answers in time is no news.
            if (error.StatusCode != TimedOut && internet.IsConnected)
                logger.Error($"Exception during GetLeaderboardAsync url: {uri}. ex: {error}. StatusCode: {error.StatusCode}. Details: {error.Details}. InnerException: {error.InnerException}");
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Exception during GetLeaderboardAsync url: {uri} ex: {error}.");
        }
        return null;
    }

    /// <summary>There are no leagues now.</summary>
    public Task<GetLeagueLeaderboardHttpResponse> GetLeagueLeaderboardAsync() => Task.FromResult(new GetLeagueLeaderboardHttpResponse());

    public Task<RemoveNelvoMastersUserHttpResponse> RemoveNelvoMasterUserCheat() => Ask(async () =>
    {
        await _http.Delete(GetCheatsUri(Cheats));
        return Succeeded(new RemoveNelvoMastersUserHttpResponse());
    });

    public Task<FillLeaderboardHttpResponse> FillLeaderboardCheat(long botCount) =>
        Tell<FillLeaderboardHttpResponse>($"{Cheats}/fill-leaderboard", new FillLeaderboardHttpRequest(botCount), isCheat: true);

    /// <param name="configuration">The first and the last block, and the period.</param>
    public Task<RecreateNelvoMasterHttpResponse> RecreateNelvoMasters(string configuration)
    {
        if (configuration.Split(' ') is not [var start, var end, var period, ..])
            return Task.FromResult(new RecreateNelvoMasterHttpResponse { ErrorType = ErrorType.Empty, ErrorInfo = "Arguments failed" });
        var request = new RecreateNelvoMasterHttpRequest(NumberOf(period), NumberOf(start), NumberOf(end));
        return Tell<RecreateNelvoMasterHttpResponse>($"{Cheats}/recreate", request, isCheat: true);

        static long NumberOf(string text) => long.Parse(text, CultureInfo.InvariantCulture);
    }

    private Uri GetUri(string path) => new UriBuilder(backend.ApiGatewayHostName) { Path = path }.Uri;
    private Uri GetCheatsUri(string path) => new UriBuilder(backend.CheatsApiGatewayHostName) { Path = path }.Uri;

    private Task<T> Tell<T>(string path, object request, bool isCheat = false) where T : NelvoMastersResult, new() => Ask(async () =>
    {
        await _http.Post(isCheat ? GetCheatsUri(path) : GetUri(path), request);
        return Succeeded(new T());
    });

    private static T Succeeded<T>(T? answer) where T : NelvoMastersResult, new()
    {
        answer ??= new T();
        (answer.IsSuccessful, answer.ErrorType) = (true, ErrorType.Empty);
        return answer;
    }

    /// <summary>No answer is a good one.</summary>
    private static T Checked<T>(T? answer) where T : NelvoMastersBaseResponse, new() => answer is { IsProcessable: false }
        ? new T { ErrorType = (ErrorType)answer.Type!, ErrorInfo = answer.Message ?? "" }
        : Succeeded(answer);

    private static async Task<T> Ask<T>(Func<Task<T>> call) where T : NelvoMastersResult, new()
    {
        try
        {
            return await call();
        }
        catch (BackendCommunicationException error)
        {
            HttpMigrationUtilities.GetErrorTypeAndMessage(error.Details, out var type, out var message);
            return new T { ErrorType = type, ErrorInfo = message };
        }
    }
}
