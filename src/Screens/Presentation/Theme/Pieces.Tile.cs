using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Tile and plate are one piece, as wide as the longest time that is left.</summary>
    public const float TileWidth = 190, TileHeight = 160;

    private const float TilePicture = 106, PlateHeight = 56, HighPlate = 104;

    private static readonly Look TilePlateLook = Look.Of("tilePlate", "331C82", "331C82", "331C82", "331C82");

    /// <summary>The way into something at the edge of the lobby: its picture, and on a plate the one thing that there is to say of it.</summary>
    public static Button Tile(string icon, string words, Action click, Look? look = null) =>
        Pressable(TileCard(TileIcon(icon), TilePlate(TileWords(words)), look), icon, click);

    public static SceneObject TileCard(SceneObject picture, SceneObject plate, Look? look = null) =>
        Card(look ?? Sky, TileWidth, TileHeight, picture, plate.Bottom(-20));

    /// <summary>Above the plate.</summary>
    public static Image TileIcon(string icon) => Icon(icon, TilePicture).At(0, 16);

    /// <summary>For a tile that stands for several things: the first four of them small, two in a row.</summary>
    public static SceneObject TileIcons(params ReadOnlySpan<Sprite> sprites)
    {
        const float size = 54, across = 68, down = 58;
        var (icons, count) = (Group(TilePicture, TilePicture).At(0, 16), Math.Min(sprites.Length, 4));
        for (var place = 0; place < count; place++)
        {
            var isAlone = place == count - 1 && place % 2 == 0;
            var icon = Group(size, size).At(isAlone ? 0 : (place % 2 - 0.5f) * across, count > 2 ? (0.5f - place / 2) * down : 0);
            icon.Add(new Image { Sprite = sprites[place], KeepsAspect = true });
            icons.Add(icon);
        }
        return icons;
    }

    /// <summary>For several words only one of them may be switched on.</summary>
    public static SceneObject TilePlate(params ReadOnlySpan<LocalizedText> words)
    {
        var plate = Touchable(Plate(Surfaces.Sunk(TilePlateLook, 20), TileWidth, PlateHeight));
        foreach (var text in words)
            plate.Add(text.SceneObject.At(0, 0));
        plate.Add(new FittingPlate());
        return plate;
    }

    /// <summary>A name may take two lines. What is written later changes all the time, and stays on one.</summary>
    public static LocalizedText TileWords(string words = "") => words.Length > 0 ? Folding(Label(words, Words.At(50), TileWidth - 18), HighPlate - 14) : Label("", Words.At(50), TileWidth - 18);

    /// <summary>As high as the words on it need, half of that towards the picture.</summary>
    private sealed class FittingPlate : Component, IEachFrame
    {
        private bool _isHigh;

        public void EachFrame()
        {
            var isHigh = false;
            foreach (var words in SceneObject)
                isHigh |= words.Active && words.Get<Text>() is { } text && text.Layout.Size.Y > 1.7f * text.ShownSize;
            if (isHigh == _isHigh)
                return;
            _isHigh = isHigh;
            var (plate, more) = (Placing.RectOf(SceneObject), (isHigh ? 1 : -1) * (HighPlate - PlateHeight));
            plate.SizeDelta += new Vector2(0, more);
            plate.AnchoredPosition -= new Vector2(0, more / 2);
        }
    }
}
