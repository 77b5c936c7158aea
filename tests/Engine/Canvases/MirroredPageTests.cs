/*
 * Checks that a page for languages read from the right is mirrored in what is seen, in what a
 * finger hits and in how it scrolls, while parts marked with Stays keep their inner order. The
 * constructor switches ReadsFromRight on before it creates the canvas that the tests fill. Most
 * checks compare places as seen on the screen, through SeenAt, because local positions don't show
 * the mirroring. Input goes through the touch part and takes effect when the host runs.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

/// <summary>Tests a page in a language that is read from right to left.</summary>
public sealed class MirroredPageTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly TouchInput _touch;
    private readonly Canvas _canvas;

    public MirroredPageTests()
    {
        _host.Part<Pointer>();
        _host.Part<CanvasRenderer>().ReadsFromRight = true;
        _touch = _host.Part<TouchInput>();
        _canvas = Canvas.Create("canvas");
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(false, "c b a")]
    [InlineData(true, "a b c")]
    public void ARowBeginsAtTheRight_UnlessItStays(bool stays, string seen)
    {
        var row = Box(600, 100).At(-100, 0);
        row.Add(new LayoutGroup { Flow = Flow.Row });
        foreach (var name in (string[])["a", "b", "c"])
            row.Add(Box(100, 100, name));
        _canvas.SceneObject.Add(stays ? row.Stays() : row);
        _host.Run(0.1f);
        Assert.Equal(
            seen,
            string.Join(
                ' ',
                Enumerable.Range(0, 3).Select(row.Child).OrderBy(static part => part.Transform.Position.X).Select(static part => part.Name)));
        // The row was put at -100 and is seen at 100 in both cases: Stays keeps the order inside
        // the row, but the row's own place is still mirrored.
        Assert.Equal(100, SeenAt(row), 0.1f);
    }

    [Fact]
    public void ATapHitsWhatIsSeenThere()
    {
        // With its edge 40 from the side and a width of 200, the button has its middle 140 from
        // the side, which is the right one here.
        var (button, clicks) = (Box(200, 200).Left(40), 0);
        button.Add(new Image { RaycastTarget = true });
        button.Add(new Button()).Clicked += () => clicks++;
        _canvas.SceneObject.Add(button);
        _host.Run(0.1f);
        var (screen, width) = (_host.Part<CanvasRenderer>().ScreenSize, _host.Part<CanvasRenderer>().ScreenUnits.X);
        // Taps first where the button would be without mirroring, then where it is seen. The order
        // matters, as clicks adds up over both taps.
        foreach (var fromTheRight in (float[])[width - 140, 140])
        {
            // Turns a distance from the right in canvas units into pixels from the left: on a
            // width of 1000 units, 140 gives 0.86 of the screen.
            _touch.Press(screen with { X = screen.X * (1 - fromTheRight / width), Y = screen.Y / 2 });
            _host.Run(0.1f);
            _touch.Release(screen with { X = screen.X * (1 - fromTheRight / width), Y = screen.Y / 2 });
            _host.Run(0.1f);
            Assert.Equal(fromTheRight == 140 ? 1 : 0, clicks);
        }
    }

    [Fact]
    public void AFingerThatMovesToTheRightLeadsOn()
    {
        var (view, content) = (Box(600, 400), Box(3000, 400));
        view.Add(new Image { RaycastTarget = true });
        var scroll = view.Add(new ScrollView { Content = Placing.RectOf(content), IsHorizontal = true });
        _canvas.SceneObject.Add(view.Add(content));
        _host.Run(0.1f);
        var (middle, before) = (_host.Part<CanvasRenderer>().ScreenSize / 2, SeenAt(content));
        _touch.Press(middle);
        _host.Run(0.1f);
        _touch.MoveTo(middle + new Vector2(80, 0));
        _host.Run(0.1f);
        // The finger's 80 pixels in canvas units, less the threshold that is used up before the
        // drag begins. Position must grow by as much as the content moves to the right.
        var way = (80 / _host.Part<CanvasRenderer>().ScreenSize.X * _host.Part<CanvasRenderer>().ScreenUnits.X) - Pointer.DragThreshold;
        Assert.Equal((way, way), (scroll.X.Position, SeenAt(content) - before), Alike);
    }

    /// <summary>Something that flies from the board, which isn't mirrored, to the mirrored page must not be turned over.</summary>
    [Fact]
    public void APartThatMovesToAnotherParentKeepsItsPlaceAndItsLook()
    {
        var (board, page, thing) = (Box(400, 400).At(100, 0).Stays(), Box(400, 400), Box(50, 50).At(30, 0).Turn(20));
        _canvas.SceneObject.Add(board.Add(thing)).Add(page);
        _host.Run(0.1f);
        var before = SeenAt(thing);
        // Goes to the mirrored page and back again, so both directions are checked against the
        // same first place.
        foreach (var parent in (SceneObject[])[page, board])
        {
            thing.SetParent(parent, keepPlace: true);
            Assert.Equal(before, SeenAt(thing), 0.1f);
            // A scale of -1 would keep the place as well, but show the thing turned over.
            Assert.Equal(1, thing.Transform.LocalScale.X, 0.001f);
        }
        Assert.Equal(20, thing.Transform.LocalAngles.Z, 0.01f);
    }

    [Theory]
    [InlineData("Mimi أمير", "ريمأ Mimi")]
    [InlineData("3/10", "3/10")]
    public void ASentenceMayBeginWithAForeignName_AndLinesBeginAtTheRight(string text, string seen)
    {
        var label = Box(900, 100).Add(new Text { Value = text, Align = TextAlign.Left });
        _canvas.SceneObject.Add(label.SceneObject);
        _host.Run(0.1f);
        var glyphs = label.Layout.Glyphs.OrderBy(static glyph => glyph.Place.X).ToArray();
        // Sorted by x, the glyphs give the text as the eye meets it from the left: the Arabic
        // letters come out reversed and the Latin name, which begins the sentence, stands at the
        // right.
        Assert.Equal(seen, string.Concat(glyphs.Select(glyph => text[glyph.Character])));
        // TextAlign.Left means the side where reading begins, so the last glyph has to end at the
        // box's right edge, 900.
        Assert.Equal(900, glyphs[^1].Place.X + glyphs[^1].Advance, 1f);
    }

    /// <summary>
    /// Compares pairs with a tolerance of 1 in each value, as the positions are rounded floats.
    /// </summary>
    private static bool Alike((float, float) one, (float, float) other) =>
        MathF.Abs(one.Item1 - other.Item1) < 1 && MathF.Abs(one.Item2 - other.Item2) < 1;

    /// <summary>The distance from the middle of the screen to the right, in canvas units.</summary>
    private float SeenAt(SceneObject part)
    {
        var (rect, canvas) = (Placing.RectOf(part), _canvas.Transform);
        // Goes through world space, so the mirroring of all parents is included. It takes the
        // rectangle's centre, so that the pivot makes no difference.
        return (rect.ToWorld(new Vector3(rect.Rect.Center, 0)).X - canvas.Position.X) / canvas.Scale.X;
    }

    private static SceneObject Box(float width, float height, string name = "box") =>
        new(name, new RectTransform { SizeDelta = new Vector2(width, height) });
}
