using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The area that can be tapped.</summary>
    public const float TileWidth = 180, TileHeight = 190;

    /// <summary>The size of the picture. It sticks out of the tile's face.</summary>
    public const float TilePicture = 135;

    private const float FaceWidth = 150, FaceHeight = 138, NoteHeight = 53, NoteMargin = 12, MostNoteWidth = 202 - 2 * NoteMargin;

    private static readonly TextStyle Passing = SmallWords.At(42), Calling = Passing with { Top = Color.Hex("FFDB5C"), Bottom = Color.Hex("FFDB5C") };

    /// <summary>A button at the edge of the lobby that opens something: a picture, with the name below it.</summary>
    public static Button Tile(string icon, string name, Action click) =>
        Pressable(TileCard(TileIcon(icon), TileNotes(TileName(name))), icon, click);

    /// <param name="picture">It sticks out of the tile.</param>
    /// <param name="notes">They lie on the tile's lower edge.</param>
    /// <param name="look">The tile's colours. All have the same, so that the pictures stand out and the lobby is calm.</param>
    public static SceneObject TileCard(SceneObject picture, SceneObject notes, Look? look = null) =>
        OnGround(look ?? Violet, Group(TileWidth, TileHeight,
            Plate(Surfaces.Raised(look ?? Violet, FaceHeight, 42, 12), FaceWidth, FaceHeight).Top(10),
            picture.Top(-2),
            Touchable(notes).Bottom(0)));

    /// <summary>The plate of a tile's notes. It is as high as they are.</summary>
    public static SceneObject TileNotes(params ReadOnlySpan<SceneObject> notes)
    {
        var plate = Column(-8, [Group(TileWidth - 2 * NoteMargin, 0), .. notes]);
        plate.Get<LayoutGroup>()!.Padding = new Margins(NoteMargin, 6, NoteMargin, 4);
        plate.Add(new Image { Sprite = Surfaces.Sunk(Dark, 22), Mode = ImageMode.Sliced });
        return plate;
    }

    /// <summary>Shows a gain in the place of the tile's notes.</summary>
    public static SceneObject TileGain(string icon, LocalizedText amount)
    {
        var plate = Row(2, Icon(icon, 54), amount);
        plate.Get<LayoutGroup>()!.Padding = new Margins(12, 0, 16, 0);
        plate.Add(new Image { Sprite = Surfaces.Sunk(Dark, 26), Mode = ImageMode.Sliced });
        return plate.Bottom(-2).Off();
    }

    public static LocalizedText TileAmount() => Hugging(Label("", Number.At(50), 130), 130);

    /// <summary>The player's rank, at a tile's upper left corner.</summary>
    public static LocalizedText TileRank()
    {
        var words = Hugging(Label("", Words.At(42), 110), 110);
        var pill = Row(0, words);
        pill.Get<LayoutGroup>()!.Padding = new Margins(16, 3, 16, 3);
        pill.Add(new Image { Sprite = Surfaces.Pill(Dark, 54), Mode = ImageMode.Sliced });
        return words;
    }

    /// <summary>A bar that lies on the edge of a tile's notes.</summary>
    public static CommonProgressBar TileBar()
    {
        const float height = 28;
        var bar = ProgressBar(132, height, Green).Bottom(NoteHeight - 8);
        // On the notes' plate, a dark one would be lost.
        bar.SceneObject.Get<Image>()!.Sprite = Surfaces.Sunk(Hollow, height * 0.4f);
        // There is no room for a number.
        bar.progressCountText!.SceneObject.Active = false;
        return bar;
    }

    /// <summary>The same, with a component that accepts values of any range.</summary>
    public static SceneObject TileBar(out ProgressBarComponent progress)
    {
        var bar = TileBar().SceneObject;
        progress = Filling(bar);
        return bar;
    }

    public static Image TileIcon(string icon) => Icon(icon, TilePicture);

    /// <summary>A long name has smaller letters: a second line would cover the picture.</summary>
    public static LocalizedText TileName(string name) => Hugging(Label(name, Passing, MostNoteWidth), MostNoteWidth);

    /// <summary>A short text that says what is going on now.</summary>
    /// <param name="calls">True if the player should do something.</param>
    public static LocalizedText TileNote(bool calls = false) => Hugging(Label("", calls ? Calling : Passing, MostNoteWidth), MostNoteWidth);

    /// <summary>What the player has, on a tile's face. The tile's picture makes room for it.</summary>
    /// <param name="icon">The picture of the thing that is counted.</param>
    /// <param name="amount">The text that changes.</param>
    /// <param name="picture">The tile's picture.</param>
    public static SceneObject TileCount(string icon, out LocalizedText amount, SceneObject picture)
    {
        picture.Transform.LocalScale = new(0.82f);
        picture.Top(-34);
        return Row(2, Icon(icon, 44), amount = Hugging(Label("", Number.On(Violet).At(42), 110), 110)).Bottom(NoteHeight - 6);
    }
}
