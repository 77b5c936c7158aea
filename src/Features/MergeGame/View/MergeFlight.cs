using Nelvora.Engine.Motion;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The animations of things that are thrown and land.</summary>
internal static class MergeFlight
{
    private const float ArcHeight = 260;

    /// <summary>Moves a part to its place, from a way off.</summary>
    public static Tween<float> Arc(RectTransform rect, Vector2 way, float seconds, float startScale = 0.6f) => Move.Value(0, 1, seconds, share =>
    {
        rect.MotionOffset = way * (1 - share) + new Vector2(0, 4 * ArcHeight * share * (1 - share));
        rect.MotionScale = new Vector2(startScale + (1 - startScale) * share);
    }).For(rect.SceneObject).Ease(Ease.InOutQuad);

    /// <summary>Moves a copy of a picture from one part to another, above everything else on this layer.</summary>
    public static async Task StartAtoB(SceneObject layer, string picture, SceneObject from, SceneObject to, float size)
    {
        var (start, end) = (Local(layer, from), Local(layer, to));
        SceneObject copy = Icon(picture, size).At(end.X, end.Y);
        layer.Add(copy);
        await Arc(Placing.RectOf(copy), start - end, 0.6f, startScale: 1);
        copy.Destroy();
    }

    private static Vector2 Local(SceneObject layer, SceneObject part)
    {
        var local = Placing.RectOf(layer).ToLocal(part.Transform.Position);
        return new Vector2(local.X, local.Y);
    }
}
