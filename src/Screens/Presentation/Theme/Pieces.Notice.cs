using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Windows have three ranks. A notice says or asks something in passing. A <see cref="Popup(string, float, Action?, ReadOnlySpan{SceneObject})"/>
/// shows what there is. A <see cref="Moment"/> is for what a player will remember.
/// </summary>
public static partial class Pieces
{
    /// <summary>The place of the text below the title, the text's width, and the height of the last button above the lower edge.</summary>
    public const float NoticeTop = 172, NoticeWords = 840, NoticeButton = 56;

    private const float NoticeWidth = 940, MostOfNotice = 1200, Seen = 172, Ledge = 84 + 280 - Seen, TitleBesideCross = 700;

    public static SceneObject Notice(string title, Action? close, ReadOnlySpan<SceneObject> behind, params ReadOnlySpan<SceneObject> parts) =>
        Notice(NoticeTitle(title), close, behind, parts);

    /// <summary>A title that the view can change.</summary>
    public static LocalizedText NoticeTitle(string title = "") => Folding(Label(title, Ink.At(76), NoticeWords), 104);

    /// <summary>A small, quiet popup without a ribbon or a scene: only some animals look over its edge.</summary>
    /// <param name="title">The title, which the view may keep in order to change it.</param>
    /// <param name="close">Called by the cross; null for a popup without one.</param>
    /// <param name="behind">The animals, and the subject <see cref="Beside"/> them.</param>
    /// <param name="parts">The parts below the title.</param>
    public static SceneObject Notice(LocalizedText title, Action? close, ReadOnlySpan<SceneObject> behind, params ReadOnlySpan<SceneObject> parts)
    {
        var plate = Plate(Surfaces.Panel(Violet), 0, 0).Fill();
        plate.Get<Image>()!.RaycastTarget = true;
        var ledge = Group(NoticeWidth, Ledge + Seen, behind).Top(-Seen).Stays();
        ledge.Transform.LocalScale = new(1.3f);
        var notice = OnGround(Cream, Group(NoticeWidth, MostOfNotice, [ledge, plate, title.Top(50), .. parts]));
        notice.Add(new OneWindowAtATime());
        notice.Add(new GrowsInWideWindow());
        notice.Add(new HugsContent());
        if (close == null)
            return notice;
        Placing.RectOf(title.SceneObject).SizeDelta = Placing.RectOf(title.SceneObject).SizeDelta with { X = TitleBesideCross };
        notice.Add(Cross(close));
        return notice;
    }

    /// <summary>A picture that stands on the upper edge of a notice.</summary>
    public static Image Beside(string picture) => Icon(picture, 170).Bottom(Ledge - 14, 120);
}
