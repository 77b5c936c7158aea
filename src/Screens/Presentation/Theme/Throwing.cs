using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Pictures that fly in a bow to where they belong, and sink in.</summary>
public static class Throwing
{
    /// <summary>Places are those of the stage, from its middle. Done when the picture has gone.</summary>
    /// <param name="lastScale">The scale at which it lands. Into a hole, it falls.</param>
    public static async Task Throw(
        this SceneObject stage, Sprite picture, float size, Vector2 from, Vector2 to, float height, float seconds, float lastScale)
    {
        var thrown = Pieces.Layer(picture, size, size).At(to.X, to.Y);
        stage.Add(thrown);
        var place = Placing.RectOf(thrown);
        try
        {
            await Move.Value(0, 1, seconds, way =>
            {
                place.MotionOffset = (from - to) * (1 - way) + new Vector2(0, height * 4 * way * (1 - way));
                place.MotionScale = new Vector2(1 - (1 - lastScale) * way * way * way);
            }).For(thrown);
        }
        finally
        {
            thrown.Destroy();
        }
    }

    /// <summary>Returns the middle of a part, in the stage's coordinates.</summary>
    public static Vector2 MiddleOf(this SceneObject stage, SceneObject part)
    {
        var rect = Placing.RectOf(part);
        var place = stage.Transform.ToLocal(rect.ToWorld(new Vector3(rect.Rect.Center, 0)));
        return new Vector2(place.X, place.Y) - Placing.RectOf(stage).Rect.Center;
    }
}
