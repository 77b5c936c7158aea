using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.PopUpNs;

public sealed partial class GeneralErrorPopUp
{
    private readonly LocalizedText _message;

    [Template("GeneralErrorPopUp")]
    public GeneralErrorPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Oops!", height: 922, OnCloseButtonClick,
                Meadow(Puzzled("koala", x: -130), Icon("cloudOff", 200).At(170, 10)),
                _message = Label("Something went wrong. Please try again.", LargeInk, 820, lines: 2).Top(496),
                Button("OK", OnOkButtonClick).Bottom(64)))
            .With(this);
}
