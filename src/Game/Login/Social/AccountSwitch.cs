using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop.Restart;
using Newtonsoft.Json;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Login;

/// <summary>Lets an account's own game replace the present one, without either of them being lost.</summary>
public sealed class AccountSwitch(
    HttpProxyFactory http, IBackendConfiguration backend, IUserInfo user, IAuthStateData account,
    PlayerChange change, Lazy<IStateReplicator> states, IPopupService popups)
{
    private readonly HttpProxy _http = http.Create();

    /// <param name="Progress">Null if the account belongs to the present game.</param>
    /// <param name="IsNew">True if the account isn't tied to any game yet: signing in ties it to the present one, or to a new one.</param>
    private sealed record OtherGame([property: JsonProperty("progress")] int? Progress, [property: JsonProperty("isNew")] bool IsNew);

    /// <summary>
    /// Asks the player before another game replaces the present one, and before a new account is tied to the present game, which may be somebody
    /// else's. Fails if the present game can't be saved.
    /// </summary>
    public async Task<bool> Confirm(string provider, string token)
    {
        var wasAsked = false;
        // While the player thinks about a new account, another device may give that account a game. So check again.
        while (await FindOtherGame(provider, token) is { } other && (other.Progress != null || (other.IsNew && !wasAsked)))
        {
            if (!await OtherGamePopup.Ask(popups, other.Progress + 1, account.UserId.Length > 0))
                return false;
            if (other.Progress != null)
                return await SaveAndBeginChange() ? true : throw new InvalidOperationException("the present game can't be kept");
            wasAsked = true;
        }
        return true;
    }

    /// <summary>Saves the present game before a sign-out. If that fails, it returns false, and the player is told why.</summary>
    public async Task<bool> KeepGame()
    {
        if (await SaveAndBeginChange())
            return true;
        if (!states.Value.IsPlayedElsewhere)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.General);
        return false;
    }

    /// <summary>The next start brings back the player who was here before.</summary>
    public void Leave() => new RestartGameCommand("Social Logout").Execute();

    /// <summary>
    /// Sends the rest of the present game to the backend. From then on, the next start asks the backend who is playing, even after a crash.
    /// </summary>
    private async Task<bool> SaveAndBeginChange()
    {
        if (!await states.Value.SendRest())
            return false;
        change.Begin();
        return true;
    }

    private Task<OtherGame?> FindOtherGame(string provider, string token)
    {
        var path = $"api/v1/users/{Uri.EscapeDataString(user.UserId)}/other-game/{Uri.EscapeDataString(provider)}";
        return _http.Post<OtherGame>(new UriBuilder(backend.ApiGatewayHostName) { Path = path }.Uri, new { token });
    }
}
