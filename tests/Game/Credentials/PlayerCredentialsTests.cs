/*
 * Covers the player's name and picture: which picture is shown, when a connected account may
 * change the name, and what is reported or pushed to the backend. PlayerCredentialsService works
 * on a model kept in memory and an account whose state a test can switch. Each change it reports
 * lands in _reports through SocialProfileUpdateSignal. SocialProfileUpdateService sits on top and
 * passes on the account's data, but only after the login signal.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.LiveEvent.Scripts;
using Nelvora.Backend;
using Nelvora.Backend.Leaderboards;
using Nelvora.Core.Signals;
using Nelvora.Game.Replication;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.SocialProfile.Runtime;
using Quillfen.Nelvora.SocialProfile.Runtime.Signals;

namespace Nelvora.Game.Tests.Credentials;

public sealed class PlayerCredentialsTests : IDisposable
{
    private readonly KeptCredentials _kept = new();
    private readonly SignedIn _account = new();
    private readonly ConfigDefaultsService _toggles = new(new Container());
    private readonly List<SocialProfileUpdatePayload> _reports = [];
    private readonly PlayerCredentialsService _credentials;

    public PlayerCredentialsTests()
    {
        // The social profile is switched on before the service is made, so it holds from the first
        // call.
        _toggles.Init(new() { ["social_profile_enabled"] = true }, null);
        _credentials = new PlayerCredentialsService(_kept, _toggles, _account);
        SignalBus.Get<SocialProfileUpdateSignal>().Subscribe(_reports.Add);
    }

    /// <summary>
    /// This removes the listener because two delegates for the same method of the same list are
    /// equal.
    /// </summary>
    public void Dispose() => SignalBus.Get<SocialProfileUpdateSignal>().Unsubscribe(_reports.Add);

    /// <summary>The numbers of the pictures are stored, and competitors use the same pictures.</summary>
    [Fact]
    public void DeviceAndBackendKnowAsManyPicturesAsThereAre()
    {
        var content = new BackendOptions().ContentFolder;
        var pictures = JArray.Parse(File.ReadAllText(Path.Combine(content, "avatars.json")));
        // Three counts must agree: the file, the icons of the device and those given to
        // competitors. Whoever adds a picture has to change all of them.
        Assert.Equal((pictures.Count, pictures.Count), (CredentialsUtils.DefaultIconList.Count, Competitor.Icons));
        // Each has a face, and a standing figure for events.
        Assert.All(pictures, name => Assert.All((string[])["", "Standing"], pose =>
            Assert.True(File.Exists(Path.Combine(content, "sprites", $"{name}{pose}.svg")), $"{name}{pose}")));
    }

    [Fact]
    public void TheSocialPictureIsShownOnlyWhileTheAccountIsConnected_AndKeepsTheChosenIcon()
    {
        _credentials.UpdateCredentials("Mimi", 7);
        _credentials.PlayerAvatarUrl = "http://pictures/mimi";
        // Choosing the social picture doesn't overwrite icon 7, which is needed again when the
        // account is gone.
        _credentials.UpdateCredentials("Mimi", PlayerCredentialsService.SocialImageId);
        // The first number is what is shown, 1000 for the social picture; the second is the icon
        // chosen last.
        Assert.Equal((1000, 7, "http://pictures/mimi", "social_media_avatar"), Picture());

        _account.HasState = false;
        // Nothing was stored in between: the service asks the account each time, so the fallback
        // to 7 is immediate.
        Assert.Equal((7, 7, "", "generic_avatar"), Picture());

        _account.HasState = true;
        _credentials.UpdateCredentials("Mimi", 3);
        // Choosing an icon ends the use of the social picture, even though the account is
        // connected again.
        Assert.Equal((3, 3, "", "generic_avatar"), Picture());
        // Only the first report is a "create". The social picture is reported by name and not as
        // 1000, and connecting or disconnecting the account reports nothing.
        Assert.Equal(
            [new("Mimi", "7", "user", "create"), new("Mimi", "facebook_avatar", "user", "update"), new("Mimi", "3", "user", "update")], _reports);

        (int, int, string, string) Picture() =>
            (_credentials.GetPlayerIconIdOrAvatarId(), _credentials.GetPlayerIconId(),
                _credentials.GetSocialAvatarUrlToShow(), _credentials.GetAvatarType());
    }

    [Fact]
    public void TheAccountsNameIsTheirsUntilThePlayerChoosesOne()
    {
        var pushes = 0;
        var service = new SocialProfileUpdateService(_credentials);
        void Count() => pushes++;
        SignalBus.Get<ReplicateStateToBackendSignal>().Subscribe(Count);
        service.InitializeAsync();
        try
        {
            // Nothing may be changed before the player's own profile has arrived.
            UpdateAccount("Anna", "http://pictures/1");
            // The account's data is held back, not dropped: the login signal below applies it
            // without a second update.
            Assert.False(_credentials.IsEntered());
            SignalBus.Get<global::Core.Signal.OnAuthenticationFinishedSignal>().Invoke();
            Assert.Equal(("Anna", 1), (_credentials.GetPlayerName(), pushes));
            // The test doesn't fix which icon a new player gets, only that it is one of 0 to 11.
            Assert.InRange(_credentials.GetPlayerIconId(), 0, 11);

            UpdateAccount("Anna", "http://pictures/1");
            UpdateAccount("", "http://pictures/2");
            UpdateAccount("Anna B.", "http://pictures/1");
            _credentials.UpdateCredentials("Mimi", 2);
            // The account has a new name, but the player has chosen Mimi by now, and that stays.
            UpdateAccount("Anna C.", "http://pictures/1");
            Assert.Equal("Mimi", _credentials.GetPlayerName());
            // The repeated Anna and the update without a name leave no report. The second Mimi
            // follows the account's last update and still carries the player's own name.
            Assert.Equal(["Anna", "Anna B.", "Mimi", "Mimi"], _reports.Select(report => report.Name));

            SignalBus.Get<AuthLogoutActionSignal>().Invoke(new("settings", "Facebook", "logout", true));
            Assert.Null(_credentials.PlayerAvatarUrl);
            // Only the first name from the account was pushed; later names, the player's choice
            // and the logout added none.
            Assert.Equal(1, pushes);
        }
        finally
        {
            service.DeinitializeAsync();
            SignalBus.Get<ReplicateStateToBackendSignal>().Unsubscribe(Count);
        }

        static void UpdateAccount(string name, string picture) => SignalBus.Get<OnSocialDataUpdatedSignal>().Invoke(name, picture);
    }

    /// <summary>
    /// Load hands out the same model each time, so changes to it are seen even without a Save.
    /// </summary>
    private sealed class KeptCredentials : ISaveLoadData<LiveEventCredentialsDataModel>
    {
        private LiveEventCredentialsDataModel _model = new();

        public LiveEventCredentialsDataModel Load() => _model;
        public void Save(LiveEventCredentialsDataModel model) => _model = model;
    }

    /// <summary>
    /// A test connects or disconnects the account through HasState. Refresh, Login and Logout
    /// throw, so a test fails if the code under test calls them.
    /// </summary>
    private sealed class SignedIn : IAuthService
    {
        public bool HasState { get; set; } = true;
        public AuthProviders Provider => AuthProviders.Facebook;
        public bool CanLogin(AuthProviders provider) => false;
        public bool CanLogout(AuthProviders provider) => true;
        public Task<LoginResult?> Refresh(bool useNelvoId, string source) => throw new NotSupportedException();
        public Task<(bool LoggedIn, bool RestartRequired, bool HasDeclined)> Login(AuthProviders provider, string source) =>
            throw new NotSupportedException();
        public void Logout(string source) => throw new NotSupportedException();
    }
}
