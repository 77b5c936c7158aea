using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float TileSize = 160;

    /// <summary>The way into an event, at the edge of the lobby: its picture and, below, the time that is left.</summary>
    public static Button Tile(string icon, LocalizedText note, Action click, Look? look = null)
    {
        var tile = Card(look ?? Sky, TileSize, TileSize, Icon(icon, 112).At(0, 8), NotePlate(note).Bottom(-22));
        return Pressable(tile, icon, click);
    }

    /// <summary>What the words under a tile stand on.</summary>
    public static SceneObject NotePlate(LocalizedText note) =>
        Plate(Surfaces.Sunk(Dark with { Name = "note", Top = Violet.Rim, Bottom = Violet.Rim }, 20), TileSize, 50, note.At(0, 1));

    /// <summary>One that says what it leads to. The note stands below the name.</summary>
    public static Button Tile(string icon, string name, LocalizedText note, Action click, Look? look = null) =>
        Pressable(Card(look ?? Sky, TileSize, TileSize, Icon(icon, 112).At(0, 8), TileName(name), BelowName(NotePlate(note))), icon, click);

    public static SceneObject TileName(string name) => Touchable(Tag(name, TileSize + 4, Violet, 54).Whole).Bottom(-24);
    public static SceneObject BelowName(SceneObject note) => Touchable(note).Bottom(-72);

    /// <summary>The words under a tile.</summary>
    public static LocalizedText TileNote(string text) => Label(text, SmallWords, TileSize - 16);
}
