using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>Asks for the rewards that the backend holds. They come as a state that rides in the answer.</summary>
public interface IRewardsRequestHandler
{
    /// <summary>Completes when the request has ended, whether it succeeded or not.</summary>
    Task GetRewardsAsync();
}

public sealed class RewardsRequestHandler(IWebsocketRequestService requests, ILogger logger) : GameService, IRewardsRequestHandler
{
    public override Task InitializeAsync()
    {
        Listen<UpdateProfileConfigurationsSignal>(GetRewards);
        return base.InitializeAsync();
    }

    public async Task GetRewardsAsync()
    {
        try
        {
            await requests.Request<JObject>("reward-service", "getRewards", new { }, timeout: 2, retryCount: 2);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"The request failed, the reason: {error.Message}, The stacktrace is: {error.StackTrace}", "GetRewardRequest");
        }
    }

    private void GetRewards() => GetRewardsAsync().Forget();
}
