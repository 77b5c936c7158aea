using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop.Restart;
using Newtonsoft.Json;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Login;

/// <summary>An account may have a game of its own, which takes the place of the present one. Nobody loses a game by that.</summary>
public sealed class AccountSwitch(
    HttpProxyFactory http, IBackendConfiguration backend, IUserInfo user, IAuthStateData account, PlayerChange change, Lazy<IStateReplicator> states, IPopupService popups)
{
    private readonly HttpProxy _http = http.Create();

    /// <param name="Progress">Absent where the account leads to the present game.</param>
    /// <param name="IsNew">It leads there, or to a game that has yet to begin, only from now on.</param>
    private sealed record OtherGame([property: JsonProperty("progress")] int? Progress, [property: JsonProperty("isNew")] bool IsNew);

    /// <summary>Asks the player if there is such a game, and before a new account leads to the present one, which may be somebody else's. Fails when that one can't be kept.</summary>
    public async Task<bool> IsWanted(string provider, string token)
    {
        var wasAsked = false;
        // While somebody thinks about a new account, another device may give it a game.
        while (await FindOtherGame(provider, token) is { } other && (other.Progress != null || (other.IsNew && !wasAsked)))
        {
            if (!await OtherGamePopup.Ask(popups, other.Progress + 1, account.UserId.Length > 0))
                return false;
            if (other.Progress != null)
                return await LetGo() ? true : throw new InvalidOperationException("the present game can't be kept");
            wasAsked = true;
        }
        return true;
    }

    public async Task<bool> KeepGame()
    {
        if (await LetGo())
            return true;
        if (!states.Value.IsPlayedElsewhere)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.General);
        return false;
    }

    /// <summary>The next start brings back who played here before.</summary>
    public void Leave() => new RestartGameCommand("Social Logout").Execute();

    /// <summary>From now on the next start finds out who plays, whatever happens before it.</summary>
    private async Task<bool> LetGo()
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
