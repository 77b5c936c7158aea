/*
 * Asks for an account name in a popup and hands it back through a task. Ask builds the window,
 * adds it to the world and returns the task of _answer. The button and the text field lead to
 * Confirm, the popup's own closing and the back key to Cancel; both end in Close, which completes
 * the task and destroys the window.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.SignIn;

/// <summary>Stands where a phone would show a provider's own sign-in. Any name is an account.</summary>
public sealed class SignInWindow : Component, IClosedByBackKey
{
    private const int LongestName = 64, AboveAll = 98;

    private readonly TaskCompletionSource<string?> _answer = new();
    private readonly LocalizedText _provider;
    private readonly TextField _name;

    [Template("SignInWindow")]
    public SignInWindow()
    {
        Screen(
            Shade(),
            Popup(Quiet, "Sign in", 1250, Cancel,
                TreeHouse(MeadowHeight, Carrying("penguin", "key")),
                _provider = Label("", LargeInk, 820).Top(486),
                Label("Any name will do. The same name brings your progress back on another device.", Ink, 840, lines: 3).Top(570),
                _name = Field("Account name", 820, LongestName).Top(792),
                Button("Continue", Confirm).Bottom(64)))
            .With(this);
        _name.Submitted += _ => Confirm();
    }

    /// <summary>The name of the account, or nothing when the player has changed their mind.</summary>
    public static Task<string?> Ask(string provider)
    {
        var window = For(provider);
        GameHost.Current.World.Add(window.Whole);
        return window._answer.Task;
    }

    internal static SignInWindow For(string provider)
    {
        var window = new SignInWindow();
        // A provider's name is the same in every language.
        window._provider.SetNonLocalizedText(provider);
        return window;
    }

    public void OnExitButtonDown() => Cancel();

    protected override void OnWake()
    {
        var canvas = SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        canvas.Order = AboveAll;
        EscapeCommandManager.Cover(this);
        AtEnd(() => EscapeCommandManager.Uncover(this));
    }

    protected override void OnStart() => _name.Focus(true);

    /// <summary>
    /// Whoever awaits the name would wait forever if the window went away without an answer. After
    /// Close the task is already complete, and this does nothing.
    /// </summary>
    protected override void OnDestroy() => _answer.TrySetCanceled();

    private void Cancel() => Close(null);

    private void Confirm()
    {
        // " Ann " becomes "Ann"; blanks alone leave the window open.
        if (_name.Value.Trim() is { Length: > 0 } name)
            Close(name);
    }

    private void Close(string? name)
    {
        // The answer must come before the destruction, or OnDestroy would cancel the task.
        _answer.TrySetResult(name);
        SceneObject.Destroy();
    }
}
