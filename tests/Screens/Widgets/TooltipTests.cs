/*
 * Drives the tooltip service through its whole path: a request names a template, the popup service
 * places the view on the canvas, and the service closes it after a time, a touch or another
 * request. The test class is itself the container that the popups are placed in, and Shown counts
 * the views below it. Show asks and lets 0.1 seconds pass, while Ask only asks, for requests that
 * have to meet in one frame. Other tests check the placement alone, by calling TooltipPlace and
 * the parts directly.
 */
using System.Numerics;
using Core.Signal;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.Nelvora.Tooltip.Runtime.View;

namespace Nelvora.Game.Tests.Widgets;

public sealed class TooltipTests : WidgetsFixture, IPopupsContainer
{
    private readonly TooltipService _service;
    private readonly FakeLogger _logger = new();
    private readonly FakeAssets _assets = new();
    private readonly RectTransform _target;

    /// <summary>
    /// The container is assigned before the service can ask for a popup. The service gets its time
    /// only from the Tick that is hooked into the host's frames, so Host.Run is what makes tooltips
    /// expire.
    /// </summary>
    public TooltipTests()
    {
        Templates.Scan(typeof(TooltipTests).Assembly);
        var popups = new PopupService(_assets, new FakeMetrics(), _logger);
        popups.AssignPopupsContainer(this);
        _service = new TooltipService(popups, _logger);
        _service.InitializeAsync();
        Host.On(Engine.Hosting.FramePhase.Tick, _service.Tick);
        _target = (RectTransform)Box().Transform;
        Root.Add(_target.SceneObject);
    }

    /// <summary>
    /// The service is shut down first, while the host and the service locator that the base class
    /// takes down still exist.
    /// </summary>
    public override void Dispose()
    {
        _service.DeinitializeAsync();
        base.Dispose();
    }

    /// <summary>
    /// Popups are anchored at the canvas, the same object below which Shown looks for them.
    /// </summary>
    public SceneObject Anchor => Root;

    private int Shown => Root.GetAllInChildren<TestTooltip>().Count;

    [Fact]
    public void OneMainTooltipAndOneChildAreOpenAtMost()
    {
        Show(closesOthers: false);
        Show(closesOthers: false);
        // The first is the main tooltip and the second its child. The third takes the child's
        // place, so the number stays at 2.
        Show(closesOthers: false);
        Assert.Equal(2, Shown);
        Show(closesOthers: true);
        Assert.Equal(1, Shown);
    }

    [Fact]
    public void TwoChildrenAskedForAtOnceLeaveNoneBehind()
    {
        Show(closesOthers: false);
        Show(closesOthers: false);
        // No frame passes after this request, so the next one arrives while it is still being
        // handled. A view that got lost between them would show up as a third one, or would still
        // be there after 5.5 seconds.
        Ask(closesOthers: false);
        Show(closesOthers: false);
        Assert.Equal(2, Shown);
        Host.Run(5.5f);
        Assert.Equal(0, Shown);
    }

    [Fact]
    public void ATouchBesideTheBodyClosesItAndOneOnTheBodyDoesNothing()
    {
        var touched = 0;
        _ = Host.Part<Pointer>();
        // This covers the area behind the tooltip and counts the touches that get through to it.
        Root.Add(Pieces.Pressable(Box(1080, 2340), "behind", () => touched++));
        Show();
        var body = Root.GetAllInChildren<TestTooltip>()[0].Body;
        Touch(body.Position + new Vector3(0, 0.1f, 0));
        Assert.Equal((1, 0), (Shown, touched));
        Touch(new Vector3(2, -4, 0));
        // The touch that closes the tooltip isn't swallowed: what lies behind gets it as well.
        Assert.Equal((0, 1), (Shown, touched));
    }

    /// <summary>A tutorial's bubble follows its target in every frame.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OneThatIsPlacedAgainAndAgainStaysWithinTheScreen(bool readsFromRight)
    {
        Host.Part<CanvasRenderer>().ReadsFromRight = readsFromRight;
        Host.Run(0.1f);
        var parts = TooltipArt.Parts(760);
        Root.Add(TooltipArt.Whole(parts));
        // Reading turns the sign along with the reading direction. The target is on the right in
        // both cases, and the same range holds for both.
        _target.AnchoredPosition = new Vector2(400 * _target.Reading, 0);
        Span<Vector3> corners = stackalloc Vector3[4];
        // Each round starts from the place that the last one left behind, so a shift that adds up
        // would push the corner out of the range.
        for (var frame = 0; frame < 3; frame++)
        {
            parts.PointAt((RectTransform)parts.Body.Parent!, _target, margin: 0.05f);
            parts.Body.GetWorldCorners(corners);
            Assert.InRange(corners[3].X, 2.1f, 2.3f);
        }
    }

    [Fact]
    public void ATooltipClosesByItselfAfterFiveSeconds()
    {
        Show();
        // Show has already used 0.1 seconds, so this check comes at 4.9 and the next one at 5.2,
        // which leaves room for the 0.05 seconds of hiding.
        Host.Run(4.8f);
        Assert.Equal(1, Shown);
        Host.Run(0.3f);
        Assert.Equal(0, Shown);
    }

    /// <summary>
    /// The bubble goes to the side opposite to the target's offset: a target at the lower left gets
    /// 1 and 1, to the upper right. In the middle, neither side is preferred.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(-2.5f, -4, 1, 1)]
    [InlineData(2.5f, 4, -1, -1)]
    public void ATextBubbleTurnsToWhereThereIsRoom(float x, float y, int sideX, int sideY)
    {
        var asked = default(BubbleDisplayerInfo);
        void Keep(BubbleDisplayerInfo bubble) => asked = bubble;
        SignalBus.Get<DisplayDynamicX2BubbleMessageSignal>().Subscribe(Keep);
        _target.Position = new Vector3(x, y, 0);
        CreateTextDynamicBubbleDisplayerWithLocalizedTextCommand.CreateDynamicBubbleDisplayer("Twice", _target.SceneObject, 3, 3).Execute();
        // The signal bus outlives the test, so the handler is removed, and before the assertion,
        // which may throw.
        SignalBus.Get<DisplayDynamicX2BubbleMessageSignal>().Unsubscribe(Keep);
        Assert.Equal(("Twice", (sideX, sideY)), (asked?.text, asked?.bubbleAnchor));
    }

    [Fact]
    public void AFailedTooltipIsLoggedAndTheNextOneIsShown()
    {
        // A failed load must neither throw nor leave the service busy, or the second request would
        // show nothing.
        _assets.Fails = true;
        Show();
        Assert.StartsWith("Tooltip can't be loaded TestTooltip.", _logger.Errors[^1]);
        _assets.Fails = false;
        Show();
        Assert.Equal(1, Shown);
    }

    /// <summary>
    /// With the target at y = 4, its top is at 4.2. A body of height 1 would reach 5.2, past 5 *
    /// 0.95 = 4.75, so it goes below.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false, 0, 0)]
    [InlineData(0, 4, true, 0, 0)]               // no room above
    [InlineData(-2, 0, false, -0.2f, 0.2f)]      // the body moves in, the arrow less
    public void ATooltipStaysOnTheScreen(float x, float y, bool isBelow, float arrowMoves, float tolerance)
    {
        var (target, own) = (new Rect(x - 0.2f, y - 0.2f, 0.4f, 0.4f), new Rect(-1, 0, 2, 0.01f));
        var place = TooltipPlace.Find(target, new Rect(-1, 0, 2, 1), new Rect(-0.1f, 0, 0.2f, 0.2f), own, 0, new Vector2(2.3f, 5), 0.95f,
            new TooltipParts((RectTransform)Box().Transform, new Image(), null!, null!));
        Assert.Equal(isBelow, place.IsBelow);
        Assert.Equal(isBelow ? target.Y : target.Max.Y, place.Anchor.Y);
        Assert.InRange(place.ArrowX - x, MathF.Min(arrowMoves, 0) - tolerance, tolerance);
        // The pivot tells which part of the width lies left of the target. At x = -2, a centred
        // body would start at -3, but the limit is -2.3 * 0.95 = -2.185, which a pivot of 0.0925
        // just meets: -2 - 0.0925 * 2.
        var left = x - place.Pivot.X * own.Width;
        Assert.InRange(left, -2.3f * 0.95f - 0.001f, 2.3f * 0.95f - 2);
    }

    /// <summary>
    /// 0.1 seconds are enough for a replaced tooltip to finish its hiding pause of 0.05 and be gone
    /// before the test counts.
    /// </summary>
    private void Show(bool closesOthers = true)
    {
        Ask(closesOthers);
        Host.Run(0.1f);
    }

    private void Ask(bool closesOthers) => _service.ShowTooltip(new ShowTooltipSignalPayload(
        new AddressableAsset("TestTooltip"), new GenericTextTooltipData(_target, "", "Hello"), ShouldCloseOthers: closesOthers));

    private void Touch(Vector3 world)
    {
        var point = Host.Part<CanvasRenderer>().ScreenCamera.ToScreen(world);
        Host.Part<TouchInput>().Press(point);
        Host.Part<TouchInput>().Release(point);
        Host.Run(0.1f);
    }

    /// <summary>
    /// Found by the scan in the constructor. The name has to match the asset that Ask requests.
    /// </summary>
    [Template("TestTooltip")] public static SceneObject Create() => new TestTooltip().SceneObject;
}

public sealed class TestTooltip : TooltipView<GenericTextTooltipData>
{
    public TestTooltip() : base(Bubble())
    {
        // The arrow's image needs a scene object of its own first, because the line after next
        // reads it to hang the arrow into the tooltip.
        new SceneObject("arrow", new RectTransform { SizeDelta = new(40) }).Add(Parts.ArrowImage);
        var root = new SceneObject("tooltip", new RectTransform { SizeDelta = new(300, 1) });
        root.Add(new SceneObject("body", Parts.Body)).Add(Parts.ArrowImage.SceneObject).With(this);
        _hideScenario = [Steps.Pause(0.05f)];
    }

    public RectTransform Body => Parts.Body;

    /// <summary>
    /// Static, since it supplies the base constructor's argument, before the instance can be used.
    /// </summary>
    private static TooltipParts Bubble()
    {
        var arrow = new Sprite("arrow", Vector2.One, default);
        return new TooltipParts(new RectTransform { SizeDelta = new(300, 200) }, new Image(), arrow, arrow) { ArrowUpperHeightOffset = 0.01f };
    }
}
