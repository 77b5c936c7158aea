using Modules.OnlineOnlyMode.Service;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Features.Masters.Boards;

/// <summary>
/// The masters' line to the backend. What the backend has against a call stands in the answer, never in an exception. The game asks for
/// leaderboards and has damaged data cleared; all other calls are for a backend that keeps the masters' journeys itself.
/// </summary>
public sealed partial class NelvoMasterSocialService(
    ILogger logger, IUserInfo user, IBackendConfiguration backend, IOfflineService offline,
    IInternetReachabilityService internet, HttpProxyFactory factory)
{
    private const int TimedOut = 408;

    /// <summary>Names travel as the records declare them.</summary>
    private readonly HttpProxy _http = factory.Create(
        new() { Timeout = 5, RetryAttempts = 2, VerboseLogging = false, JsonSerializerSettings = new() });

    private string Player => $"/api/v1/users/{user.UserId}/nelvomasters";

    public Task<ClearCorruptedNelvoMasterDataHttpResponse> ClearCorruptedNelvoMasterDataAsync() =>
        Ask(async () => Checked(await _http.Post<ClearCorruptedNelvoMasterDataHttpResponse>(
            GetUri($"{Player}/clear-corrupted-data/silent"), new ClearCorruptedNelvoMasterDataHttpRequest())));

    /// <summary>Returns null if there is none at present.</summary>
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
            // A timeout isn't worth a report.
            if (error.StatusCode != TimedOut && internet.IsConnected)
                logger.Error(
                    $"Exception during GetLeaderboardAsync url: {uri}. ex: {error}. StatusCode: {error.StatusCode}. Details: {error.Details}. InnerException: {error.InnerException}");
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Exception during GetLeaderboardAsync url: {uri} ex: {error}.");
        }
        return null;
    }

    /// <summary>Returns an empty answer, since there are no leagues at present.</summary>
    public Task<GetLeagueLeaderboardHttpResponse> GetLeagueLeaderboardAsync() => Task.FromResult(new GetLeagueLeaderboardHttpResponse());

    private Uri GetUri(string path) => new UriBuilder(backend.ApiGatewayHostName) { Path = path }.Uri;

    private static T Succeeded<T>(T? answer) where T : NelvoMastersResult, new()
    {
        answer ??= new T();
        answer.IsSuccessful = true;
        answer.ErrorType = ErrorType.Empty;
        return answer;
    }

    /// <summary>A missing answer counts as success.</summary>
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
