using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

/// <param name="ItsLevel">1 where the account has yet to begin, and none where it would lead to the present game.</param>
/// <param name="HasSignedIn">The present game has an account too. Signing out may bring back another, which the device had before.</param>
public sealed record OtherGamePopupData(int? ItsLevel, bool HasSignedIn);

/// <summary>
/// Asks before an account's game replaces the present one, and explains how to get that one back. Also asks before a new account is
/// tied to a game that may be somebody else's.
/// </summary>
public sealed class OtherGamePopup : PopupViewBase, IPopupDataInitializable<OtherGamePopupData>
{
    private const string Address = "OtherGamePopup";

    private readonly LocalizedText _text, _answer = ButtonLabel();
    private readonly SceneObject _another = Puzzled("tiger"), _whose = Searching("bear");
    private bool _goesOn;

    [Template(Address)]
    public OtherGamePopup()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Notice("Sign in", Close, [_another, _whose],
                _text = Label("", LargeInk, NoticeWords, lines: 5).Top(NoticeTop),
                Button(_answer, GoOn).Bottom(NoticeButton)))
            .With(this);

        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("otherGame")] public static OtherGamePopupData OtherGame() => new(39, HasSignedIn: true);
    [Sample("whoseGame")] public static OtherGamePopupData WhoseGame() => new(ItsLevel: null, HasSignedIn: false);

    /// <summary>Closing the popup means no.</summary>
    public static async Task<bool> Ask(IPopupService popups, int? level, bool hasSignedIn)
    {
        if (await popups.ShowAsync(new AddressableAsset(Address), new OtherGamePopupData(level, hasSignedIn)) is not OtherGamePopup popup)
            return false;
        await popup.UntilClosed();
        return popup._goesOn;
    }

    public void Initialize(OtherGamePopupData data)
    {
        var text = (data.HasSignedIn, data.ItsLevel) switch
        {
            (true, null) => "This account will open the current game, too. If that game isn't yours, sign out first.",
            (false, null) => "This account will keep this game and open it on any device. Is it your game?",
            (true, > 1) => "Your account has its own game, at level {0}. To return to the current one, sign in to its account again.",
            (false, > 1) => "Your account has its own game, at level {0}. The game of this device waits until you sign out.",
            (true, _) => "With this account you begin a new game. To return to the current one, sign in to its account again.",
            (false, _) => "With this account you begin a new game. The game of this device waits until you sign out.",
        };
        _text.SetLocalization(text, text, data.ItsLevel ?? 0);
        _another.Active = data.ItsLevel != null;
        _whose.Active = data.ItsLevel == null;
        // A plain "Continue" might tie the player's account to somebody else's game by mistake.
        var answer = data is { HasSignedIn: false, ItsLevel: null } ? "Yes, it's mine" : "Continue";
        _answer.SetLocalization(answer, answer);
    }

    private void GoOn()
    {
        _goesOn = true;
        Close();
    }
}
