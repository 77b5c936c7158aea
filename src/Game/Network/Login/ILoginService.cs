namespace Quillfen.Nelvora.Login;

/// <summary>Makes the device and the player known to the backend. A login without a result has not logged in.</summary>
public interface ILoginService
{
    bool IsDeviceRegistered { get; }
    bool IsLoggedIn { get; }

    /// <summary>Null before the first login.</summary>
    ProfileInformation? ProfileInformation { get; }
    event Action<ProfileInformation>? ProfileDataReceived;
    Task<bool> RegisterDevice(BackendAnalyticsEnrichmentDeviceData enrichment);
    void UpdateDevice(BackendAnalyticsEnrichmentDeviceData enrichment);
    Task<LoginResult?> LoginWithDevice(bool useNelvoId, string sessionId, int sessionNumber);

    /// <summary>Fails when the backend refuses the account: another attempt would end in the same way.</summary>
    Task<LoginResult?> LoginWithSocialToken(bool useNelvoId, BackendSocialLoginDetailsData args);
    Task<LoginResult?> LoginWithSocialId(BackendSocialLoginDetailsData args);
    void StartAttemptingLoginInBackground(Action<LoginResult>? callback, string sessionId, int sessionNumber);
    Task<LoginResult?> LoginWithPriority(string sessionId, int sessionNumber, string source);
}

/// <summary>A login that asks the backend also while the game is played offline.</summary>
public interface IOnlineLogin
{
    Task<LoginResult?> LoginOnline(bool useNelvoId, string sessionId, int sessionNumber);
}
