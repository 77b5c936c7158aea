using Core.Signal;
using Modules.Level.Scripts;
using Nelvora.Core.Foundation;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Network;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <summary>Whether the player was invited as a partner, and the levels between which wins count for the other player.</summary>
public sealed record InviteeData(bool IsInvitee, int LevelThreshold, int MaxLevelGoal);

/// <summary>Tells with each won level that a partner waits for it.</summary>
public sealed class InvitePartnerLevelProvider(ILogger logger, IWebsocketRequestService requests) : GameService, ILevelWinPayloadGenerator
{
    private InviteeData? _data;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(() => Ask().Forget());
        return Task.CompletedTask;
    }

    public bool TryGetLevelWinPayload(out LevelWinPayload? payload)
    {
        payload = _data is { IsInvitee: true }
            ? new LevelWinPayload("invitePartner", new JObject { ["levelThreshold"] = _data.LevelThreshold, ["maxLevelGoal"] = _data.MaxLevelGoal })
            : null;
        return payload != null;
    }

    /// <summary>Without an answer, the last known data stay.</summary>
    private async Task Ask()
    {
        try
        {
            var answer = await requests.Request<InviteeData>("invite-service", "getInviteeData", new { }, timeout: 5, retryCount: 3);
            if (answer.IsSuccess)
                _data = answer.Data;
        }
        catch (Exception error) when (error is not BackendCommunicationException)
        {
            logger.Error($"An exception occurred while trying to fetch invitee data. ex: {error}", InvitePartnerConstants.InvitePartnerTag);
        }
    }
}
