using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>How much of a list lies under the header above it, so that rows seem to scroll under the header.</summary>
    public const float UnderHeader = 74;

    private const float FadeHeight = 70, UpperFadeHeight = 24, LeadSeconds = 0.6f, CoveredBorder = 0.15f;
    private static readonly Color ListGround = Color.Hex("FFF3DD"), UpperListGround = Color.Hex("FFF7E4");

    /// <summary>A list on a cream panel. Its rows have the given pitch, and fade out at the lower edge.</summary>
    /// <param name="hidden">How much of its upper end lies under something else.</param>
    public static RecyclingList<T> List<T>(float width, float height, float pitch, Func<IRow<T>> newRow, float hidden = 0) =>
        Grid(width, height, 1, pitch, newRow, hidden);

    /// <summary>The same where some rows are higher than others.</summary>
    public static RecyclingList<T> List<T>(float width, float height, Func<T, float> pitch, Func<IRow<T>> newRow, float hidden = 0) =>
        Grid(width, height, 1, pitch, newRow, hidden);

    /// <summary>The same with several entries in each row.</summary>
    public static RecyclingList<T> Grid<T>(float width, float height, int columns, float pitch, Func<IRow<T>> newEntry, float hidden = 0) =>
        Grid<T>(width, height, columns, _ => pitch, newEntry, hidden);

    private static FadingList<T> Grid<T>(float width, float height, int columns, Func<T, float> pitch, Func<IRow<T>> newEntry, float hidden)
    {
        var list = new FadingList<T>(_ => newEntry(), pitch)
        {
            Around = Group(width, height),
            Fade = Fading(width),
            Padding = new Margins(0, 8 + hidden, 0, 30),
            Columns = columns,
        };
        var view = Group(0, 0).Fill();
        view.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        view.Add(new Mask { Radius = 24 });
        view.Add(list);
        list.Around.Add(view).Add(list.Fade.Bottom(0));
        return list;
    }

    /// <summary>Used for lists that show only whole rows. Their last row doesn't fade.</summary>
    public static RecyclingList<T> EndingWithARow<T>(this RecyclingList<T> list)
    {
        ((FadingList<T>)list).Fade.Off();
        return list;
    }

    /// <summary>Scrolls to a row, so that it is the first one that is fully visible.</summary>
    public static void BeginAt<T>(this RecyclingList<T> list, int index, float seconds = 0) =>
        list.ScrollTo(index, list.Padding.Top / list.Axis.View, rowPivot: 0, seconds);

    /// <summary>
    /// Leads the player from prize to prize: to the first row where one waits. The list stays while any prize is in sight, since the player may
    /// be about to tap it, and while the player is scrolling.
    /// </summary>
    public static void LeadToPrize<T>(this RecyclingList<T> list, Func<T, bool> hasPrize)
    {
        var prizes = Enumerable.Range(0, list.Items.Count).Where(index => hasPrize(list.Items[index])).ToList();
        if (prizes.Count > 0 && !list.Axis.IsHeld && !prizes.Exists(list.IsInSight))
            list.BeginAt(prizes[0], LeadSeconds);
    }

    /// <summary>Even if its border is covered.</summary>
    private static bool IsInSight<T>(this RecyclingList<T> list, int index) =>
        list.RowAt(index) is { } row
        && Placing.RectOf(row) is var place
        && place.Size.Y * CoveredBorder is var covered
        && -place.AnchoredPosition.Y >= list.Padding.Top - covered
        && place.Size.Y - place.AnchoredPosition.Y <= list.Axis.View + covered;

    /// <summary>
    /// A ground for something that covers an end of a list, such as a floating row. Rows disappear under it; at the
    /// beginning of a list, they fade out before.
    /// </summary>
    /// <param name="width">The list's width.</param>
    /// <param name="height">The height of the thing that covers the list.</param>
    /// <param name="isAbove">True if it covers the list's beginning, where the panel is a little paler.</param>
    public static SceneObject ListFloor(float width, float height, bool isAbove = false)
    {
        var floor = Group(width, height);
        floor.Add(new Image { Tint = isAbove ? UpperListGround : ListGround });
        if (!isAbove)
            return floor;
        var fade = Group(width, UpperFadeHeight).At(0, -(height + UpperFadeHeight) / 2).Turn(180);
        fade.Add(new Image { Sprite = FadeArt, Tint = UpperListGround });
        return floor.Add(fade);
    }

    /// <summary>A fading lower edge for lists on a cream panel.</summary>
    public static SceneObject Fading(float width)
    {
        var art = Group(width, FadeHeight);
        art.Add(new Image { Sprite = FadeArt, Tint = ListGround });
        // Half a pixel of what a mask cuts off is still seen below its edge.
        return Group(width, FadeHeight, art.Bottom(-4));
    }

    private static Sprite FadeArt => GameHost.Current.Part<SpriteAtlas>().Bake("fade", new Vector2(8, FadeHeight), 0, default, static canvas =>
        canvas.Round(0, 0, 8, FadeHeight, 0, Paints.Down(0, FadeHeight - 6, Color.White.Fade(0), Color.White)));

    /// <summary>When the list opens, its rows appear one after another.</summary>
    private sealed class FadingList<T>(Func<T, IRow<T>> newRow, Func<T, float> length) : RecyclingList<T>(newRow, length)
    {
        private const float SecondsBetween = 0.05f, RowSeconds = 0.2f, Rise = 70;

        private bool _isNew;

        public required SceneObject Around { get; init; }
        public required SceneObject Fade { get; init; }
        public override SceneObject Whole => Around;

        public override void EachFrame()
        {
            base.EachFrame();
            if (!_isNew || ShownCount == 0)
                return;
            _isNew = false;
            var first = Nearest;
            for (var index = first; RowAt(index) is { } row; index++)
            {
                var (motion, seconds) = (PartMotion.Of(row.Whole), RowSeconds + SecondsBetween * ((index - first) / Columns));
                _ = motion.Alpha(1, seconds).From(0).Ease(Ease.InQuad);
                _ = motion.Offset(Vector2.Zero, seconds).From(new Vector2(0, -Rise)).Ease(Ease.OutCubic);
            }
        }

        protected override void OnEnable() => _isNew = true;
    }
}
