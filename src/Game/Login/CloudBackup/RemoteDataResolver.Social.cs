/*
 * Signs the player in through a social provider and finds out whether the game must restart to
 * take over other progress. TrySocialLogin does the work for both entry points: the token one
 * returns or throws, the older one reports through callbacks. A changed user leads to a restart;
 * for the same user the state replicator decides. Both entry points schedule the restart for the
 * next frame.
 */
using System.Globalization;
using Analytics.GameStats.UserStats;
using Modules.SocialLogin.Scripts;
using Nelvora.Game.GameLoop.Restart;
using Quillfen.Nelvora.Login;

namespace Data.DataBaseNS.RemoteDataNS;

/// <summary>Signing in may bring another player's progress, or this player's from another device.</summary>
public sealed partial class RemoteDataResolver
{
    /// <summary>
    /// ErrorMessage is empty unless the login failed, and a failed login doesn't ask for a restart.
    /// </summary>
    public sealed record SocialLoginResult(bool IsLoggedIn, bool RestartRequired, string ErrorMessage);

    /// <summary>Returns whether the game restarts; fails when the backend doesn't accept the sign-in.</summary>
    public async Task<bool> TokenBasedSocialLogin(string providerName, string token, string source)
    {
        var result = await TrySocialLogin(providerName, token, source);
        // Not awaited, so the caller gets its answer before the restart comes.
        if (result.RestartRequired)
            RestartSoon().Forget();
        return result.ErrorMessage.Length == 0 ? result.RestartRequired : throw new InvalidOperationException(result.ErrorMessage);
    }

    public async Task<SocialLoginResult> TrySocialLogin(string providerName, string providerId, string? source)
    {
        // Read before the login, so that the comparison below uses the earlier player whatever the
        // login does to userInfo.
        var presentUser = userInfo.UserId;
        var details = new BackendSocialLoginDetailsData(
            providerName, providerId, sessions.GetSessionId().ToString(CultureInfo.InvariantCulture),
            sessions.UserData.AmountSession, source);
        // Only an explicit true chooses the token call; without configuration data the id call is
        // made.
        var login = configuration.Value.ClientConfigData?.TokenBasedSocialLogin == true
            ? await loginService.LoginWithSocialToken(useNelvoId: false, details)
            : await loginService.LoginWithSocialId(details);
        // No answer counts as a failure only while no change of player is under way. Otherwise the
        // null goes on to the comparison, where it differs from the present user's id.
        if (login == null && !playerChange.IsUnderWay)
            return new SocialLoginResult(IsLoggedIn: false, RestartRequired: false, "login_failed");
        // Also restarts without an answer, since the next start asks again.
        if (login?.UserId != presentUser)
        {
            SignalBus.Get<OnPostLoginUserIdChanged>().Invoke();
            return new SocialLoginResult(IsLoggedIn: true, RestartRequired: true, "");
        }
        // Stays false if the backend sends no progress for the same player.
        var restartRequired = false;
        if (login.ProgressInfo is { } progress)
            stateReplicator.Value.HandleSocialLogin(progress, PlayerData.Progress, out restartRequired);
        return new SocialLoginResult(IsLoggedIn: true, restartRequired, "");
    }

    /// <summary>The older way, by the player's public id at the provider.</summary>
    public void SocialLogIn(string providerName, string playerId, Action? successCallback, Action<string>? failCallback) =>
        SocialLogInAsync(providerName, playerId, successCallback, failCallback).Forget();

    public void SendSocialAnalytics(bool tokenBased)
    {
        new StatSender("social_id")
            .AddExtraStat("facebook_id", SocialLoginData.FacebookId).AddExtraStat("apple_id", SocialLoginData.AppleId)
            .AddExtraStat("nelvo_id", userInfo.NelvoId).AddExtraStat("user_id", userInfo.UserId)
            .Send();
        // The provider is put into a string first, so a missing one gives an empty name instead of
        // an exception.
        if (tokenBased)
            analytics.Value.SendSocialIdStat($"{AuthStateData.Instance.Provider}".ToLowerInvariant(), AuthStateData.Instance.UserId);
        else
            analytics.Value.SendSocialIdStat();
    }

    /// <summary>
    /// Exactly one outcome follows: the fail callback, a restart or the success callback. Before a
    /// restart neither callback is called, so callers can't rely on hearing back.
    /// </summary>
    private async Task SocialLogInAsync(string providerName, string playerId, Action? successCallback, Action<string>? failCallback)
    {
        var result = await TrySocialLogin(providerName, playerId, source: null);
        if (!result.IsLoggedIn)
        {
            failCallback?.Invoke(result.ErrorMessage);
            return;
        }
        SendSocialAnalytics(false);
        SocialLoginData.Set(providerName, playerId);
        if (result.RestartRequired)
            RestartSoon().Forget();
        else
            successCallback?.Invoke();
    }

    /// <summary>After a sign-in, saves what the next start needs first.</summary>
    private static async Task RestartSoon()
    {
        // Lets the code that started the sign-in finish its frame before the restart is executed.
        await Wait.NextFrame();
        new RestartGameCommand("Social Login").Execute();
    }
}
