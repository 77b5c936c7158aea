namespace Quillfen.Nelvora.Login;

/// <summary>The number is also the rank: a sign-in may replace only one of the same or a lower rank.</summary>
public enum AuthProviders
{
    Facebook = 200,
    Apple = 100,
    GooglePlay = 101,
}

/// <summary>Links the player to an account elsewhere, by which the progress is found again on another device.</summary>
public interface IAuthService
{
    /// <summary>Whether the player has signed in anywhere.</summary>
    bool HasState { get; }

    /// <summary>0 when there is none.</summary>
    AuthProviders Provider { get; }
    bool CanLogin(AuthProviders provider);
    bool CanLogout(AuthProviders provider);

    /// <summary>Signs in again without asking, or as a guest. Nothing when neither succeeds.</summary>
    Task<LoginResult?> Refresh(bool useNelvoId, string source);

    /// <returns><c>HasDeclined</c> if the player has decided to keep the present game instead of the account's own.</returns>
    Task<(bool LoggedIn, bool RestartRequired, bool HasDeclined)> Login(AuthProviders provider, string source);

    /// <summary>The player stays who they are until the next start.</summary>
    void Logout(string source);
}

/// <summary>The answer of a sign-in provider. If it has an error, the other values are missing.</summary>
public sealed record AuthResponse(string? UserId = null, string? Token = null, string? Error = null)
{
    /// <summary>The error of a player who has changed their mind.</summary>
    public const string Cancelled = "User cancelled";

    public bool HasFailed => !string.IsNullOrEmpty(Error);
}

/// <summary>One way to sign in.</summary>
public interface IAuthProvider : ICanLogin, ICanLogout
{
    int Priority { get; }
    AuthProviders Provider { get; }

    /// <summary>The provider's name in calls to the backend.</summary>
    string Slug { get; }

    /// <summary>Without asking the player.</summary>
    Task<AuthResponse> RefreshToken(string previousToken, string userId);
}

public interface ICanLogin
{
    Task<AuthResponse> Login(string nonce);
}

public interface ICanLogout
{
    void Logout();
}
