using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>From this size on, large pictures are used. An enlarged small one would have a thick outline and few details.</summary>
    internal const float FromHereOnLarge = 190;

    private const float SeveralSize = 52;

    /// <summary>A picture of content/sprites, by its name. If there is another one called NAMELarge, large sizes use that.</summary>
    public static Image Icon(string name, float size)
    {
        var icon = new SceneObject(name, new RectTransform { SizeDelta = new Vector2(size) });
        return icon.Add(new Image { Sprite = PictureAt(size, NameAt(size, name)), KeepsAspect = true });
    }

    /// <summary>A flame that burns: its core moves.</summary>
    public static SceneObject Flame(float size)
    {
        var picture = NameAt(size, "flame");
        return Group(size, size, Burning(Without(picture, size, "core"), 0.99f), Burning(PartOf(picture, size, "core"), 0.76f));

        SceneObject Burning(Sprite part, float phase)
        {
            var layer = Group(size, size).Add(new Image { Sprite = part, KeepsAspect = true }).SceneObject.At(0, 0);
            layer.Add(new Breathing(phase, hops: false) { Seconds = Act.Flicker.Seconds, Acts = [Act.Flicker] });
            return layer;
        }
    }

    /// <summary>A hand whose fingertip, not its middle, is where it stands.</summary>
    public static Image PointingHand(float size) => Icon("hand", size).At(size * 0.025f, size * -0.46f);

    /// <summary>The name of the drawing that is made for this size.</summary>
    internal static string NameAt(float size, string name) => size >= FromHereOnLarge && HasPicture($"{name}Large") ? $"{name}Large" : name;

    /// <summary>
    /// How many there are stands at the picture's corner, where a booster shows how many the player has. Beside
    /// it, it could belong to the next picture.
    /// </summary>
    public static SceneObject Several(Image picture, int count)
    {
        if (count == 1)
            return picture.SceneObject;
        var number = Owned(SeveralSize);
        number.SetNonLocalizedText($"{count}");
        return picture.SceneObject.Add(number.Whole.Corner(Vector2.One, -SeveralSize * 0.62f, -6));
    }

    /// <summary>The picture of something that isn't there yet, in pale violet.</summary>
    public static Image FutureIcon(string name, float size)
    {
        var icon = Icon(name, size);
        icon.Sprite = GameHost.Current.Part<SpriteAtlas>().InShades(icon.Sprite!, Color.Hex("7B5FD0"), Color.Hex("F4EEFF"));
        return icon;
    }

    /// <summary>True if there is a picture of that name. Check names that come from outside, since a missing picture is an error.</summary>
    public static bool HasPicture(string name) => GameHost.Current.Part<ContentResources>().Has<Sprite>($"sprites/{name}");

    public static Sprite Picture(string name) =>
        GameHost.Current.Part<ContentResources>().Load<Sprite>($"sprites/{name}")
        ?? throw new KeyNotFoundException($"there is no picture content/sprites/{name}.svg");
}
