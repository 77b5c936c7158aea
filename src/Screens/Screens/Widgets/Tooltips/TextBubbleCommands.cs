using Core.Signal;

namespace Quillfen.Nelvora.Tooltip.Runtime;

/// <summary>Shows a bubble with a text as it is.</summary>
public sealed class CreateTextBubbleDisplayerWithLocalizedTextCommand(
    string localizedText, SceneObject transform, Vector2 anchoredPosition = default, (int X, int Y) bubbleAnchor = default)
{
    public static CreateTextBubbleDisplayerWithLocalizedTextCommand CreateDynamicBubbleDisplayer(
        string localizedText, SceneObject transform, int heightLimit, int widthLimit) =>
        new(localizedText, transform, default, BubbleSide.Of(transform, heightLimit, widthLimit));

    public void Execute() => SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(
        new BubbleDisplayerInfo(localizedText, anchoredPosition, transform, bubbleAnchor, BubbleTextDisplayKind.TextBubbleDisplayer));
}

/// <summary>The same, in the bubble that also shows which rewards are doubled.</summary>
public sealed class CreateTextDynamicBubbleDisplayerWithLocalizedTextCommand(
    string localizedText, SceneObject transform, Vector2 anchoredPosition = default, (int X, int Y) bubbleAnchor = default)
{
    public static CreateTextDynamicBubbleDisplayerWithLocalizedTextCommand CreateDynamicBubbleDisplayer(
        string localizedText, SceneObject transform, int heightLimit, int widthLimit) =>
        new(localizedText, transform, default, BubbleSide.Of(transform, heightLimit, widthLimit));

    public void Execute() => SignalBus.Get<DisplayDynamicX2BubbleMessageSignal>().Invoke(
        new BubbleDisplayerInfo(localizedText, anchoredPosition, transform, bubbleAnchor, BubbleTextDisplayKind.TextBubbleDisplayer));
}

/// <summary>Where a bubble has room: 1 in the first part of the screen, -1 in the last, seen from where lines begin and from below.</summary>
public static class BubbleSide
{
    public static (int X, int Y) Of(SceneObject target, int heightLimit, int widthLimit)
    {
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var half = renderer.ScreenCamera.HalfHeight;
        var place = target.Transform.Position / half;
        return (
            Side(place.X * Placing.RectOf(target).Reading * renderer.ScreenSize.Y / renderer.ScreenSize.X, widthLimit),
            Side(place.Y, heightLimit));
    }

    /// <param name="place">-1 to 1.</param>
    private static int Side(float place, int parts) => (place + 1) / 2 < 1f / parts ? 1 : (place + 1) / 2 > (parts - 1f) / parts ? -1 : 0;
}
