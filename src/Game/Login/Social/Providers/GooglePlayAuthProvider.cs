using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Login;

/// <summary>The form in which the backend takes Google's code.</summary>
public sealed record AuthCodeObject([property: JsonProperty("authCode")] string AuthCode);

public sealed class GooglePlayAuthProvider : IAuthProvider
{
    /// <summary>
    /// Set once the player has signed in or out by hand. From then on, the game doesn't sign in by itself at the start
    /// just because Google still has a session.
    /// </summary>
    public const string LogoutKey = "logout_from_google";

    private const string Failed = "Google play Authentication failed";

    private readonly IPlayGamesPlatform _platform;
    private readonly Preferences _preferences;

    public GooglePlayAuthProvider(IPlayGamesPlatform platform, Preferences preferences)
    {
        _platform = platform;
        _preferences = preferences;
        platform.Activate();
    }

    public AuthProviders Provider => AuthProviders.GooglePlay;
    public int Priority => (int)Provider;
    public string Slug => "google";

    public async Task<AuthResponse> Login(string nonce)
    {
        // The session begins before the player has agreed to change the game, and survives a crash.
        Logout();
        return await Evaluate(await _platform.ManuallyAuthenticate(), "");
    }

    public async Task<AuthResponse> RefreshToken(string previousToken, string userId) =>
        await Evaluate(await _platform.Authenticate(), previousToken);

    /// <summary>Google itself keeps its session.</summary>
    public void Logout()
    {
        _preferences.Set(LogoutKey, 1);
        _preferences.Flush();
    }

    private async Task<AuthResponse> Evaluate(SignInStatus status, string previousToken)
    {
        if (status != SignInStatus.Success)
            return new AuthResponse(Error: status == SignInStatus.Canceled ? AuthResponse.Cancelled : Failed);
        var code = await _platform.RequestServerSideAccess(forceRefreshToken: previousToken.Length == 0);
        // The previous token has this form already.
        var token = code.Length > 0 ? JsonConvert.SerializeObject(new AuthCodeObject(code)) : previousToken;
        return token.Length > 0 && _platform.UserId.Length > 0 ? new AuthResponse(_platform.UserId, token) : new AuthResponse(Error: Failed);
    }
}
