/*
 * Signs a player in by a typed name. SignedInAccount keeps that name in the preferences; login
 * state, token and graph answer are read from it on each call, so they change together as soon as
 * a login or LogOut stores a new name.
 */
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Outside.SignIn;

/// <summary>Facebook as far as this machine has it.</summary>
public sealed class LocalFacebook(Preferences preferences, OutsideServices outside) : IFacebookSdk
{
    private static readonly string[] Permissions = ["public_profile", "email"];

    private readonly SignedInAccount _account = new(preferences, "Facebook");

    public bool IsInitialized { get; private set; }
    public bool IsLoggedIn => _account.Exists;
    public FacebookAccessToken? CurrentAccessToken => IsLoggedIn ? new(_account.Token, _account.Name, Permissions) : null;

    public Task Init()
    {
        IsInitialized = true;
        return Task.CompletedTask;
    }

    public void ActivateApp() => outside.Report("facebook", "the app is active");

    /// <summary>
    /// Ask has stored the name before it returns true, so CurrentAccessToken already has the new
    /// account here. The token lists the fixed Permissions, whatever was requested.
    /// </summary>
    public async Task<FacebookLoginResult> LogInWithReadPermissions(IReadOnlyList<string> permissions) =>
        await _account.Ask() ? new FacebookLoginResult(AccessToken: CurrentAccessToken) : new FacebookLoginResult(Cancelled: true);

    /// <summary>
    /// When nobody is signed in, the result has neither an error nor a token.
    /// </summary>
    public Task<FacebookLoginResult> RefreshCurrentAccessToken() => Task.FromResult(new FacebookLoginResult(AccessToken: CurrentAccessToken));

    public Task<IReadOnlyDictionary<string, object?>> GetGraph(string query)
    {
        Dictionary<string, object?> answer = IsLoggedIn
            ? new() { ["id"] = _account.Name, ["name"] = _account.Name }
            : new() { ["error"] = "nobody is signed in" };
        return Task.FromResult<IReadOnlyDictionary<string, object?>>(answer);
    }

    public void LogOut() => _account.Forget();
}
