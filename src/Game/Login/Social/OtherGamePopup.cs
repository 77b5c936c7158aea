using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

/// <param name="ItsLevel">1 where the account has yet to begin.</param>
/// <param name="HasSignedIn">The present game has an account too. Signing out may bring back another, which the device had before.</param>
public sealed record OtherGamePopupData(int ItsLevel, bool HasSignedIn);

/// <summary>Asks before an account's game replaces the present one, and explains how to get that one back.</summary>
public sealed class OtherGamePopup : PopupViewBase, IPopupDataInitializable<OtherGamePopupData>
{
    private const string Address = "OtherGamePopup";

    private readonly LocalizedText _text;
    private bool _goesOn;

    [Template(Address)]
    public OtherGamePopup()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Notice("Sign in", Close, [Puzzled("tiger")],
                _text = Label("", LargeInk, NoticeWords, lines: 5).Top(NoticeTop),
                Button("Continue", GoOn).Bottom(NoticeButton)))
            .With(this);

        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("otherGame")] public static OtherGamePopupData OtherGame() => new(39, HasSignedIn: true);

    /// <summary>Closing the popup means no.</summary>
    public static async Task<bool> Ask(IPopupService popups, int level, bool hasSignedIn)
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
            (true, > 1) => "Your account has its own game, at level {0}. To return to the current one, sign in to its account again.",
            (false, > 1) => "Your account has its own game, at level {0}. The game of this device waits until you sign out.",
            (true, _) => "With this account you begin a new game. To return to the current one, sign in to its account again.",
            (false, _) => "With this account you begin a new game. The game of this device waits until you sign out.",
        };
        _text.SetLocalization(text, text, data.ItsLevel);
    }

    private void GoOn()
    {
        _goesOn = true;
        Close();
    }
}
