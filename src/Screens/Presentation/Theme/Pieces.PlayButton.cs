using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The largest button there is, with a note below its word.</summary>
    public static Button PlayButton(string text, LocalizedText note, Action click, Look? look = null)
    {
        const float width = 640, height = 240;
        look ??= Green;
        return Pressable(Plate(Surfaces.Raised(look, height, 62, 20), width, height,
            Label(text, PlayWords.On(look), width - 80).At(0, 38),
            note.At(0, -50)), text, click);
    }

    /// <summary>A square button with its word below the picture.</summary>
    public static Button SideButton(string icon, string text, Action click, Look look) =>
        SideButton(icon, SideButtonLabel(text, look), click, look);

    /// <summary>With a word that changes: see <see cref="SideButtonLabel"/>.</summary>
    public static Button SideButton(string icon, LocalizedText text, Action click, Look look) =>
        Pressable(Plate(Surfaces.Raised(look, 186, 50, 15), 176, 186, Icon(icon, 104).At(0, 30), text.At(0, -40)), text.LocalizedKey is { Length: > 0 } name ? name : icon, click);

    public static LocalizedText SideButtonLabel(string text, Look look) => Label(text, Words.On(look), 160);
}
