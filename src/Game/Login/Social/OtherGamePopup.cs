using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

public sealed class OtherGamePopupArguments(int itsLevel, Action<bool> answer) : ScreenArguments
{
    public int ItsLevel => itsLevel;
    public Action<bool> Answer => answer;
}

/// <summary>Asks before the game of an account takes the place of the present one, and tells how that one comes back.</summary>
public sealed class OtherGamePopup : PopUp
{
    private const string ScreenName = "OtherGamePopup";

    private readonly LocalizedText _text;
    private bool _goesOn;

    [Template(ScreenName)]
    public OtherGamePopup() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Sign in", height: 1000, Close,
                Icon("bear", 270).Top(130),
                _text = Label("", LargeInk, 820, lines: 4).Top(420),
                Button("Continue", GoOn, width: 560).Bottom(70)))
            .With(this);

    /// <summary>Whoever closes it stays where he is.</summary>
    public static Task<bool> Ask(int level)
    {
        var answer = new TaskCompletionSource<bool>();
        UIContainer.Instance!.screenManager!.OpenScreen(ScreenName, new OtherGamePopupArguments(level, goesOn => answer.TrySetResult(goesOn)));
        return answer.Task;
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _goesOn = false;
        const string Known = "Your account has its own game, at level {0}. The game of this device waits until you sign out.";
        const string New = "With this account you begin a new game. The game of this device waits until you sign out.";
        var level = ((OtherGamePopupArguments)screenArguments!).ItsLevel;
        var text = level > 1 ? Known : New;
        _text.SetLocalization(text, text, level);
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
