using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.RemoteGift.Scripts;

public sealed class RemoteGiftPopUpArguments : ScreenArguments
{
    /// <summary>Lets go on what has opened the popup.</summary>
    public Action? remoteGiftGameActionComplete { get; init; }
}

/// <summary>Tells that somebody has sent a gift, which the player has already.</summary>
public sealed class RemoteGiftPopUp : PopUp
{
    public const string ScreenName = "RemoteGiftPopUp";

    private RemoteGiftPopUpArguments? _arguments;

    [Template(ScreenName)]
    public RemoteGiftPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("A present for you!", 922, OnCloseButtonDown,
                Meadow(Waving("fox", 270, -150), OnPath(Icon("gift", 220), 140)),
                Label("Somebody thought of you. It's already yours!", LargeInk, 820, lines: 2).Top(496),
                Button("Continue", OnCloseButtonDown).Bottom(64)))
            .With(this);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        _arguments = screenArguments as RemoteGiftPopUpArguments;
        base.Activate(screenArguments);
    }

    public void OnCloseButtonDown()
    {
        Close();
        _arguments?.remoteGiftGameActionComplete?.Invoke();
    }
}
