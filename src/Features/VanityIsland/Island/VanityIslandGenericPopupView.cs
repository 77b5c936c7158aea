using System.Numerics;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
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

/// <summary>Those popups of an island that only tell something.</summary>
public sealed class VanityIslandGenericPopupView : PopupViewBase, IPopupDataInitializable<VanityIslandViewData>
{
    private const float CloudsWidth = 900, CloudsHeight = 2600;
    private const int AboveEverything = 9000;

    private readonly TimerView? _timerView;
    private int? _overrideSortingOrder;

    private VanityIslandGenericPopupView(TimerView? timerView = null) => _timerView = timerView;

    /// <summary>Clouds that close in front of the lobby, and part before the island.</summary>
    [Template("VanityIslandTransition")]
    public static VanityIslandGenericPopupView Transition()
    {
        var (left, right) = (Clouds(), Clouds());
        right.Transform.LocalScale = new Vector3(-1, 1, 1);
        var popup = new VanityIslandGenericPopupView { _overrideSortingOrder = AboveEverything };
        Screen(Glass(), left.At(-430, 0), right.At(430, 0)).With(popup);
        popup._showScenario = [Sound(SoundFxType.CurtainClosing), Meanwhile(ComeFrom(left, x: -1000, seconds: 0.55f)), ComeFrom(right, x: 1000, seconds: 0.55f), Wait(0.1f)];
        popup._hideScenario = [Wait(0.25f), Sound(SoundFxType.CurtainOpening), Meanwhile(Move(left, x: -1100, seconds: 0.6f)), Move(right, x: 1100, seconds: 0.6f)];
        return popup;
    }

    /// <summary>Lies over the lit island and hides none of it.</summary>
    [Template("VanityIslandWin")]
    public static VanityIslandGenericPopupView Win()
    {
        var popup = new VanityIslandGenericPopupView();
        SceneObject ribbon = Ribbon("Your island is complete!", 1040, height: 170).Whole, hint = Label("Tap to go on", Words, 600).Whole;
        Pressable(Screen(Confetti(), ribbon.Top(210), hint.Bottom(110)), "go on", popup.Close).SceneObject.With(popup);
        popup._showScenario = [Hide(hint), Sound(SoundFxType.Win), ComeFrom(ribbon, y: 500, seconds: 0.5f), Wait(1), Fade(hint, 1)];
        popup._hideScenario = [Fade(ribbon, 0, 0.2f)];
        return popup;
    }

    [Template("VanityIslandEnded")]
    public static VanityIslandGenericPopupView Ended()
    {
        var popup = new VanityIslandGenericPopupView();
        SceneObject shade, panel, picture = Group(450, 450, IslandArt.Thumbnail("island", 450).At(0, 0));
        picture.Add(new Mask { Radius = 20 });
        Screen(
            shade = Shade(),
            panel = Popup("Sunny Island", height: 1180, popup.Close,
                Header(Sky, 600, Twinkles(760, 420), Card(Cream, 500, 500, picture.At(0, 4)).At(0, -36).Turn(-4)),
                Label("You have built it all! Look at it as often as you like until it floats on.", LargeInk, 840, lines: 3).Top(650),
                Button("OK", popup.Close, Green, 480, 170).Bottom(64)))
            .With(popup);
        popup._showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        popup._hideScenario = [Fade(popup.SceneObject, 0)];
        return popup;
    }

    public void Initialize(VanityIslandViewData data) => _timerView?.BindTimer(data.TimeLeft);

    public override Task ShowAsync()
    {
        if (_overrideSortingOrder is { } order)
            SetCanvasOrder(order);
        return base.ShowAsync();
    }

    private static SceneObject Clouds()
    {
        var clouds = Group(CloudsWidth, CloudsHeight);
        clouds.Add(new Image { Sprite = GameHost.Current.Part<SpriteAtlas>().Bake("island/curtain", new Vector2(CloudsWidth, CloudsHeight), 0, default, DrawClouds) });
        return clouds;
    }

    private static void DrawClouds(SKCanvas canvas)
    {
        canvas.Round(0, 0, CloudsWidth - 190, CloudsHeight, 0, Paints.Down(0, CloudsHeight, Color.Hex("CBEBFF"), Color.White, Color.Hex("DDF4FF")));
        for (var i = 0; i < 21; i++)
        {
            // Far ones first, and no two alike.
            var (x, y, side) = (CloudsWidth - 235 - i * 67 % 120, 20 + i * 11 % 21 * 128f, 200 + i * 83 % 170);
            canvas.Oval(x, y + 12, side, side, Paints.Blur(Color.Hex("7FB4E8").Fade(0.3f), 14));
            canvas.Oval(x, y, side, side, Paints.Down(y - side / 2, y + side / 2, Color.White, Color.Hex("E3F5FF")));
        }
    }
}
