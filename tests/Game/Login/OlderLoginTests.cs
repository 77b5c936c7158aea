/*
 * Runs the older social login against a real backend server on this machine, and checks the error
 * tracking of Result separately. The login test drives the game through NetworkFixture, whose
 * Complete and Until carry the asynchronous calls to their end. The server starts before each test
 * and shares a temporary folder with the device, each in its own subfolder.
 */
using Core.Signal;
using Data.DataBaseNS.RemoteDataNS;
using Modules.SocialLogin.Scripts;
using Modules.SocialLogin.Scripts.Runtime;
using Nelvora.Backend;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Login;

public sealed class OlderLoginTests : IAsyncLifetime
{
    private static readonly BackendAnalyticsEnrichmentDeviceData Device = new(96, true, 975, 450, "", "True", "False", 8, "en", "", "system");

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private BackendServer _server = null!;

    public async Task InitializeAsync()
    {
        ReflectionUtility.Register(typeof(UIContainer).Assembly, typeof(SocialLoginData).Assembly);
        // Port 0 lets the system pick a free port, so the address is only known from _server once
        // Start has returned.
        _server = await BackendServer.Start(
            new BackendOptions { Port = 0, DataFolder = Path.Combine(_folder, "backend"), Clock = FrameTime.Current });
    }

    public async Task DisposeAsync()
    {
        // The server stops before its data folder, which lies inside _folder, is deleted.
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void AnIdOpensOnlyTheAccountThatTheDeviceHasAlready()
    {
        using var game = new NetworkFixture(
            _server.Address, Path.Combine(_folder, "device"), null, null,
            new Nelvora.Game.StartUp.CommonInstaller(), new StatesInstaller(), new ConfigurationServiceInstaller(), new AnalyticsInstaller());
        var login = game.Get<ILoginService>();
        Assert.True(game.Complete(login.RegisterDevice(Device)));
        var player = game.Complete(login.LoginWithDevice(true, "", 0))!.UserId;
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();

        // The bare id "anna" is refused until the token login below has tied that account to this
        // player; afterwards the same call succeeds and the id is remembered.
        Assert.Equal("login_failed", SignIn());
        Assert.Equal("", SocialLoginData.FacebookId);
        game.Complete(login.LoginWithSocialToken(false, new("facebook", "test:anna", "", 0, "settings")));
        Assert.Equal("signed in", SignIn());
        Assert.Equal("anna", SocialLoginData.FacebookId);

        var service = new PlayerService(game.Get<IUserInfo>(), game.Get<IBackendConfiguration>(), game.Get<HttpProxyFactory>());
        // The pattern "is var" always matches and only names the result, so both halves of the
        // tuple describe one request rather than two.
        Assert.Equal(
            (false, ErrorType.Other),
            (game.Complete(service.DeleteInviteProgress()) is var refused && refused.IsSuccessful, refused.ErrorType));
        Assert.Equal(new RemoveUserHttpResponse(true), game.Complete(service.RemoveUser()));
        // Once the user is removed, the same device logs in as a new player.
        Assert.NotEqual(player, game.Complete(login.LoginWithDevice(false, "", 0))!.UserId);

        string? SignIn()
        {
            string? answer = null;
            // Exactly one of the callbacks is expected to fill answer, and the wait below ends on
            // either, so a refusal comes back as its error text.
            game.Get<RemoteDataResolver>().SocialLogIn("facebook", "anna", () => answer = "signed in", error => answer = error);
            game.Until(() => answer != null);
            return answer;
        }
    }

    [Fact]
    public void UnobservedErrorsAreLogged()
    {
        var (unchecked_, origin) = (new List<object?>(), new ErrorInfo("disk full"));
        void Note(object? sender, UncheckedErrorEventArgs e) => unchecked_.Add(sender);
        Result.UncheckedError += Note;
        // Tracking and the event are static, so the finally block resets both even when an
        // assertion fails.
        Result.TrackAllResults = true;
        try
        {
            var forgotten = Result<int, AuthProviders>.Error(AuthProviders.Apple, innerError: origin);
            Assert.False(Result<int, AuthProviders>.Error(AuthProviders.Apple, "no").IsSuccessful);
            Result<int, AuthProviders>.Error(AuthProviders.Apple).DropErrors();
            // Without a message of its own, an error uses its value's name, here Apple, and the
            // inner error follows on a new line.
            Assert.Equal("Error: Error=Apple, Message=Apple.  Inner Error: \nError=disk full, Message=disk full.", forgotten.ToString());
            Assert.Equal("Success: 5", Result<int, AuthProviders>.Success(5).ToString());
            // Four results were made: the forgotten one, the one whose IsSuccessful was read, the
            // dropped one and the success. Draining raises the event for the first only, as
            // calling ToString doesn't count as checking.
            Assert.Equal(4, Result.DrainTrackedResults().Count);
            Assert.Same(forgotten, Assert.Single(unchecked_));
            Assert.Equal((0, AuthProviders.Apple), (forgotten.GetValueOrDefaultOnError(), forgotten.ErrorValue));
        }
        finally
        {
            Result.TrackAllResults = false;
            Result.UncheckedError -= Note;
        }
    }
}
