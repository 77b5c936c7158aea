namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Makes a popup only as high as its content needs: the parts at its upper edge and those at its lower edge move together until one gap is left. It
/// never gets higher than it was built. Nothing changes if a part stands in the middle, fills the popup, or has no height of its own.
/// </summary>
internal sealed class HugsContent : Layout
{
    private const float Gap = 56;

    private float _most, _hugged = float.NaN;

    protected override void Measure()
    {
        var panel = Placing.RectOf(SceneObject);
        if (panel.SizeDelta.Y != _hugged)
            _most = panel.SizeDelta.Y;
        _hugged = MathF.Min(_most, HeightOfContent() ?? _most);
        panel.SizeDelta = panel.SizeDelta with { Y = _hugged };
    }

    protected override void Arrange() { }

    /// <summary>Also counts parts that aren't visible yet, so that the panel doesn't jump when they appear.</summary>
    private float? HeightOfContent()
    {
        var (above, below) = (0f, 0f);
        SceneObject? last = null;
        foreach (var part in SceneObject)
        {
            var rect = Placing.RectOf(part);
            var fills = rect.AnchorMin.Y != rect.AnchorMax.Y;
            if ((fills || rect.Size.Y == 0) && part.ChildCount == 0)
                continue;
            if (fills || rect.Size.Y == 0)
                return null;
            if (rect.AnchorMin.Y == 0)
                below = MathF.Max(below, rect.AnchoredPosition.Y + rect.Size.Y);
            else if (rect.AnchorMin.Y != 1)
                return null;
            else if (rect.Size.Y - rect.AnchoredPosition.Y is var end && end > above)
            {
                above = end;
                last = part;
            }
        }
        if (last == null || below <= 0)
            return null;
        // Words don't always need all their lines.
        if (last.Get<Text>() is { Wraps: true } words)
        {
            words.VerticalAlign = 1;
            above -= MathF.Max(0, Placing.RectOf(last).Size.Y - words.Layout.Size.Y);
        }
        return above + Gap + below;
    }
}
