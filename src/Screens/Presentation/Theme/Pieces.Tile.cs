using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float TileSize = 160;

    /// <summary>The way into something at the edge of the lobby: its picture and its name.</summary>
    public static Button Tile(string icon, string name, Action click, Look? look = null) =>
        Pressable(TileCard(Icon(icon, 112).At(0, 8), TileName(name), look), icon, click);

    public static SceneObject TileCard(SceneObject picture, LocalizedText name, Look? look = null) =>
        Card(look ?? Sky, TileSize, TileSize, picture, Touchable(name.Whole).Bottom(-28));

    /// <summary>A tile that asks for nothing now lets what lies behind it shine through.</summary>
    public static void SetCalm(SceneObject tile, LocalizedText name, bool isCalm)
    {
        tile.Get<Image>()!.Tint = Color.White.Fade(isCalm ? 0.4f : 1);
        name.Whole.Get<Image>()!.Tint = Color.White.Fade(isCalm ? 0 : 1);
    }

    public static LocalizedText TileName(string name) => Tag(name, TileSize + 16, Violet, 58);

    /// <summary>Stands below the name, and is as good a place to tap.</summary>
    public static SceneObject TileNote(LocalizedText words) =>
        Touchable(Plate(Surfaces.Sunk(Dark with { Name = "note", Top = Violet.Rim, Bottom = Violet.Rim }, 20), TileSize, 50, words.At(0, 1))).Bottom(-76);

    /// <summary>A note that asks for a tap.</summary>
    public static LocalizedText TileCall(string words, Look look)
    {
        var call = Tag(words, TileSize + 16, look, 56);
        Touchable(call.Whole).Bottom(-79);
        return call;
    }

    public static LocalizedText TileWords() => Label("", SmallWords, TileSize - 16);
}
