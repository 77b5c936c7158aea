/*
 * Walks through the sign-in panel as a player would and checks what it offers after each step.
 * Taps and typed names go through the screen host, and Expect compares the visible sign-in texts
 * in order. The steps build on each other, since every sign-in changes the next offers.
 */
using Nelvora.Engine.Inputs;
using Nelvora.Game.Credentials.Samples;
using Nelvora.Game.Gallery;
using Quillfen.Nelvora.Login;
using Raylib_cs;

namespace Nelvora.Game.Tests.Login;

public sealed class AuthPanelTests : IDisposable
{
    private readonly ScreenHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ThePanelOffersWhatIsPossibleNow()
    {
        _host.Game.World.Add(CredentialsSamples.SignIn());
        _host.Run(0.2f);
        Expect("Sign in to keep your progress on every device., Sign in with Google, Sign in with Facebook");
        _host.Tap("Sign in with Google");
        Write("anna");
        Expect("You’re signed in. Your progress is safe on every device., Sign out of Google, Sign in with Facebook");
        _host.Tap("Sign in with Facebook");
        // Closing the form without a name has to leave the offers as they were.
        _host.Tap("close");
        Expect("You’re signed in. Your progress is safe on every device., Sign out of Google, Sign in with Facebook");
        _host.Tap("Sign in with Facebook");
        Write("anna");
        Expect("Sign out of Facebook");
        _host.Game.World.Find<AuthPanelView>()!.Deactivate();
        Expect("");
    }

    /// <summary>
    /// The bare "Sign in" is left out, so only texts that name a provider or describe the state are
    /// compared.
    /// </summary>
    private void Expect(string offers) =>
        Assert.Equal(
            offers,
            string.Join(
                ", ",
                new Finger(_host.Game).Texts().Where(text => text.StartsWith("Sign ") && text != "Sign in" || text.StartsWith("You’re signed in"))));

    private void Write(string name)
    {
        _host.Game.Part<KeyInput>().Type(name);
        // The name gets its own frames before Enter is pressed.
        _host.Run(0.1f);
        _host.Game.Part<KeyInput>().Press(KeyboardKey.Enter);
        _host.Run(0.1f);
    }
}
