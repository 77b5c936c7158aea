namespace Quillfen.Nelvora.Login;

public sealed record FacebookAccessToken(string TokenString, string UserId, IReadOnlyList<string> Permissions);

public sealed record FacebookLoginResult(string? Error = null, bool Cancelled = false, FacebookAccessToken? AccessToken = null);

/// <summary>The functions of Facebook's SDK that the game uses.</summary>
public interface IFacebookSdk
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }
    FacebookAccessToken? CurrentAccessToken { get; }
    Task Init();
    void ActivateApp();
    Task<FacebookLoginResult> LogInWithReadPermissions(IReadOnlyList<string> permissions);
    Task<FacebookLoginResult> RefreshCurrentAccessToken();

    /// <summary>Fails when the account's data can't be had.</summary>
    Task<IReadOnlyDictionary<string, object?>> GetGraph(string query);
    void LogOut();
}
