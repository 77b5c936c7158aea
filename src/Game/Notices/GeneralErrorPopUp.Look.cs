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
            PopUpContainer = Notice("Oops!", OnCloseButtonClick, [Puzzled("koala")],
                _message = Label("Something went wrong. Please try again.", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                Button("OK", OnOkButtonClick).Bottom(NoticeButton)))
            .With(this);
}
