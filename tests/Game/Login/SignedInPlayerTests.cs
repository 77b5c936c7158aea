/*
 * Plays the complete game twice against one backend, to show that a Google account carries a
 * player to another device. Start boots a game with its own folder, waits for the main scene and
 * returns a handle that ends it; the handle must be disposed before the next Start, because the
 * helpers share _host and the game keeps static state. The helpers work through signals, taps and
 * keys, and Until advances frames while it waits.
 */
using Core.BackendEnvironments;
using Data.DataBaseNS;
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Nelvora.Backend;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.StartUp;
using Quillfen.Nelvora.Login;
using Raylib_cs;

namespace Nelvora.Game.Tests.Login;

/// <summary>The whole game and its backend, touched as a player would.</summary>
public sealed class SignedInPlayerTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private BackendServer _server = null!;
    private GameHost _host = null!;

    private static UIContainer Screens => UIContainer.Instance!;

    public async Task InitializeAsync() =>
        _server = await BackendServer.Start(new BackendOptions { Port = 0, DataFolder = Path.Combine(_folder, "backend") });

    public async Task DisposeAsync()
    {
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ThePlayerComesBackOnAnotherDevice()
    {
        string player;
        using (Start("first"))
        {
            player = UserId;
            SignInWithGoogle("Anna");
            // Linking an unused account keeps the present player, so the id must not change here.
            Assert.Equal(player, UserId);
            (PlayerData.Progress, PlayerData.Coin) = (4, 777);

            Screens.screenManager!.OpenScreen(EnterCredentialsPopUp.ScreenName, new EnterCredentialsPopUpArguments(null, true, null));
            _host.Run(1);
            // The refused name has to leave the popup open with its message, since the next Save
            // uses the same popup.
            Save("  Idiot ");
            Assert.Contains("This name isn't allowed", new Finger(_host).Texts());
            Save("Mimi");
            Assert.Equal("Mimi", Credentials.GetPlayerName());
            // The first game may only end when no state is still unsent; otherwise the second
            // device could fetch a backup without the name or the coins.
            Until(() => Quillfen.Nelvora.States.StatesVersionData.Instance.model is var versions && versions.Versions.Keys.All(name => !versions.IsUnsent(name)));
        }
        using (Start("second"))
        {
            Assert.NotEqual(player, UserId);
            // The context is remembered before signing in, because the switch of player is
            // recognised by a different one taking its place.
            var before = NelvoApplication.RootContext;
            SignInWithGoogle("Anna");
            // The game begins anew, as the other player.
            Until(() => NelvoApplication.RootContext is { } now && now != before && IsInGame());
            Assert.Equal((player, "Mimi", 4, 777), (UserId, Credentials.GetPlayerName(), PlayerData.Progress, PlayerData.Coin));
            Assert.True(NelvoApplication.RootContainer.Resolve<IAuthService>().CanLogout(AuthProviders.GooglePlay));
        }
    }

    /// <summary>
    /// There is no root context while the game restarts, so the id reads as empty then instead of
    /// throwing. It is resolved anew each time, as a restart replaces the container.
    /// </summary>
    private static string UserId => NelvoApplication.RootContext?.Container.Resolve<IUserInfo>().UserId ?? "";
    private static IPlayerCredentialsService Credentials => NelvoApplication.RootContainer.Resolve<IPlayerCredentialsService>();

    private void SignInWithGoogle(string name)
    {
        SignalBus.Get<AuthButtonLoginSignal>().Invoke(AuthProviders.GooglePlay, "settings");
        Type(name);
        // The name typed into the sign-in becomes the account's user id, which makes it the sign
        // of a finished login.
        Until(() => AuthStateData.Instance.UserId == name);
    }

    private void Save(string name)
    {
        new Finger(_host).Tap("pencil");
        _host.Run(0.1f);
        // Each key press gets a frame of its own. Up to 16 characters of the old name are removed;
        // a longer one would leave a rest in front of the new text.
        for (var i = 0; i < 16; i++)
        {
            _host.Part<KeyInput>().Press(KeyboardKey.Backspace);
            _host.RunFrame(0.02f);
        }
        Type(name);
        new Finger(_host).Tap("Save");
        _host.Run(0.2f);
    }

    private void Type(string text)
    {
        _host.Run(0.1f);
        _host.Part<KeyInput>().Type(text);
        _host.Run(0.1f);
        _host.Part<KeyInput>().Press(KeyboardKey.Enter);
        _host.Run(0.1f);
    }

    private bool IsInGame() => _host.Part<SceneLoader>().ActiveName == LoadingChain.ManagersScene && Screens.screenManager != null;

    /// <summary>
    /// Each check first runs a frame on the calling thread, so the game moves on only while this
    /// waits. The limit is 30 seconds of real time, however much game time has passed.
    /// </summary>
    private void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        _host.RunFrame(0.02f);
        return condition();
    }, 30_000));

    /// <summary>A device of its own, until it is disposed.</summary>
    private Running Start(string device)
    {
        _host = new GameHost();
        // Folder and address are set before the host starts. Separate folders make the two devices
        // strangers to each other, so only the backend links them.
        _host.Part<GameFolders>().Use(Path.Combine(_folder, device));
        _host.Part<BackendAddress>().Url = _server.Address;
        ReflectionUtility.Register(typeof(NelvoApplication).Assembly, typeof(GameScenes).Assembly);
        Templates.Scan(typeof(GameScenes).Assembly);
        GameScenes.Define(_host);
        Core.StartUp.StartUp.HookInto(_host);
        _host.Start();
        // A loaded scene isn't enough: the screen manager must exist too, since the tests open
        // popups through it.
        Until(IsInGame);
        _host.Run(1);
        return new Running(_host);
    }

    private sealed class Running(GameHost host) : IDisposable
    {
        public void Dispose()
        {
            host.End();
        }
    }
}
