using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The positions in the lobby.</summary>
    public const float PlayBottom = 371, SideBottom = PlayBottom + 12;

    internal const float SideWidth = 176, SideHeight = 186, SideRadius = 50, SideDepth = 15;

    /// <summary>The largest button there is, with a note below its word.</summary>
    public static Button PlayButton(string text, LocalizedText note, Action click, bool isLarge = true)
    {
        const float width = 600, edge = 40;
        var height = PlayHeight(isLarge);
        var word = Label(text, isLarge ? PlayWords : ButtonWords, width - 2 * edge);
        var plate = Plate(Surfaces.Raised(Green, height, RadiusOf(height), DepthOf(height)), width, height, word, note.At(0, height * -0.245f));
        var noted = note.SceneObject.Get<Text>()!;
        noted.Rebuilt += PlaceWord;
        PlaceWord();
        return Pressable(plate, text, click);

        // Without a note, the text is in the middle.
        void PlaceWord() => word.At(0, noted.Value.Length > 0 ? height * 0.18f : DepthOf(height) / 2);
    }

    /// <summary>In popups, it is as high as other buttons.</summary>
    public static float PlayHeight(bool isLarge) => isLarge ? 240 : 176;

    /// <summary>A square button with its word below the picture.</summary>
    public static Button SideButton(string icon, string text, Action click, Look look) =>
        SideButton(icon, Label(text, Words.On(look), 160), click, look);

    /// <summary>For text that the view changes.</summary>
    public static Button SideButton(string icon, LocalizedText words, Action click, Look look) =>
        SideButton(icon, click, look, Icon(icon, 104).At(0, 30), words.At(0, -40));

    /// <summary>The same button with other things on it.</summary>
    public static Button SideButton(string name, Action click, Look look, params ReadOnlySpan<SceneObject> face) =>
        Pressable(Plate(Surfaces.Raised(look, SideHeight, SideRadius, SideDepth), SideWidth, SideHeight, face), name, click);

    public static LocalizedText SideButtonLabel(string text, Look look) => Label(text, Words.On(look), 160);
}
