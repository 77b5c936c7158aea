namespace Nelvora.Game.Presentation.Theme;

/// <summary>A row that is wider than its room, as amounts are in some languages, gets smaller as a whole.</summary>
public sealed class FittingWidth(float most) : Component, IEachFrame
{
    public void EachFrame()
    {
        var row = (RectTransform)Transform;
        // The row stays attached to its side.
        row.Pivot = row.Hold ?? row.Pivot;
        row.LocalScale = new Vector3(MathF.Min(1, most / MathF.Max(row.Size.X, 1)));
    }
}
