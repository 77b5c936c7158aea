using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>What can be tapped; a long name is wider.</summary>
    public const float TileWidth = 200, TileHeight = 232;

    /// <summary>Larger than the face behind it, so that it breaks out of it.</summary>
    public const float TilePicture = 168;

    private const float FaceWidth = 186, FaceHeight = 168, MostNameWidth = 262, NameAir = 20;

    /// <summary>So small that no name has to shrink beside the others.</summary>
    private static readonly TextStyle Name = SmallWords.At(36);

    private static readonly TextStyle Passing = Tinted("E3D8FF"), Calling = Tinted("FFDB5C");

    /// <summary>The way into something at the edge of the lobby: its picture on its own colour, and its name on a plate.</summary>
    public static Button Tile(string icon, string name, Action click, Look? look = null) =>
        Pressable(TileCard(TileIcon(icon), TileName(name), look), icon, click);

    /// <param name="picture">Breaks out of its face.</param>
    /// <param name="name">What is added beside it stands below it, on the same plate.</param>
    /// <param name="look">Of all its parts.</param>
    /// <param name="size">Of less than 1, it steps back behind the others; its words don't.</param>
    public static SceneObject TileCard(SceneObject picture, LocalizedText name, Look? look = null, float size = 1)
    {
        look ??= Pink;
        var face = Group(FaceWidth, FaceHeight, Plate(Surfaces.Raised(look, FaceHeight, 50, 15), FaceWidth, FaceHeight).At(0, 0), picture.At(0, 45));
        face.Transform.LocalScale = new(size);
        return OnGround(look, Group(TileWidth, TileHeight, face.At(0, -13 - FaceHeight * (1 - size) / 2), Touchable(NamePlate(look, FaceWidth * size, name)).Top(168)));
    }

    /// <summary>As large as its words need, but no narrower than the face above it.</summary>
    private static SceneObject NamePlate(Look look, float least, LocalizedText name)
    {
        const float overlap = 9;
        var plate = Column(-overlap, Group(least - 2 * NameAir, 0), name);
        plate.Get<LayoutGroup>()!.Padding = new Margins(NameAir, overlap + 2, NameAir, 5);
        plate.Add(new Image { Sprite = Surfaces.Sunk(new($"{look.Name}Name", look.Rim, look.Rim, look.Rim, look.Rim), 22), Mode = ImageMode.Sliced });
        return plate;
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

    public static LocalizedText TileName(string name) => Hugging(Label(name, Name, MostNameWidth), MostNameWidth);

    /// <summary>Below the name, what there is to say of it now.</summary>
    /// <param name="words">They change.</param>
    /// <param name="calls">The player should do something.</param>
    public static LocalizedText TileNote(string words = "", bool calls = false) => Hugging(Label(words, calls ? Calling : Passing, MostNameWidth), MostNameWidth);

    /// <summary>With a picture of what the words count.</summary>
    public static SceneObject TileNote(string icon, LocalizedText words) => Row(0, Icon(icon, 46), words);

    private static TextStyle Tinted(string color) => Name with { Top = Color.Hex(color), Bottom = Color.Hex(color) };
}
