using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The area that can be tapped. A long name may be wider.</summary>
    public const float TileWidth = 200, TileHeight = 232;

    /// <summary>The size of the picture. It is larger than the tile's face, so that it stands out of it.</summary>
    public const float TilePicture = 168;

    private const float FaceWidth = 186, FaceHeight = 146, MostNameWidth = 256, NoteWidth = 134, WordsTop = 184;

    /// <summary>The style of the names below tiles. It is small enough for all names, so none has to shrink beside the others.</summary>
    private static readonly TextStyle Name = SmallWords.InTheOpen();

    private static readonly TextStyle Passing = SmallWords, Calling = SmallWords with { Top = Color.Hex("FFDB5C"), Bottom = Color.Hex("FFDB5C") };

    /// <summary>A button at the edge of the lobby that opens something: a picture on its own colour, with the name below it.</summary>
    public static Button Tile(string icon, string name, Action click, Look? look = null) =>
        Pressable(TileCard(TileIcon(icon), TileName(name), look), icon, click);

    /// <param name="picture">It sticks out of the tile.</param>
    /// <param name="name">Parts that are added beside it stand below it.</param>
    /// <param name="look">The tile's colours.</param>
    public static SceneObject TileCard(SceneObject picture, LocalizedText name, Look? look = null)
    {
        look ??= Pink;
        return OnGround(look, Group(TileWidth, TileHeight,
            Plate(Surfaces.Raised(look, FaceHeight, 50, 15), FaceWidth, FaceHeight, picture.At(0, 33)).At(0, -2),
            Touchable(Column(8, name)).Top(WordsTop)));
    }

    /// <summary>Below a tile's name: a small plate of one width, whatever is said on it.</summary>
    public static SceneObject TileNotes()
    {
        var plate = Column(0, Group(NoteWidth, 0));
        plate.Get<LayoutGroup>()!.Padding = new Margins(10, 0, 10, 0);
        plate.Add(new Image { Sprite = Surfaces.Sunk(Dark, 20), Mode = ImageMode.Sliced });
        return plate;
    }

    /// <summary>Shows a gain in the place of the tile's name and notes.</summary>
    public static SceneObject TileGain(string icon, LocalizedText amount)
    {
        var plate = Row(4, Icon(icon, 66), amount);
        plate.Get<LayoutGroup>()!.Padding = new Margins(16, 5, 20, 5);
        plate.Add(new Image { Sprite = Surfaces.Sunk(Dark, 30), Mode = ImageMode.Sliced });
        return plate.Top(WordsTop + 8).Off();
    }

    public static LocalizedText TileAmount() => Hugging(Label("", Number.At(58), 160), 160);

    /// <summary>A tile without a name, for a list.</summary>
    public static SceneObject SmallTile(Sprite? picture, Look look)
    {
        const float width = 136, height = 120, pictureSize = 126;
        var tile = Group(width, width, Plate(Surfaces.Raised(look, height, 38, 11), width, height).At(0, -9));
        if (picture != null)
            tile.Add(Group(pictureSize, pictureSize).With(new Image { Sprite = picture, KeepsAspect = true }).At(0, 9));
        return tile;
    }

    public static Image TileIcon(string icon) => Icon(icon, TilePicture).At(0, 0);

    public static LocalizedText TileName(string name) => Hugging(Label(name, Name, MostNameWidth), MostNameWidth);

    /// <summary>A short text below the tile's name that says what is going on now.</summary>
    /// <param name="words">The text, which can change.</param>
    /// <param name="calls">True if the player should do something.</param>
    public static LocalizedText TileNote(string words = "", bool calls = false) =>
        Hugging(Label(words, calls ? Calling : Passing, MostNameWidth), MostNameWidth);

    /// <summary>A note with a picture of the thing that it counts.</summary>
    public static SceneObject TileNote(string icon, LocalizedText words) => Row(0, Icon(icon, 46), words);
}
