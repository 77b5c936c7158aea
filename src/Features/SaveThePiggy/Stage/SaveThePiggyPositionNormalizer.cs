/*
 * Multiplies the positions, sizes and points of a stage's data by a ratio, so that numbers from a
 * stage file fit the world seen by the stage camera. The overloads of Normalize end in the one
 * with two ratios, which does the work through Each and Scale. UnNormalizeLength goes the other
 * way for a single length.
 */
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Converts between the units of stage files and those of the world.</summary>
public static class SaveThePiggyPositionNormalizer
{
    private const float ReferenceOrthographicSize = 1218, ReferenceHalfWidth = 562.5f;

    public static float GetNormalizationRatio(SaveThePiggyStageCamera camera) => camera.OrthographicSize / ReferenceOrthographicSize;
    public static float GetCameraHalfWidth(SaveThePiggyStageCamera camera) => camera.OrthographicSize * camera.Aspect;
    /// <summary>
    /// A ratio of practically zero leaves the length as it is, since dividing by it would give
    /// infinity. With a camera size of 10 the ratio is 10 / 1218, about 0.00821, so 0.821 becomes
    /// about 100.
    /// </summary>
    public static float UnNormalizeLength(float normalizedLength, float ratio) =>
        MathF.Abs(ratio) < 8 * float.Epsilon ? normalizedLength : normalizedLength / ratio;

    public static void Normalize(SaveThePiggyStageData data, SaveThePiggyStageCamera camera) =>
        Normalize(data, GetCameraHalfWidth(camera) / ReferenceHalfWidth, GetNormalizationRatio(camera));

    public static void Normalize(SaveThePiggyStageData data, float ratio) => Normalize(data, ratio, ratio);

    /// <summary>Changes the record itself: twice would be once too often.</summary>
    public static void Normalize(SaveThePiggyStageData data, float widthRatio, float heightRatio)
    {
        var ratio = new Vector2(widthRatio, heightRatio);
        Each(data.Characters, piggy => piggy.Position *= ratio);
        Each(data.Attackers, hive => hive.Position *= ratio);
        Each(data.Helpers, helper => helper.Position *= ratio);
        // A position follows both axes of the frame, but a size takes the height's ratio alone, so
        // a ball keeps its proportions when the ratios differ.
        Each(data.Blockers, blocker => (blocker.Position, blocker.Size) = (blocker.Position * ratio, blocker.Size * heightRatio));
        Each(data.Decorations, picture => (picture.Position, picture.Size) = (picture.Position * ratio, picture.Size * heightRatio));
        Each(data.Elements, element =>
        {
            Scale(element.Vertices, ratio);
            if (element.Size is { } size)
            {
                size.Width = size.Width * widthRatio;
                size.Height = size.Height * heightRatio;
            }
        });
        if (data.HintLine is not { } hint)
            return;
        hint.Length *= heightRatio;
        Scale(hint.Points, ratio);
    }

    private static void Each<T>(List<T?>? parts, Action<T> change) where T : class
    {
        // A missing list counts as empty, and OfType skips null entries.
        foreach (var part in parts?.OfType<T>() ?? [])
            change(part);
    }

    private static void Scale(List<Vector2>? points, Vector2 ratio)
    {
        for (var i = 0; i < points?.Count; i++)
            points[i] *= ratio;
    }
}
