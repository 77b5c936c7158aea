/*
 * Sends the player's requests about the masters' event to the backend, and the cheats to a host of
 * their own. Requests run inside Ask. Those that go through Post do not read the reply but build a
 * fresh result once the call has returned, while GetStatusAsync and SyncCollectibleAsync hand on
 * what the server sent.
 */
using System.Globalization;
using Quillfen.Nelvora.Network;

namespace Nelvora.Features.Masters.Boards;

public partial class NelvoMasterSocialService
{
    private string Cheats => $"/cheats-api/users/{user.UserId}/nelvomasters";

    public Task<GetStatusHttpResponse> GetStatusAsync() =>
        Ask(async () => Succeeded(await _http.Get<GetStatusHttpResponse>(GetUri($"{Player}/status"))));

    /// <summary>It alone leaves the kind of its success open.</summary>
    public Task<JoinNelvoMastersHttpResponse> JoinNelvoMastersAsync() => Ask(async () =>
    {
        // The reply is not read; success is set by hand once the call has returned without an
        // exception.
        await _http.Post(GetUri($"{Player}/join"), new JoinNelvoMastersHttpRequest());
        return new JoinNelvoMastersHttpResponse { IsSuccessful = true };
    });

    public Task<LeaveLastJourneyHttpResponse> LeaveLastJourneyAsync() =>
        Post<LeaveLastJourneyHttpResponse>($"{Player}/leave-last-journey", new LeaveLastJourneyHttpRequest());
    public Task<ClaimRewardsHttpResponse> ClaimRewardsAsync(ClaimRewardsHttpRequest request) =>
        Post<ClaimRewardsHttpResponse>($"{Player}/claim-rewards", request);

    public Task<SyncProgressHttpResponse> SyncCollectibleAsync(SyncProgressHttpRequest request) =>
        Ask(async () => Checked(await _http.Post<SyncProgressHttpResponse>(GetUri($"{Player}/sync-progress/silent"), request)));

    public Task<RemoveNelvoMastersUserHttpResponse> RemoveNelvoMasterUserCheat() => Ask(async () =>
    {
        await _http.Delete(GetCheatsUri(Cheats));
        return Succeeded(new RemoveNelvoMastersUserHttpResponse());
    });

    public Task<FillLeaderboardHttpResponse> FillLeaderboardCheat(long botCount) =>
        Post<FillLeaderboardHttpResponse>($"{Cheats}/fill-leaderboard", new FillLeaderboardHttpRequest(botCount), isCheat: true);

    /// <param name="configuration">The first and the last block, and the period.</param>
    public Task<RecreateNelvoMasterHttpResponse> RecreateNelvoMasters(string configuration)
    {
        // Needs at least three parts separated by single spaces and ignores further ones. With
        // fewer, the caller gets an error result and no request is sent.
        if (configuration.Split(' ') is not [var start, var end, var period, ..])
            return Task.FromResult(new RecreateNelvoMasterHttpResponse { ErrorType = ErrorType.Empty, ErrorInfo = "Arguments failed" });
        // The request takes the period first although the text has it last: "10 20 7" becomes 7,
        // 10, 20.
        var request = new RecreateNelvoMasterHttpRequest(NumberOf(period), NumberOf(start), NumberOf(end));
        return Post<RecreateNelvoMasterHttpResponse>($"{Cheats}/recreate", request, isCheat: true);

        // Parsing happens before Post and outside Ask, so a part that is no whole number throws to
        // the caller directly instead of giving an error result.
        static long NumberOf(string text) => long.Parse(text, CultureInfo.InvariantCulture);
    }

    private Uri GetCheatsUri(string path) => new UriBuilder(backend.CheatsApiGatewayHostName) { Path = path }.Uri;

    /// <summary>
    /// T only names the result to create. The flag chooses the host and must fit the path: paths
    /// that begin with Cheats need isCheat.
    /// </summary>
    private Task<T> Post<T>(string path, object request, bool isCheat = false) where T : NelvoMastersResult, new() => Ask(async () =>
    {
        await _http.Post(isCheat ? GetCheatsUri(path) : GetUri(path), request);
        return Succeeded(new T());
    });
}
