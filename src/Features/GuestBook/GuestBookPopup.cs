/*
 * Shows how often the guest book was signed and lets the player sign it. The constructor builds
 * the tree and the show and hide scenarios, Inject hands over the model, and Initialize fills the
 * label from the popup's data. Sign adds one to the model and closes the popup; the label isn't
 * refreshed, as it gets its number from the data and not from the model.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.GuestBook;

public sealed record GuestBookPopupData(int Signatures);

/// <summary>The smallest feature, to begin others from: only the gallery shows it.</summary>
public sealed class GuestBookPopup : PopupViewBase, IPopupDataInitializable<GuestBookPopupData>
{
    public const string Address = "GuestBookPopup";

    private readonly LocalizedText _signatures;
    /// <summary>
    /// Set by Inject and not by the constructor, so Sign needs the injection to have happened.
    /// </summary>
    private GuestBookDataModel _book = null!;

    [Template(Address)]
    public GuestBookPopup()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Popup("Guest book", height: 1170, Close,
                Meadow(
                    690, Waving("fox", 300).Bottom(326, -170), Waving("bunny", 300).Bottom(310, 170),
                    OpenBook(), Icon("pencil", 130).Bottom(180, 112)),
                _signatures = Label("", LargeInk, 820, lines: 2).Top(734),
                Button("GUEST_BOOK_SIGN", Sign).Bottom(64)))
            .With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("guestBook")]
    public static GuestBookPopupData WellVisited() => new(Signatures: 12);

    [Inject]
    public void Inject(GuestBookDataModel book) => _book = book;

    /// <summary>
    /// The count takes the place of {0}: the sample's 12 turns the pattern into "Signatures: 12".
    /// </summary>
    public void Initialize(GuestBookPopupData data) => _signatures.SetLocalization("GUEST_BOOK_SIGNATURES", "Signatures: {0}", data.Signatures);

    /// <summary>Named as bundles know it.</summary>
    private static SceneObject OpenBook()
    {
        var book = Icon("openBook", 660).SceneObject.Bottom(-86);
        book.Name = "book";
        return book;
    }

    private void Sign()
    {
        _book.Sign();
        Close();
    }
}
