namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>A star for players who have earned a frame, in places where the frame doesn't fit.</summary>
    public static SceneObject FramePin(Look frame, float width) =>
        Plate(Surfaces.Card(frame, width / 2), width, width, Icon("starWhite", 0.72f * width).At(0, 0)).At(0, 0);

    /// <summary>A frame that was earned, with the ground for a player's picture in it.</summary>
    public static SceneObject FaceFrame(Look look, float size)
    {
        const float small = 140;
        // A small one would be more frame than face.
        var (depth, inside) = size < small ? (4f, size * 0.9f - 6) : (8f, size * 0.86f - 12);
        var radius = size * 0.28f;
        var ground = new Look($"{look.Name}Face", Sky.Top, Sky.Bottom, Sky.Depth, look.Rim);
        return Plate(Surfaces.Raised(look, size + depth, radius, depth), size, size + depth, Card(ground, inside, inside).At(0, depth / 2));
    }
}
