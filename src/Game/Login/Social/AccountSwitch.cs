using Modules.UI.DynamicPopupModule.Scripts.Service;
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

    /// <param name="Progress">Null if signing in keeps the present game.</param>
    private sealed record OtherGame([property: JsonProperty("progress")] int? Progress);

    /// <summary>
    /// Asks the player before another game replaces the present one. From the agreement on, the next start asks the backend who is playing, even
    /// after a crash. Fails if the present game can't be saved.
    /// </summary>
    public async Task<bool> Confirm(string provider, string token)
    {
        if (await FindOtherGame(provider, token) is not { Progress: { } progress })
            return true;
        if (!await OtherGamePopup.Ask(popups, progress + 1, account.UserId.Length > 0))
            return false;
        if (!await states.Value.SendRest())
            throw new InvalidOperationException("the present game can't be kept");
        change.Begin();
        return true;
    }

    private Task<OtherGame?> FindOtherGame(string provider, string token)
    {
        var path = $"api/v1/users/{Uri.EscapeDataString(user.UserId)}/other-game/{Uri.EscapeDataString(provider)}";
        return _http.Post<OtherGame>(new UriBuilder(backend.ApiGatewayHostName) { Path = path }.Uri, new { token });
    }
}
