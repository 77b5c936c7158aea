using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.VanityIsland.Art;

/// <summary>The place of a picture, from the frame's upper left corner.</summary>
public sealed record ArtPlace(float X, float Y, float W, float H)
{
    public Vector2 Size => new(W, H);
    public Vector2 Middle => new(X + W / 2, Y + H / 2);
}

/// <summary>
/// The island's pictures, in content/island. All are seen by the same camera, so each has one place in a frame of 1125 x 2436, y down.
/// </summary>
/// <param name="Light">"day" or "dusk".</param>
public sealed record IslandArt(string Light)
{
    public static readonly Vector2 Frame = new(1125, 2436);
    public static readonly IslandArt Day = new("day"), Dusk = new("dusk");

    /// <summary>Screen lengths of one unit across, of one into the depth, and of one upwards.</summary>
    public const float Across = 94.6f, Deep = 64.5f, Up = 69.1f;

    private static readonly Vector2 Origin = new(562.5f, 1181.7f);

    /// <summary>A point of the ground, or above it, in the frame.</summary>
    public static Vector2 PointOf(float x, float y, float z = 0) => Origin + new Vector2(x * Across, -y * Deep - z * Up);

    public ArtPlace PlaceOf(string name) =>
        GameHost.Current.Part<ContentResources>().Load<Dictionary<string, ArtPlace>>($"island/{Light}") is { } places
        && places.TryGetValue(name, out var place)
            ? place
            : throw new KeyNotFoundException($"content/island/{Light}.json has no \"{name}\"");

    /// <summary>A picture at its place, seen from a point of the frame that is the middle of its parent.</summary>
    public SceneObject Part(string name, Vector2 about)
    {
        var place = PlaceOf(name);
        var part = Group(place.W, place.H);
        part.Name = name;
        part.Add(new Image { Sprite = Picture(name, place.Size) });
        return part.At(place.Middle.X - about.X, about.Y - place.Middle.Y);
    }

    /// <summary>For pictures as large as the island itself. They get a texture of their own, in full resolution.</summary>
    public SceneObject Ground(string name, Vector2 about)
    {
        const float fine = 1.5f;
        var place = PlaceOf(name);
        var part = Group(place.W * fine, place.H * fine);
        part.Name = name;
        part.Add(new Painting((canvas, size) => DrawFile(canvas, size, FileOf(name))));
        Placing.RectOf(part).LocalScale = new Vector3(1 / fine, 1 / fine, 1);
        return part.At(place.Middle.X - about.X, about.Y - place.Middle.Y);
    }

    public Sprite Picture(string name, Vector2 size) => PictureFrom(FileOf(name), size);

    /// <summary>One of several pictures of the same size in one file, row by row.</summary>
    public Sprite Frames(string name, int index, int columns, int rows)
    {
        var size = PlaceOf(name).Size;
        return GameHost.Current.Part<SpriteAtlas>().Bake($"{FileOf(name)}/{index}", size, 0, default, canvas =>
        {
            canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
            canvas.Translate(-index % columns * size.X, -index / columns * size.Y);
            DrawFile(canvas, size * new Vector2(columns, rows), FileOf(name));
        });
    }

    /// <summary>The whole island in a frame.</summary>
    public static SceneObject Souvenir(float size)
    {
        var picture = Group(size, size);
        picture.Add(new Image { Sprite = PictureFrom("island/souvenir", new Vector2(size)) });
        return picture;
    }

    /// <summary>A building as it will be on the island. Its outlines are thick enough for a small picture.</summary>
    public static Image Small(string thing, float size) =>
        Group(size, size).Add(new Image { Sprite = PictureFrom($"island/small/{thing}", new Vector2(size)) });

    /// <summary>Read only when it is drawn, since pictures in the atlas need no second copy.</summary>
    private static Sprite PictureFrom(string file, Vector2 size) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"{file}/{size.Y}", size, 0, default, canvas => DrawFile(canvas, size, file));

    private string FileOf(string name) => $"island/{Light}/{name}";
}
