using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float PopupWidth = 1010;

    /// <summary>The thickness of the wood around a <see cref="Board"/>.</summary>
    public const float BoardFrame = 24;

    public static SceneObject Panel(float width, float height, params ReadOnlySpan<SceneObject> parts) => Panel(Violet, width, height, parts);

    private static SceneObject Panel(Look frame, float width, float height, ReadOnlySpan<SceneObject> parts) =>
        OnGround(Cream, Plate(Surfaces.Panel(frame), width, height, parts));

    public static SceneObject Card(Look look, float width, float height, params ReadOnlySpan<SceneObject> parts) =>
        OnGround(look, Plate(Surfaces.Card(look, MathF.Min(40, height * 0.32f)), width, height, parts));

    /// <summary>A playing field with a wooden frame around it.</summary>
    public static SceneObject Board(Look ground, float width, float height, params ReadOnlySpan<SceneObject> parts) =>
        OnGround(ground, Plate(Surfaces.Board(ground, 30), width, height, parts));

    /// <summary>Only the edge of a card, around something that is chosen.</summary>
    public static SceneObject Frame(Look look, float width, float height) =>
        Plate(Surfaces.Frame(look, MathF.Min(40, height * 0.32f)), width, height);

    /// <summary>A card on a coloured ground.</summary>
    public static SceneObject Glass(float width, float height, params ReadOnlySpan<SceneObject> parts) => Plate(Surfaces.Glass, width, height, parts);

    /// <summary>A panel with its title on a ribbon.</summary>
    /// <param name="close">Called by the cross. A popup without one waits for an answer.</param>
    public static SceneObject Popup(string title, float height, Action? close, params ReadOnlySpan<SceneObject> parts) =>
        Popup(PopupTitle(title), height, close, parts);

    /// <summary>
    /// The popup's colour shows its purpose: <see cref="ForSale"/>, <see cref="ForFree"/> or
    /// <see cref="Quiet"/>. Popups that belong to playing are pink.
    /// </summary>
    public static SceneObject Popup(Look kind, string title, float height, Action? close, params ReadOnlySpan<SceneObject> parts) =>
        Popup(PopupTitle(title, kind), height, close, parts);

    /// <summary>A ribbon with a title that can be changed. Its ends lie under the cross, and leave the panel's corners free.</summary>
    /// <param name="kind">The panel's frame takes its colour, too.</param>
    public static LocalizedText PopupTitle(string title = "", Look? kind = null)
    {
        var ribbon = Ribbon(title, PopupWidth - 140, kind, tails: 0.36f);
        if (kind != null)
            OnGround(kind, ribbon.Whole);
        return ribbon;
    }

    /// <summary>A popup with a title that the view can change.</summary>
    public static SceneObject Popup(LocalizedText title, float height, Action? close, params ReadOnlySpan<SceneObject> parts)
    {
        var panel = Panel(title.Whole.Get<Ground>()?.Look ?? Violet, PopupWidth, height, parts);
        // Touches on the panel must not reach the shade behind it.
        panel.Get<Image>()!.RaycastTarget = true;
        panel.Add(new OneWindowAtATime());
        panel.Add(new GrowsInWideWindow());
        panel.Add(new HugsContent());
        panel.Add(title.Top(-96));
        if (close != null)
            panel.Add(Cross(close));
        return panel;
    }

    /// <summary>For a way out that isn't always there. Added last, or it would lie behind the ribbon.</summary>
    public static SceneObject Cross(Action close) => IconButton("close", close, Red, 112).Corner(System.Numerics.Vector2.One, -16, -26);

    /// <summary>The cross of a full-screen page. It is in the same corner on all pages.</summary>
    public static Button PageCross(Action close) => IconButton("close", close, Red, 112).Corner(System.Numerics.Vector2.One, 40, 60);

    /// <summary>And explained across from it.</summary>
    public static Button PageInfo(Action explain) => IconButton("info", explain, Blue, 112).Corner(System.Numerics.Vector2.UnitY, 40, 60);
}
