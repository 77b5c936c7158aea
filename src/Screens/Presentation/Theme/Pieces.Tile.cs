using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>What can be tapped; the name is wider, and the note hangs below.</summary>
    public const float TileWidth = 200, TileHeight = 232;

    /// <summary>Larger than the face behind it, so that it breaks out of it.</summary>
    public const float TilePicture = 168;

    private const float FaceWidth = 186, FaceHeight = 168, NameWidth = 276, NameHeight = 56, NoteHeight = -128;

    /// <summary>So small that no name has to shrink beside the others.</summary>
    private static readonly TextStyle Name = SmallWords.At(36);

    private static readonly TextStyle Passing = Name.InTheOpen(), Calling = Passing with { Top = Color.Hex("FFF6C2"), Bottom = Color.Hex("FFD34A") };

    /// <summary>The way into something at the edge of the lobby: its picture on its own colour, and its name on a plate.</summary>
    public static Button Tile(string icon, string name, Action click, Look? look = null) =>
        Pressable(TileCard(TileIcon(icon), TileName(name), look), icon, click);

    public static SceneObject TileCard(SceneObject picture, LocalizedText name, Look? look = null)
    {
        look ??= Pink;
        var plate = Plate(Surfaces.Sunk(new($"{look.Name}Name", look.Rim, look.Rim, look.Rim, look.Rim), 22), NameWidth, NameHeight, name.At(0, 1));
        return OnGround(look, Group(TileWidth, TileHeight,
            Plate(Surfaces.Raised(look, FaceHeight, 50, 15), FaceWidth, FaceHeight).At(0, -13), picture.At(0, 32), Touchable(Group(NameWidth, 100, plate.Top(0))).At(0, -102)));
    }

    /// <summary>The same without its name, for a list.</summary>
    public static SceneObject SmallTile(Sprite? picture, Look look)
    {
        const float width = 136, height = 120, pictureSize = 126;
        var tile = Group(width, width, Plate(Surfaces.Raised(look, height, 38, 11), width, height).At(0, -9));
        if (picture != null)
            tile.Add(Group(pictureSize, pictureSize).With(new Image { Sprite = picture, KeepsAspect = true }).At(0, 9));
        return tile;
    }

    public static Image TileIcon(string icon) => Icon(icon, TilePicture).At(0, 0);

    public static LocalizedText TileName(string name) => Label(name, Name, NameWidth - 24);

    /// <summary>Below the name, what there is to say of it now.</summary>
    /// <param name="words">They change.</param>
    /// <param name="calls">The player should do something.</param>
    public static LocalizedText TileNote(string words = "", bool calls = false) => Label(words, calls ? Calling : Passing, TileWidth).At(0, NoteHeight);

    /// <summary>With a picture of what the words count.</summary>
    public static SceneObject TileNote(string icon, LocalizedText words) => Row(0, Icon(icon, 46), Hugging(words, TileWidth - 50)).At(0, NoteHeight);
}
