/*
 * Keeps the signed-in account, with its token, user id and provider, in a data model behind
 * IAuthStateData. The properties read from the model and write through Set, so callers meet
 * neither the model nor the protected form of the token. A missing token or user id reads as an
 * empty string, never as null.
 */
using Data.DataBaseNS;

namespace Quillfen.Nelvora.Login;

public interface IAuthStateData
{
    string Token { get; set; }
    string UserId { get; set; }
    AuthProviders Provider { get; set; }

    /// <summary>The backend has accepted the sign-in in this run.</summary>
    bool IsRefreshed { get; set; }
    void ResetState();
}

public sealed class AuthStateDataModel : DataModel
{
    /// <summary>Unreadable on the disk.</summary>
    public string? Token;
    public string? UserId;
    public AuthProviders Provider;
    public bool IsRefreshed;
    public List<string> FbPermissionList = [];
}

/// <summary>Remembers the account with which the player has signed in.</summary>
[LoadedAtStart(99)]
public sealed class AuthStateData : BaseData<AuthStateDataModel, AuthStateData>, IAuthStateData
{
    private readonly DeviceSecrets _secrets = new();

    public string Token
    {
        get => _secrets.Unprotect(model.Token ?? "") ?? "";
        // An empty token skips Protect and is stored as it is.
        set => Set(ref model.Token, value.Length > 0 ? _secrets.Protect(value) : "");
    }

    public string UserId { get => model.UserId ?? ""; set => Set(ref model.UserId, value); }
    public AuthProviders Provider { get => model.Provider; set => Set(ref model.Provider, value); }
    public bool IsRefreshed { get => model.IsRefreshed; set => Set(ref model.IsRefreshed, value); }

    public void ResetState() => Reset();
}
