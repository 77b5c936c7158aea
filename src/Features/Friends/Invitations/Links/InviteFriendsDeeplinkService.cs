/*
 * Takes an invitation token from a deep link or a conversion, stores it in the model, and sends it
 * to the backend. Sending needs a token and a finished authentication, which may come in either
 * order, so both paths end in AttemptToSendDeeplink. The token leaves the model only after a
 * successful answer. A level in that answer goes to InviteFriendsGoalLevelProvider, which adds it
 * to the wins.
 */
using Core.Signal;
using Nelvora.Game.Reports;
using Newtonsoft.Json;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Modules.InviteFriends;

/// <param name="GoalLevel">The friend counts from this level on.</param>
public sealed record LinkInviteeResponse(int? GoalLevel);

/// <summary>Tells the backend whose invitation the player has followed. Repeats that at each start until the backend has confirmed it.</summary>
public sealed class InviteFriendsDeeplinkService : GameService
{
    private const string TokenKey = "deep_link_sub1", CampaignKey = "af_c_id", InviteCampaign = "invite_friends_c_id";
    private const string Tag = InviteFriendsConst.InviteFriendsErrorTag;

    private readonly ILogger _logger;
    private readonly IWebsocketRequestService _requests;
    private readonly InviteFriendsGoalLevelProvider _goalLevel;
    private readonly InviteFriendsDeepLinkModel _model;
    /// <summary>
    /// Stays true once set. Until then, tokens are only stored.
    /// </summary>
    private bool _isAuthTokenReceived;

    public InviteFriendsDeeplinkService(
        ILogger logger, IWebsocketRequestService requests, InviteFriendsGoalLevelProvider goalLevel,
        InviteFriendsDeepLinkModel model, IAppsFlyerDeepLinkProvider links)
    {
        _logger = logger;
        _requests = requests;
        _goalLevel = goalLevel;
        _model = model;
        // The link may have arrived before this service was started.
        if (links.LastDeepLinkEventsArgs is { } link)
            OnAppsFlyerDeeplinkReceived(link);
        // Handled after the link, so this token wins if both are present. Neither is sent yet, as
        // authentication is only noticed after InitializeAsync.
        if (links.LastInviteToken is { Length: > 0 } token)
            OnInviteTokenSuccess(token);
    }

    public override Task InitializeAsync()
    {
        Listen<AppsFlyerDeeplinkReceivedSignal>(OnAppsFlyerDeeplinkReceived);
        Listen<AppsFlyerConversionDeeplinkReceivedSignal>(OnInviteTokenSuccess);
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        return Task.CompletedTask;
    }

    private void OnAppsFlyerDeeplinkReceived(DeepLinkEventsArgs args)
    {
        if (args.status != DeepLinkStatus.FOUND)
            return;
        var link = args.deepLink ?? [];
        // A value that isn't a string counts as missing. That is only logged for the invitation
        // campaign, since other links needn't have a token.
        if (link.GetValueOrDefault(TokenKey) is string token)
            OnInviteTokenSuccess(token);
        else if (link.GetValueOrDefault(CampaignKey) is InviteCampaign)
            _logger.Error($"Deeplink received but '{TokenKey}' was not found. Extra Info: {JsonConvert.SerializeObject(args)}", Tag);
    }

    private void OnInviteTokenSuccess(string token)
    {
        // Stored before it is sent, so that a failed request or a restart doesn't lose it. A newer
        // token replaces one that is still waiting.
        _model.SetDeepLinkSub1Result(token);
        AttemptToSendDeeplink();
    }

    private void OnAuthenticationFinished()
    {
        _isAuthTokenReceived = true;
        AttemptToSendDeeplink();
    }

    private void AttemptToSendDeeplink()
    {
        if (_isAuthTokenReceived && _model.GetDeepLinkSub1Result() is { Length: > 0 } token)
            LinkInvitee(token).Forget();
    }

    private async Task LinkInvitee(string token)
    {
        try
        {
            var answer = await _requests.Request<LinkInviteeResponse>(
                "invite-service", "linkInvitee", new { inviteToken = token }, timeout: 5, retryCount: 3);
            if (answer is not { IsSuccess: true, Data: { } linked })
            {
                // The token stays in the model, so the next authentication or the next link sends
                // it again.
                _logger.Error($"Error trying to link invitee. Error: {answer.Error}", Tag);
                return;
            }
            // An answer without a level is a success too. The provider keeps the first level it
            // gets, so a repeated answer doesn't change it.
            if (linked.GoalLevel is { } level)
                _goalLevel.SetGoalLevel(level);
            // The player may have followed another link since then.
            if (_model.GetDeepLinkSub1Result() == token)
                _model.ResetDeepLinkSub1Result();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The call isn't awaited, so the error has to be logged here. The token is kept for
            // another try.
            _logger.Error($"Experienced an exception while sending invitee link {error}", Tag);
        }
    }
}
