namespace Quillfen.Nelvora.Login;

public enum SignInStatus
{
    Success = 0,
    InternalError = 1,
    Canceled = 2,
}

/// <summary>The functions of Google Play Games that the game uses.</summary>
public interface IPlayGamesPlatform
{
    string UserId { get; }
    void Activate();

    /// <summary>Without asking the player.</summary>
    Task<SignInStatus> Authenticate();
    Task<SignInStatus> ManuallyAuthenticate();

    /// <summary>A code for the backend; it may be empty.</summary>
    Task<string> RequestServerSideAccess(bool forceRefreshToken);
}
