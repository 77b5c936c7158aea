/*
 * Draws a closed book and animates how it opens, for the popup of the complete album. The
 * constructor stacks the right-hand halves: the inside of the cover at the bottom, four leaves,
 * the front cover, and a hidden spread on top. Open turns the cover and then the leaves,
 * overlapping in time, and finally fades in the spread with Picture, which the owner has to load.
 * The halves are flat images that Turn squeezes and mirrors around the fold, while the Draw
 * methods paint them on a canvas of 250 by 356.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The full album as a book: it opens, and its pages turn up to the picture of all that was collected.</summary>
internal sealed class AlbumBook : Component
{
    /// <summary>
    /// An open book has the proportions of two canvases side by side, 500 by 356, which makes it
    /// 720 by about 513.
    /// </summary>
    private const float Width = 720, Height = Width * 356 / 500, TurnSeconds = 0.26f, BetweenLeaves = 0.09f;

    private readonly SceneObject _book, _cover = Half("cover", DrawCover), _spread = Group(Width, Height).At(0, 0);
    private readonly SceneObject[] _leaves = [.. Enumerable.Range(0, 4).Select(static _ => Half("leaf", DrawLeaf))];

    public AlbumBook()
    {
        _spread.Add(new Image());
        Picture = _spread.Add(new AsyncImage());
        // The last leaf lies lowest, until it has been turned.
        _book = Group(Width, Height, [Half("coverInside", DrawInside), .. _leaves.Reverse(), _cover, _spread.Off()]).At(0, 0);
        Group(Width, Height, _book).With(this);
        // A closed book fills only the right half, whose middle lies 180 to the right of the fold.
        // This shift centres it, and Open takes it back while the cover turns.
        Placing.RectOf(_book).MotionOffset = new Vector2(-Width / 4, 0);
    }

    /// <summary>The picture on both pages, which lie open in the end.</summary>
    public AsyncImage Picture { get; }

    /// <summary>
    /// The turns are started without waiting for them, so several leaves are in the air at once.
    /// The last starts after 4 * 0.09 = 0.36 seconds and lands at about 0.62, and the picture is
    /// there at about 0.77.
    /// </summary>
    public async Task Open()
    {
        AlbumSounds.Play(SoundFxType.GiftSound);
        _ = PartMotion.Of(_book).Offset(Vector2.Zero, TurnSeconds).Ease(Ease.InOutQuad);
        _ = Turn(_cover, "coverInside", DrawInside);
        foreach (var leaf in _leaves)
        {
            await Wait.Seconds(BetweenLeaves);
            AlbumSounds.Play(SoundFxType.TileClick);
            _ = Turn(leaf, "leaf", DrawLeaf);
        }
        await Wait.Seconds(TurnSeconds);
        // The popup may have been closed during the waits.
        if (!IsDestroyed)
            await PartMotion.Of(_spread).Alpha(1, 0.15f).From(0);
    }

    /// <summary>Turns to the left around the fold. Halfway, it is nearest to the viewer.</summary>
    private Tween<float> Turn(SceneObject half, string back, Action<SKCanvas> drawBack)
    {
        // Shared by all steps of this one turn, so that the back is put on just once.
        var (rect, isTurned) = (Placing.RectOf(half), false);
        return Move.Value(0, MathF.PI, TurnSeconds, angle =>
        {
            // The cosine is the visible width: 1 at the start, 0 when the half stands upright, -1
            // when it lies mirrored on the left. The sine peaks halfway, where the half is 1.12
            // times as high.
            var (height, side) = MathF.SinCos(angle);
            rect.MotionScale = new Vector2(side, 1 + 0.12f * height);
            if (side > 0 || isTurned)
                return;
            isTurned = true;
            half.Get<Image>()!.Sprite = Drawing(back, drawBack);
            // The spread is the last child, so this is the place right below it. A half that turns
            // later therefore lands on top of those already on the left, the reverse of their
            // order on the right.
            half.SiblingIndex = _book.ChildCount - 2;
        }).Ease(Ease.InOutQuad).For(SceneObject);
    }

    /// <summary>Creates the half to the right of the fold.</summary>
    private static SceneObject Half(string name, Action<SKCanvas> draw)
    {
        var half = Group(Width / 2, Height).At(Width / 4, 0);
        // With the pivot on the left edge, Turn's scale folds the half around that edge instead of
        // around its middle.
        Placing.RectOf(half).Pivot = new Vector2(0, 0.5f);
        half.Add(new Image { Sprite = Drawing(name, draw) });
        return half;
    }

    /// <summary>
    /// The name must stand for one drawing only. The four leaves and their backs share "leaf", and
    /// both uses of "coverInside" have the same painter.
    /// </summary>
    private static Sprite Drawing(string name, Action<SKCanvas> draw) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"album {name}", new Vector2(250, 356), 4, default, draw);

    /// <summary>
    /// The fold is at x = 0, and the mirrored scale in Turn makes a left half out of this. The page
    /// ends at 230 and the board at 246, so a rim of the cover shows around the paper.
    /// </summary>
    private static void DrawInside(SKCanvas canvas)
    {
        using var board = Paints.Path($"M0 12 L234 12 Q246 12 246 24 L246 340 Q246 352 234 352 L0 352Z");
        canvas.Shape(board, Paints.Plain(Color.Hex("D93A6A")));
        canvas.Shape(board, Paints.Line(Color.Hex("7A1238"), 6));
        DrawPage(canvas);
    }

    /// <summary>
    /// The board has the same outline as in DrawInside, so the edge does not jump when Turn swaps
    /// the pictures.
    /// </summary>
    private static void DrawCover(SKCanvas canvas)
    {
        using var board = Paints.Path($"M0 12 L234 12 Q246 12 246 24 L246 340 Q246 352 234 352 L0 352Z");
        canvas.Shape(board, Paints.Down(12, 352, Color.Hex("FF7BA0"), Color.Hex("D93A6A")));
        canvas.Shape(board, Paints.Line(Color.Hex("7A1238"), 6));
        // A darker strip along the fold serves as the spine.
        canvas.Round(0, 12, 26, 352, 0, Paints.Plain(Color.Hex("7A1238").Fade(0.4f)));
        canvas.Round(46, 32, 226, 332, 18, Paints.Line(Color.Hex("FFD65A"), 7));
        canvas.Oval(136, 182, 132, 132, Paints.Down(116, 248, Color.Hex("8A63F6"), Color.Hex("4A26B8")));
        canvas.Oval(136, 182, 132, 132, Paints.Line(Color.Hex("FFD65A"), 9));
        using var star = Paints.Path($"M136 138 L149 167 L181 170 L157 191 L164 222 L136 206 L108 222 L115 191 L91 170 L123 167Z");
        canvas.Shape(star, Paints.Down(138, 222, Color.Hex("FFF3A8"), Color.Hex("FFB52E")));
        canvas.Shape(star, Paints.Line(Color.Hex("8F4A06"), 6));
    }

    /// <summary>The page is only visible for a moment, so only the colours of its cards matter.</summary>
    private static void DrawLeaf(SKCanvas canvas)
    {
        DrawPage(canvas);
        foreach (var (x, y, color) in ((float, float, string)[])[(34, 46, "6FD6FF"), (132, 40, "A6F25B"), (34, 190, "FF8FAB"), (132, 184, "B99CFF")])
        {
            canvas.Round(x, y, x + 82, y + 112, 10, Paints.Plain(Color.Hex("FFC83E")));
            canvas.Round(x + 7, y + 7, x + 75, y + 105, 6, Paints.Plain(Color.Hex(color)));
        }
    }

    /// <summary>
    /// The upper and lower edges bend, so the paper seems to bulge towards the fold.
    /// </summary>
    private static void DrawPage(SKCanvas canvas)
    {
        using var page = Paints.Path($"M230 16 C154 2 48 4 0 22 L0 338 C48 322 154 322 230 332Z");
        canvas.Shape(page, Paints.Plain(Color.Hex("FFF8E8")));
        canvas.Shape(page, Paints.Line(Color.Hex("8A5A2A"), 3.5f));
    }
}
