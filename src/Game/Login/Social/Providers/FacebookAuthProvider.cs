/*
 * Signs in at Facebook, by asking the player in Login or without asking in RefreshToken. Both
 * first await Initialize, which the constructor has already started, and both end in Answer, which
 * makes an AuthResponse with either a user and token or an error. A failure that the SDK reports
 * in its result is thus logged and returned, not thrown.
 */
namespace Quillfen.Nelvora.Login;

public sealed class FacebookAuthProvider : IAuthProvider
{
    private const string LogTag = "AUTH", NotLoggedIn = "fb_user_not_logged_in";

    private readonly IFacebookSdk _sdk;
    private readonly ILogger _logger;
    private readonly string[] _permissionList;
    private Task? _fbInitTask;

    public FacebookAuthProvider(IFacebookSdk sdk, ILogger logger, IAuthHelpers helpers)
    {
        _sdk = sdk;
        _logger = logger;
        _permissionList = helpers.GetFacebookPermissionString().Split(',');
        Initialize().Forget();
    }

    public AuthProviders Provider => AuthProviders.Facebook;
    public int Priority => (int)Provider;
    public string Slug => "facebook";

    /// <param name="nonce">Needed only for logins that aren't tracked.</param>
    public async Task<AuthResponse> Login(string nonce)
    {
        await Initialize();
        var result = await _sdk.LogInWithReadPermissions(_permissionList);
        // A cancel wins over an error text, so that callers can compare with
        // AuthResponse.Cancelled.
        return Answer(result.Cancelled ? AuthResponse.Cancelled : result.Error, result.AccessToken);
    }

    public async Task<AuthResponse> RefreshToken(string previousToken, string userId)
    {
        await Initialize();
        if (!_sdk.IsLoggedIn)
            return Answer(NotLoggedIn, token: null);
        var result = await _sdk.RefreshCurrentAccessToken();
        var granted = result.AccessToken?.Permissions ?? [];
        // Checked only if the refresh itself gave no error. If "public_profile" and "email" are
        // required and only "public_profile" is granted, Except leaves "email" and the refresh
        // fails; permissions beyond the list don't matter.
        var isRevoked = string.IsNullOrEmpty(result.Error) && _sdk.IsLoggedIn && _permissionList.Except(granted).Any();
        return Answer(isRevoked ? "Permission mismatch, list: " + string.Join(',', granted) : result.Error, result.AccessToken);
    }

    public void Logout()
    {
        // Does nothing before initialization has finished, and doesn't wait for it.
        if (_sdk is { IsInitialized: true, IsLoggedIn: true })
            _sdk.LogOut();
    }

    /// <summary>All callers wait for the same initialization.</summary>
    private Task Initialize() => _sdk.IsInitialized ? Task.CompletedTask : _fbInitTask ??= Start();

    private async Task Start()
    {
        await _sdk.Init();
        _sdk.ActivateApp();
    }

    /// <summary>An answer with neither an error nor a user counts as a failure too.</summary>
    private AuthResponse Answer(string? error, FacebookAccessToken? token)
    {
        if (string.IsNullOrEmpty(error) && _sdk.IsLoggedIn && token != null)
            return new AuthResponse(token.UserId, token.TokenString);
        error = string.IsNullOrEmpty(error) ? NotLoggedIn : error;
        _logger.Error($"User login failed, {error}", LogTag);
        return new AuthResponse(Error: error);
    }
}
