using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

/// <param name="itsLevel">1 where the account has yet to begin, and none where it would lead to the present game.</param>
/// <param name="hasSignedIn">The present game has an account too. Signing out may bring back another, which the device had before.</param>
/// <param name="answer">Whether the player goes on.</param>
public sealed class OtherGamePopupArguments(int? itsLevel, bool hasSignedIn, Action<bool> answer) : ScreenArguments
{
    public int? ItsLevel => itsLevel;
    public bool HasSignedIn => hasSignedIn;
    public Action<bool> Answer => answer;
}

/// <summary>
/// Asks before the game of an account takes the place of the present one, and tells how that one comes back. Also asks before a
/// new account leads to a game that may be somebody else's.
/// </summary>
public sealed class OtherGamePopup : PopUp
{
    private const string ScreenName = "OtherGamePopup";

    private readonly LocalizedText _text, _answer = ButtonLabel();
    private bool _goesOn;

    [Template(ScreenName)]
    public OtherGamePopup() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Sign in", height: 1000, Close,
                Icon("bear", 270).Top(130),
                _text = Label("", LargeInk, 820, lines: 4).Top(420),
                Button(_answer, GoOn).Bottom(70)))
            .With(this);

    /// <summary>Whoever closes it stays where he is.</summary>
    public static Task<bool> Ask(int? level, bool hasSignedIn)
    {
        var answer = new TaskCompletionSource<bool>();
        UIContainer.Instance!.screenManager!.OpenScreen(ScreenName, new OtherGamePopupArguments(level, hasSignedIn, goesOn => answer.TrySetResult(goesOn)));
        return answer.Task;
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _goesOn = false;
        var other = (OtherGamePopupArguments)screenArguments!;
        var text = (other.HasSignedIn, other.ItsLevel) switch
        {
            (true, null) => "This account will open the current game, too. If that game isn't yours, sign out first.",
            (false, null) => "This account will keep this game and open it on any device. Is it your game?",
            (true, > 1) => "Your account has its own game, at level {0}. To return to the current one, sign in to its account again.",
            (false, > 1) => "Your account has its own game, at level {0}. The game of this device waits until you sign out.",
            (true, _) => "With this account you begin a new game. To return to the current one, sign in to its account again.",
            (false, _) => "With this account you begin a new game. The game of this device waits until you sign out.",
        };
        _text.SetLocalization(text, text, other.ItsLevel ?? 0);
        // Who only wants to go on would tie his account to somebody else's game.
        var answer = other is { HasSignedIn: false, ItsLevel: null } ? "Yes, it's mine" : "Continue";
        _answer.SetLocalization(answer, answer);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        (lastScreenArguments as OtherGamePopupArguments)?.Answer(_goesOn);
    }

    /// <summary>Above the popups that are assets as well.</summary>
    protected override bool ApplyCustomSortOrder()
    {
        canvas.Layer = SortingLayers.PopupsContainer;
        return true;
    }

    private void GoOn()
    {
        _goesOn = true;
        Close();
    }
}
