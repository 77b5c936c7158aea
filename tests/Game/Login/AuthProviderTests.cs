/*
 * Checks how the Facebook and Google Play providers turn the answer of their SDK into an auth
 * response when a token is refreshed. Each test sets up a fake SDK from its case, calls
 * RefreshToken once and compares the whole response. No network or player is involved: the fakes
 * answer at once, and calls that a refresh shouldn't need throw.
 */
using Nelvora.Engine.Storage;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Tests.Login;

public sealed class AuthProviderTests
{
    /// <summary>
    /// Both named permissions have to be granted, in any order, and further ones do no harm. If one
    /// is missing, the error lists what was granted. An SDK error comes before a lost user: with
    /// both, "no network" is reported.
    /// </summary>
    [Theory]
    [InlineData("", false, "public_profile,email", "")]
    [InlineData("", false, "email,user_friends,public_profile", "")]
    [InlineData("", false, "email", "Permission mismatch, list: email")]
    [InlineData("no network", true, "public_profile,email", "no network")]
    [InlineData("", true, "public_profile,email", "fb_user_not_logged_in")]
    public async Task AFacebookSessionHoldsWithItsUserAndItsPermissions(string error, bool loses, string granted, string expected)
    {
        var facebook = new FakeFacebook { Error = error, LosesUser = loses, Granted = granted.Split(',') };
        var response = await new FacebookAuthProvider(facebook, new FakeLogger(), new NoPermissionsNamed()).RefreshToken("", "");
        // Success carries a user and a token, failure only an error, so a response that mixes the
        // two doesn't match.
        Assert.Equal(expected.Length == 0 ? new AuthResponse("anna", "token") : new AuthResponse(Error: expected), response);
    }

    /// <summary>
    /// A fresh code is wrapped in JSON. With an empty code the old token comes back as it was, not
    /// wrapped a second time. Success without a user counts as a failure, and only cancelling has a
    /// message of its own.
    /// </summary>
    [Theory]
    [InlineData(SignInStatus.Success, "code", "anna", """{"authCode":"code"}""", null)]
    [InlineData(SignInStatus.Success, "", "anna", """{"authCode":"old"}""", null)]
    [InlineData(SignInStatus.Success, "code", "", null, "Google play Authentication failed")]
    [InlineData(SignInStatus.InternalError, "code", "anna", null, "Google play Authentication failed")]
    [InlineData(SignInStatus.Canceled, "code", "anna", null, "User cancelled")]
    public async Task GooglesCodeIsWrappedOnce(SignInStatus status, string code, string user, string? token, string? error)
    {
        var provider = new GooglePlayAuthProvider(new FakePlayGames(status, code, user), new Preferences());
        var response = await provider.RefreshToken("""{"authCode":"old"}""", "anna");
        Assert.Equal(error == null ? new AuthResponse(user, token) : new AuthResponse(Error: error), response);
    }

    private sealed class FakeFacebook : IFacebookSdk
    {
        public required string Error { get; init; }
        public required bool LosesUser { get; init; }
        public required string[] Granted { get; init; }

        public bool IsInitialized { get; private set; }
        public bool IsLoggedIn { get; private set; } = true;
        /// <summary>
        /// The token is there even after the user has been lost, so the provider can't tell a lost
        /// session from a missing token; it has to look at IsLoggedIn.
        /// </summary>
        public FacebookAccessToken? CurrentAccessToken => new("token", "anna", Granted);
        public void ActivateApp() { }
        public void LogOut() => IsLoggedIn = false;

        public Task Init()
        {
            IsInitialized = true;
            return Task.CompletedTask;
        }

        public Task<FacebookLoginResult> RefreshCurrentAccessToken()
        {
            // The login state changes only during the refresh, so a provider that checked it just
            // beforehand would still see a user.
            IsLoggedIn = !LosesUser;
            return Task.FromResult(new FacebookLoginResult(Error, AccessToken: CurrentAccessToken));
        }

        /// <summary>
        /// A refresh has to manage without asking the player to log in, so this throws.
        /// </summary>
        public Task<FacebookLoginResult> LogInWithReadPermissions(IReadOnlyList<string> permissions) => throw new NotSupportedException();
        public Task<IReadOnlyDictionary<string, object?>> GetGraph(string query) => throw new NotSupportedException();
    }

    private sealed class FakePlayGames(SignInStatus status, string code, string user) : IPlayGamesPlatform
    {
        public string UserId => user;
        public void Activate() { }
        public Task<SignInStatus> Authenticate() => Task.FromResult(status);
        public Task<SignInStatus> ManuallyAuthenticate() => throw new NotSupportedException();
        /// <summary>
        /// The code is the same whether or not a forced refresh is asked for.
        /// </summary>
        public Task<string> RequestServerSideAccess(bool forceRefreshToken) => Task.FromResult(code);
    }

    private sealed class NoPermissionsNamed : IAuthHelpers
    {
        /// <summary>
        /// These are the permissions that the granted ones are measured against in the Facebook
        /// cases.
        /// </summary>
        public string GetFacebookPermissionString() => "public_profile,email";
        public bool IsIosAttAuthorized() => false;
        public bool IsPlatformSupported(AuthProviders provider) => true;
        public void ShowFailedPopup(AuthProviders provider) { }
        public void SendInsideSettingsLoginClicked(string location, string buttonName) { }
        public Task<bool> RemoteDataResolverSocialLogin(string provider, string token, string source) => throw new NotSupportedException();
        public Task<bool> ConfirmAccount(string provider, string token) => throw new NotSupportedException();
        public string GetSessionId() => "";
        public int GetSessionNumber() => 0;
    }
}
