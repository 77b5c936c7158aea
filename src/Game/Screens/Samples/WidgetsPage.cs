/*
 * A gallery page of timers, bars, wrapped words, swiped pages, bent text, a tooltip and flying
 * coins. The constructor sets up the services. OnWake builds the parts, which also fills _bar and
 * _pages, and then starts ShowAll, which plays each effect once; the keys at the bottom repeat
 * them one by one. EachFrame drives the tooltips and counts down the time that all timers share.
 */
using System.Numerics;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Assets;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens.Moving;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using UI;
using UI.LayoutUtilities;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Timers, bars, tooltips, pages and a flight of coins, all moving.</summary>
internal sealed class WidgetsPage : Component, IEachFrame, IPopupsContainer
{
    /// <summary>
    /// One hour, two minutes and five seconds, so that hours, minutes and seconds all have
    /// something to show.
    /// </summary>
    private readonly BindableProperty<TimeSpan> _left = new() { Value = TimeSpan.FromSeconds(3725) };
    private readonly TooltipService _tooltips;
    /// <summary>
    /// The text "0" makes Box add a label, which Arrive later looks up to show the count.
    /// </summary>
    private readonly SceneObject _pouch = SamplePieces.Box(170, 110, "FF9F1C", "0");
    /// <summary>
    /// Set by Bars during OnWake, as _pages is by Pages; neither may be used before.
    /// </summary>
    private CommonProgressBar _bar = null!;
    private ScrollSnap _pages = null!;
    /// <summary>
    /// Counts coins that have arrived, not those thrown.
    /// </summary>
    private int _coins;

    private WidgetsPage()
    {
        var logger = new ConsoleLogger();
        var popups = new PopupService(new AssetManager(logger, new ContentSystem(), []), new NoMetrics(), logger);
        // The page is itself the container for popups and offers its own object as their anchor.
        popups.AssignPopupsContainer(this);
        _tooltips = new TooltipService(popups, logger);
        // Registered here, so that it is in place before OnWake creates texts with
        // TMPLocalization.
        ServiceLocator.Add<ILocalizationService>(new LocalizationService());
    }

    public SceneObject Anchor => SceneObject;

    [Sample("widgets")]
    public static SceneObject Create()
    {
        var page = SamplePieces.Layer();
        page.Add(new Canvas());
        page.Add(new Image { Tint = Color.Hex("5B3BE0"), RaycastTarget = true });
        return page.With(new WidgetsPage());
    }

    public void EachFrame()
    {
        _tooltips.Tick();
        // Assigning the value is what reaches the bound timers. The step comes from the host's
        // clock, so the countdown keeps pace with that clock.
        _left.Value -= TimeSpan.FromSeconds(GameHost.Current.Clock.Delta);
    }

    protected override void OnWake()
    {
        SceneObject.Add(Timers().Top(60)).Add(Bars().Top(330)).Add(Words().Top(640)).Add(Pages().Top(1010)).Add(Letters().Top(1400));
        SceneObject.Add(_pouch.Corner(Vector2.One, 60, 1750));
        // The action for the pages is a lambda that reads _pages at the click, while the other
        // keys call methods of this page.
        SceneObject.Add(SamplePieces.Keys(("Tooltip", ShowTooltip), ("Bar", MoveBar), ("Page", () => _pages.SnapToPage(1, SnapSource.OpeningButton)), ("Coins", () => ThrowCoins().Forget())));
        // Has to come last, because ShowAll uses the bar and the pages made above.
        ShowAll().Forget();
    }

    private async Task ShowAll()
    {
        // Leaves a moment between building the page and the first effects. The token lets the wait
        // be cancelled.
        await Wait.Seconds(0.3f, Token);
        MoveBar();
        _pages.SnapToPage(1, SnapSource.OpeningButton);
        ShowTooltip();
        await ThrowCoins();
    }

    private SceneObject Timers()
    {
        var column = SamplePieces.Row();
        foreach (var kind in Enum.GetValues<TimeFormatterKind>())
        {
            // A space and not an empty text: Box adds a label only for a text with some length,
            // and Child(0) below needs that label.
            var pill = SamplePieces.Box(320, 100, "2B2A78", " ");
            pill.Add(new TimerView(pill.Child(0).Add(new TMPLocalization()), kind)).BindTimer(_left);
            column.Add(pill);
        }
        return column;
    }

    private SceneObject Bars()
    {
        var column = SamplePieces.Row();
        foreach (var direction in Enum.GetValues<FillDirection>())
        {
            var groove = SamplePieces.Box(500, 90, "2B2A78");
            var fill = SamplePieces.Layer();
            var image = fill.Add(new CommonSlicedFilledImage { sprite = SamplePieces.Round, fillDirection = direction, fillAmount = 0.4f, Tint = Color.Hex("FFD23A") });
            var count = SamplePieces.Label("", 400, 80);
            // The number is added after the fill, so that it is drawn over it.
            groove.Add(fill).Add(count);
            var bar = groove.Add(new CommonProgressBar { stepProgressImage = image, progressCountText = count.Get<Text>() });
            // There is one bar for each direction, but only the one that fills to the right is
            // kept for MoveBar. The others stay at 0.4.
            _bar = direction == FillDirection.Right ? bar : _bar;
            column.Add(groove);
        }
        return column;
    }

    private static SceneObject Words()
    {
        var flow = new SceneObject("Flow", new RectTransform { SizeDelta = new(1000, 0) });
        flow.Add(new DynamicFlowLayoutGroup { Spacing = 16, childAlignment = ChildAlignment.LowerCenter });
        // A box gets 60 plus 24 for each letter, so "children" is 252 wide and "is" 108. The
        // differing widths make the breaks between rows visible.
        foreach (var word in "children flow into rows like words and the last row is full".Split(' '))
            flow.Add(SamplePieces.Box(60 + word.Length * 24, 80, "43BE2D", word));
        return flow;
    }

    private SceneObject Pages()
    {
        // The width is three pages of 900. It has to match the number of boxes below and the page
        // width given to ScrollSnap.
        var content = new SceneObject("Content", new RectTransform { SizeDelta = new(2700, 320) });
        content.Add(new LayoutGroup { Flow = Flow.Row });
        foreach (var (text, color) in ((string, string)[])[("Swipe me", "2B95F3"), ("One page", "EC3B3B"), ("at a time", "43BE2D")])
            content.Add(SamplePieces.Box(900, 320, color, text));
        var view = SamplePieces.Box(900, 320, "2B2A78");
        // Lets the view itself receive the swipes.
        view.Get<Image>()!.RaycastTarget = true;
        view.Add(new Mask { Radius = 40 });
        view.Add(content);
        // The scroll view and the snapping sit on the same object. The snapping is given the
        // scroll view to steer and the width of one page.
        _pages = view.Add(new ScrollSnap(view.Add(new ScrollView { Content = (RectTransform)content.Transform, IsHorizontal = true }), 900));
        return view;
    }

    private static SceneObject Letters()
    {
        var (curved, flat) = (SamplePieces.Label("Along a curve", 500, 160), SamplePieces.Label("On the ground", 500, 160));
        curved.Add(new Framework.Core.View.Tools.BetterCurveText(curved.Get<Text>()!) { _vertexCurve = Hill(), _curveScale = 40 });
        // Two effects on the same label: one slants the text, the other shakes the object.
        flat.Add(new TextPerspectiveEffect());
        flat.Add(new NoiseTransform { _frequency = 20, _amplitude = 6 });
        return SamplePieces.Row().Add(curved).Add(flat);
    }

    /// <summary>
    /// Climbs from 0 to 1 at the middle and falls back to 0, so the letters in the middle are moved
    /// furthest along the curve.
    /// </summary>
    private static Engine.Motion.AnimationCurve Hill() => new(new(0, 0, 3, 3), new(0.5f, 1), new(1, 0, -3, -3));

    private void MoveBar() => _bar.PlayAnimation(2, 9, 10, 1.2f).Forget();

    private void ShowTooltip() => _tooltips.ShowTooltip(new ShowTooltipSignalPayload(
        new ResourceAsset(GenericTextTooltip.Address), new GenericTextTooltipData((RectTransform)_pouch.Transform, "", "Coins arrive here")));

    /// <summary>
    /// Starts a coin every 0.07 seconds, so the twelfth leaves after about 0.77. A flight lasts
    /// 0.9, so many coins are in the air at once, and this method ends before the last ones have
    /// landed.
    /// </summary>
    private async Task ThrowCoins()
    {
        for (var i = 0; i < 12; i++)
        {
            var coin = SamplePieces.Coin();
            SceneObject.Add(coin);
            coin.Add(new AnimatingToTargetItemView { _moveDuration = 0.9f, _curveXPosition = -0.6f, _curveYPosition = 1 }).AnimateItemToTarget(
                new Vector3(-1.5f, -3, 0), _pouch.Transform.Position, true, Arrive, new Vector3(0.7f));
            await Wait.Seconds(0.07, Token);
        }
    }

    /// <summary>
    /// Called at the end of each flight. The count goes up before it is shown, so the first coin
    /// turns "0" into "1".
    /// </summary>
    private void Arrive(SceneObject coin)
    {
        coin.Destroy();
        _pouch.GetInChildren<Text>()!.Value = $"{++_coins}";
    }
}
