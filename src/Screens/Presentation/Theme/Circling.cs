namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Moves a figure round and round on the ground, seen from above at a slant. It faces the way it goes, and is smaller when far away.
/// </summary>
/// <param name="radius">The size of the circle.</param>
/// <param name="seconds">The time for one round.</param>
/// <param name="phase">How far it is ahead, as a share of a round.</param>
public sealed class Circling(Turntable figure, Vector2 radius, float seconds, float phase = 0) : Component, IEachFrame
{
    /// <summary>
    /// How much faster it moves where it turns its back or its face to the viewer: there, figures that follow closely would hide it.
    /// </summary>
    private const float Hurries = 0.3f;

    private const float Shrinks = 0.0008f;

    public void EachFrame()
    {
        var rect = (RectTransform)Transform;
        var round = (float)(GameHost.Current.Clock.Now / seconds % 1);
        // Far away the distance between two that are coupled shrinks as they do.
        var way = round + phase * SizeAt(round + phase);
        figure.Heading = way - Hurries * MathF.Sin(2 * way * MathF.Tau) / (2 * MathF.Tau);
        var (sin, cos) = MathF.SinCos(figure.Heading * MathF.Tau);
        var size = SizeAt(figure.Heading);
        rect.MotionOffset = new Vector2(sin * radius.X, -cos * radius.Y);
        rect.LocalScale = new Vector3(size, size, 1);
    }

    private float SizeAt(float heading) => 1 - radius.Y * Shrinks * (1 - MathF.Cos(heading * MathF.Tau));
}

/// <summary>Draws the nearest of the circling objects in front of the others.</summary>
public sealed class NearestInFront : Component, IEachFrame
{
    public void EachFrame()
    {
        for (var i = 1; i < SceneObject.ChildCount; i++)
        {
            if (HeightOf(i) > HeightOf(i - 1))
                SceneObject.Child(i).SiblingIndex = i - 1;
        }
    }

    private float HeightOf(int child) => Placing.RectOf(SceneObject.Child(child)).MotionOffset.Y;
}

/// <summary>Stays above a point of a turning figure, such as smoke above a locomotive's chimney.</summary>
/// <param name="ahead">The distance from the figure's middle to the front.</param>
public sealed class AheadOf(Turntable figure, float ahead) : Component, IEachFrame
{
    public void EachFrame()
    {
        var (sin, cos) = MathF.SinCos(figure.Heading * MathF.Tau);
        ((RectTransform)Transform).MotionOffset = ahead * new Vector2(cos, sin * Turntable.Slant);
    }
}
