/*
 * Builds three popups: clouds between lobby and island, a ribbon for the finished island, and a
 * farewell. Each factory method creates the popup before its screen, which refers to it, and then
 * sets the scenarios for showing and hiding. The clouds are laid out and painted by the code at
 * the end, one side being the mirror image of the other.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Features.VanityIsland.Art;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Promotions.Runtime;
using SkiaSharp;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The island's popups that only show a message.</summary>
public sealed class VanityIslandGenericPopupView : PopupViewBase, IPopupDataInitializable<VanityIslandViewData>
{
    /// <summary>How far each side's clouds reach beyond the middle, and how wide their loose edge is.</summary>
    private const float Overlap = 260, Bank = 420;
    private const int AboveEverything = 9000;

    private readonly TimerView? _timerView;
    private int? _overrideSortingOrder;

    private VanityIslandGenericPopupView(TimerView? timerView = null) => _timerView = timerView;

    /// <summary>Clouds that close in front of the lobby, and part before the island.</summary>
    [Template("VanityIslandTransition"), Sample("islandClouds")]
    public static VanityIslandGenericPopupView Transition()
    {
        var (left, right) = (Clouds(isAtTheRight: false), Clouds(isAtTheRight: true));
        var popup = new VanityIslandGenericPopupView { _overrideSortingOrder = AboveEverything };
        Screen(Glass(), left, right).Stays().With(popup);
        // Each side reaches 260 past the middle, so this moves it wholly out of sight. In a window
        // 1080 wide the left side's inner edge lies at 540 + 260 = 800, and the way of 540 + 520 =
        // 1060 takes it to -260.
        var way = GameHost.Current.Part<CanvasRenderer>().ScreenUnits.X / 2 + 2 * Overlap;
        popup._showScenario =
        [
            Sound(SoundFxType.CurtainClosing), Meanwhile(ComeFrom(left, x: -way, seconds: 0.6f)),
            ComeFrom(right, x: way, seconds: 0.6f), Pause(0.15f),
        ];
        popup._hideScenario =
            [Pause(0.25f), Sound(SoundFxType.CurtainOpening), Meanwhile(Shift(left, x: -way, seconds: 0.7f)), Shift(right, x: way, seconds: 0.7f)];
        return popup;
    }

    /// <summary>Lies over the lit island and hides none of it.</summary>
    [Template("VanityIslandWin")]
    public static VanityIslandGenericPopupView Win()
    {
        var popup = new VanityIslandGenericPopupView();
        SceneObject ribbon = Ribbon("Your island is complete!", 1040, height: 170).Whole,
            onwards = Button("Continue", popup.Close).Bottom(FeastButton).SceneObject;
        Pressable(Screen(Confetti(), ribbon.Top(210), onwards), "go on", popup.Close).SceneObject.With(popup);
        popup._showScenario = [Hide(onwards), Sound(SoundFxType.Win), ComeFrom(ribbon, y: 500, seconds: 0.5f), Pause(1), Pop(onwards)];
        popup._hideScenario = [Fade(ribbon, 0, 0.2f)];
        return popup;
    }

    [Template("VanityIslandEnded")]
    public static VanityIslandGenericPopupView Ended()
    {
        var popup = new VanityIslandGenericPopupView();
        SceneObject panel, picture = Group(450, 450, IslandArt.Souvenir(450).At(0, 0));
        picture.Add(new Mask { Radius = 20 });
        Screen(
            Shade(),
            panel = Popup("Sunny Island", height: 1180, popup.Close,
                Seaside(600, Card(Cream, 500, 500, picture.At(0, 4)).At(0, -36).Turn(-4)),
                Label("You have built it all! Look at it as often as you like until it floats on.", LargeInk, 840, lines: 3).Top(650),
                Button("OK", popup.Close).Bottom(64)))
            .With(popup);
        popup._showScenario = [Pop(panel)];
        popup._hideScenario = [Fade(popup.SceneObject, 0)];
        return popup;
    }

    public void Initialize(VanityIslandViewData data) => _timerView?.BindTimer(data.TimeLeft);

    public override Task ShowAsync()
    {
        // Set before showing, so that the clouds don't first appear beneath something else.
        if (_overrideSortingOrder is { } order)
            SetCanvasOrder(order);
        return base.ShowAsync();
    }

    /// <summary>From the window's edge to beyond its middle, whatever its width is.</summary>
    private static SceneObject Clouds(bool isAtTheRight)
    {
        var clouds = Group(0, 0).Fill();
        clouds.Add(new Painting(DrawClouds));
        var rect = Placing.RectOf(clouds);
        rect.AnchorMin = new Vector2(isAtTheRight ? 0.5f : 0, 0);
        rect.AnchorMax = new Vector2(isAtTheRight ? 1 : 0.5f, 1);
        // Added to the half window between the anchors. Moved inwards by half of it below, the
        // rect keeps its outer edge on the window's and gains all 260 at the middle.
        rect.SizeDelta = new Vector2(Overlap, 0);
        rect.Pivot = new Vector2(0.5f);
        rect.AnchoredPosition = new Vector2(isAtTheRight ? -Overlap / 2 : Overlap / 2, 0);
        // DrawClouds puts the loose edge at the right, so the right side is mirrored. The centred
        // pivot keeps the rect in place while it flips.
        if (isAtTheRight)
            rect.LocalScale = new Vector3(-1, 1, 1);
        return clouds;
    }

    /// <summary>Rows of clouds in front of each other, down to the lower edge.</summary>
    private static void DrawClouds(SKCanvas canvas, Vector2 size)
    {
        const float rowHeight = 172, cloudWidth = 520;
        // A fixed seed gives the same clouds with every repaint; a changing one would make them
        // jump.
        var random = new Random(5);
        // The plain backing stops short of the inner edge, so that only clouds form the outline
        // there.
        canvas.Round(
            -200, -200, size.X - Bank, size.Y + 200, 0,
            Paints.Down(0, size.Y, Color.Hex("BFE0FF"), Color.Hex("E4F4FF"), Color.Hex("CFEAFF")));
        for (var y = -40f; y < size.Y + 2 * rowHeight; y += rowHeight)
        {
            // Drawn from the window's edge to the middle, so that the last cloud of a row has its whole outline.
            for (var x = size.X % cloudWidth - 2 * cloudWidth; x < size.X - cloudWidth * 0.4f; x += cloudWidth * 0.62f)
            {
                var width = cloudWidth * (0.85f + random.NextSingle() * 0.4f);
                // Keeps the cloud's outline inside the painting: its circles reach 0.44 + 0.14 =
                // 0.58 of the width to the right, and 0.62 are kept free.
                Cloud(canvas, MathF.Min(x + random.NextSingle() * 120, size.X - width * 0.62f), y + random.NextSingle() * 60, width);
            }
        }
    }

    private static void Cloud(SKCanvas canvas, float x, float y, float width)
    {
        using var cloud = new SKPathBuilder();
        // Centres and radii are fractions of the width, measured from x and y, with down growing
        // downwards. At a width of 500 the third circle lies 130 to the right and 35 down, with a
        // radius of 105.
        foreach (var (across, down, radius) in ((float, float, float)[])[(0, 0, 0.27f), (-0.26f, 0.09f, 0.2f), (0.26f, 0.07f, 0.21f),
            (0.1f, -0.14f, 0.19f), (-0.43f, 0.18f, 0.13f), (0.44f, 0.17f, 0.14f), (0, 0.2f, 0.3f), (-0.25f, 0.28f, 0.22f), (0.25f, 0.28f, 0.22f)])
            cloud.AddOval(
                new SKRect(x + (across - radius) * width, y + (down - radius) * width, x + (across + radius) * width, y + (down + radius) * width));
        // One path for all circles, so shadow and gradient follow the common outline and not each
        // circle.
        using var shape = cloud.Detach();
        canvas.Save();
        // Lifts the shadow alone, onto the row behind; Restore keeps the shift off the cloud
        // itself.
        canvas.Translate(0, -10);
        canvas.Shape(shape, Paints.Blur(Color.Hex("5C9BE0").Fade(0.3f), 18));
        canvas.Restore();
        canvas.Shape(shape, Paints.Down(y - width * 0.3f, y + width * 0.42f, Color.White, Color.Hex("F4FBFF"), Color.Hex("C4E3FC")));
    }
}
