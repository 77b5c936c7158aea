using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Of the card; its plate hangs over the lower edge.</summary>
    public const float TileWidth = 200, TileHeight = 232;

    private const float PlateHeight = 92, PlateBelow = 20, NoteHeight = 86;

    private static readonly Look TilePlateLook = Look.Of("tilePlate", "331C82", "331C82", "331C82", "331C82");
    private static readonly TextStyle Calling = new(42, Pink.Depth), Passing = new(42, TilePlateLook.Top);

    /// <summary>The way into something at the edge of the lobby: its picture, and its name on a plate.</summary>
    public static Button Tile(string icon, string name, Action click, Look? look = null) =>
        Pressable(TileCard(TileIcon(icon).At(0, 36), TileName(name), look), icon, click);

    public static SceneObject TileCard(SceneObject picture, LocalizedText name, Look? look = null) =>
        Card(look ?? Sky, TileWidth, TileHeight, picture, Touchable(Plate(Surfaces.Sunk(TilePlateLook, 22), TileWidth, PlateHeight, name.At(0, 3))).Bottom(-PlateBelow));

    /// <summary>Between the plate and the note above.</summary>
    public static Image TileIcon(string icon) => Icon(icon, 114).At(0, 11);

    /// <summary>Two short lines are read more easily than a long one in small letters.</summary>
    public static LocalizedText TileName(string name) => Folding(Label(name, SmallWords, TileWidth - 28), PlateHeight - 12);

    /// <summary>Above the picture, what there is to say of it now.</summary>
    /// <param name="words">They change.</param>
    /// <param name="calls">The player should do something.</param>
    public static LocalizedText TileNote(string words = "", bool calls = false) => Label(words, calls ? Calling : Passing, TileWidth - 30).At(0, NoteHeight);

    /// <summary>With a picture of what the words count.</summary>
    public static SceneObject TileNote(string icon, LocalizedText words) => Row(0, Icon(icon, 46), Hugging(words, TileWidth - 80)).At(0, NoteHeight);
}
