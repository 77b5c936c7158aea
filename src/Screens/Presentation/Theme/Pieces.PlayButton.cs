using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The largest button there is, with a note below its word.</summary>
    public static Button PlayButton(string text, LocalizedText note, Action click)
    {
        const float width = 600, height = 240, edge = 40;
        var word = Label(text, PlayWords, width - 2 * edge);
        var plate = Plate(Surfaces.Raised(Green, height, 62, 20), width, height, word, note.At(0, -59));
        var noted = note.SceneObject.Get<Text>()!;
        noted.Rebuilt += PlaceWord;
        PlaceWord();
        return Pressable(plate, text, click);

        // Without a note it stands in the middle.
        void PlaceWord() => word.At(0, noted.Value.Length > 0 ? 44 : 10);
    }

    /// <summary>A square button with its word below the picture.</summary>
    public static Button SideButton(string icon, string text, Action click, Look look) => SideButton(icon, Label(text, Words.On(look), 160), click, look);

    /// <summary>With words that the view keeps.</summary>
    public static Button SideButton(string icon, LocalizedText words, Action click, Look look) =>
        Pressable(Plate(Surfaces.Raised(look, 186, 50, 15), 176, 186, Icon(icon, 104).At(0, 30), words.At(0, -40)), icon, click);

    public static LocalizedText SideButtonLabel(string text, Look look) => Label(text, Words.On(look), 160);
}
