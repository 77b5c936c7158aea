using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Login;
using Raylib_cs;

namespace Nelvora.Tests;

/// <summary>Signs in and out with the buttons of the settings.</summary>
public sealed class PlayersAccount(WholeGame game)
{
    /// <summary>Signs in with a new account, which continues the present game.</summary>
    public void SignIn(string name, AuthProviders provider = AuthProviders.GooglePlay)
    {
        Ask(name, provider);
        game.Until(() => AuthStateData.Instance.UserId == name);
    }

    public void Ask(string name, AuthProviders provider = AuthProviders.GooglePlay)
    {
        SignalBus.Get<AuthButtonLoginSignal>().Invoke(provider, "settings");
        Type(name);
    }

    /// <summary>Answers the question that comes if the account has its own saved game.</summary>
    public void Answer(string button)
    {
        game.Until(() => game.Finger.Sees("Continue"));
        game.Host.Run(1);
        game.Finger.Tap(button);
        game.Host.Run(1);
    }

    /// <summary>Signs out, and starts the game again.</summary>
    public void Leave() => Change(SignOutAndRestart);

    public static void SignOutAndRestart()
    {
        SignOut();
        new RestartGameCommand("after signing out").Execute();
    }

    public static void SignOut() => SignalBus.Get<AuthButtonLogoutSignal>().Invoke(AuthProviders.GooglePlay, "settings");

    /// <summary>Waits until the other player's game has begun.</summary>
    public void Change(Action begin)
    {
        var before = NelvoApplication.RootContext;
        begin();
        game.Until(
            () => NelvoApplication.RootContext is { } now
                && now != before
                && GameScenes.IsInGame(GameHost.Current)
                && UIContainer.Instance?.screenManager != null);
    }

    public void Type(string text)
    {
        game.Host.Run(0.1f);
        game.Host.Part<KeyInput>().Type(text);
        game.Host.Run(0.1f);
        game.Host.Part<KeyInput>().Press(KeyboardKey.Enter);
        game.Host.Run(0.1f);
    }
}
