/*
 * Shows timers, progress bars, curved text, a tooltip and flying coins on one page. The
 * constructor prepares the services, OnWake builds the widgets and starts a first run of the
 * animations, and the keys at the bottom repeat them one by one. EachFrame drives the tooltips and
 * the countdown that the timers share. The page is also the container in which its tooltips
 * appear.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using UI;

using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Timers, bars, tooltips and a flight of coins, all moving.</summary>
internal sealed class WidgetsPage : Component, IEachFrame, IPopupsContainer
{
    /// <summary>
    /// 3725 seconds are 1 hour, 2 minutes and 5 seconds, so the formats have a value other than
    /// zero in each of these units.
    /// </summary>
    private readonly BindableProperty<TimeSpan> _left = new() { Value = TimeSpan.FromSeconds(3725) };
    private readonly TooltipService _tooltips;
    /// <summary>
    /// Both the target of the coins and the place to which the tooltip points.
    /// </summary>
    private readonly LocalizedText _pouch = Counter("coin", "0", 300);
    /// <summary>
    /// Set by Bars during OnWake; MoveBar must not run earlier.
    /// </summary>
    private CommonProgressBar _bar = null!;
    /// <summary>
    /// Counts on over several throws: after two complete ones the pouch shows 24.
    /// </summary>
    private int _coins;

    private WidgetsPage()
    {
        var logger = new EditorLogger();
        var popups = new PopupService(AssetManager.OfShippedContent(logger), new MetricsReporterSubstitute(), logger);
        // Has to be set before the first tooltip, which the service shows through these popups.
        popups.AssignPopupsContainer(this);
        _tooltips = new TooltipService(popups, logger);
        ServiceLocator.Add<ILocalizationService>(new LocalizationService());
    }

    public SceneObject Anchor => SceneObject;

    [Sample("widgets")]
    public static SceneObject Create()
    {
        return Screen(NightSky()).With(new WidgetsPage());
    }

    /// <summary>
    /// One subtraction per frame serves all timers, because they are bound to the same property.
    /// The tooltip service has no clock of its own here and relies on this Tick.
    /// </summary>
    public void EachFrame()
    {
        _tooltips.Tick();
        _left.Value -= TimeSpan.FromSeconds(GameHost.Current.Clock.Delta);
    }

    protected override void OnWake()
    {
        SceneObject.Add(Timers().Top(60)).Add(Bars().Top(330)).Add(Curved().Top(700));
        SceneObject.Add(_pouch.Corner(Vector2.One, 60, 1750));
        SceneObject.Add(SamplePieces.Keys(("Tooltip", ShowTooltip), ("Bar", MoveBar), ("Coins", () => ThrowCoins().Forget())));
        // Comes last, since the animations use the bar and the pouch that the lines above create
        // and place.
        ShowAll().Forget();
    }

    /// <summary>
    /// The bar and the tooltip are started without waiting for them, so they move while the coins
    /// fly.
    /// </summary>
    private async Task ShowAll()
    {
        await Wait.Seconds(0.3f, Token);
        MoveBar();
        ShowTooltip();
        await ThrowCoins();
    }

    /// <summary>
    /// Goes through the enum's values, so a new TimeFormatterKind gets its timer without a change
    /// here.
    /// </summary>
    private SceneObject Timers() =>
        SamplePieces.Wrapping(16, [.. Enum.GetValues<TimeFormatterKind>().Select(kind => Bound(Timer(320, kind)))]);

    private SceneObject Bound(TimerView timer)
    {
        timer.BindTimer(_left);
        return timer;
    }

    /// <summary>
    /// The first bar is kept for MoveBar. The others stand still at 0.4 to compare fill directions,
    /// and of those just the one filling to the left has a round end.
    /// </summary>
    private SceneObject Bars()
    {
        _bar = ProgressBar(500, 90);
        var upright = new[] { FillDirection.Left, FillDirection.Up, FillDirection.Down }.Select(direction =>
        {
            var bar = ProgressBar(500, 90, Green);
            bar.stepProgressImage!.fillDirection = direction;
            bar.stepProgressImage.HasRoundEnd = direction == FillDirection.Left;
            bar.SetRatio(0.4f);
            return bar.Whole;
        });
        return SamplePieces.Wrapping(16, [_bar, .. upright]);
    }

    private static SceneObject Curved()
    {
        var curved = Label("Along a curve", RibbonWords, 500).SceneObject;
        curved.Add(new Framework.Core.View.Tools.BetterCurveText(curved.Get<Text>()!) { _vertexCurve = Hill(), _curveScale = 40 });
        return curved;
    }

    /// <summary>
    /// Rises from 0 to 1 at the middle and falls back to 0, with slopes of 3 and -3 at the ends, so
    /// the words form an arch.
    /// </summary>
    private static Engine.Motion.AnimationCurve Hill() => new(new(0, 0, 3, 3), new(0.5f, 1), new(1, 0, -3, -3));

    private void MoveBar() => _bar.PlayAnimation(2, 9, 10, 1.2f).Forget();

    private void ShowTooltip() => _tooltips.ShowTooltip(new ShowTooltipSignalPayload(
        new ResourceAsset(GenericTextTooltip.Address), new GenericTextTooltipData((RectTransform)_pouch.Whole.Transform, "", "Coins arrive here")));

    /// <summary>
    /// Twelve coins start 0.07 seconds apart, the last one 0.77 seconds after the first. That is
    /// less than the move duration of 0.9, so many are in the air together. The method doesn't wait
    /// for arrivals and ends while coins still fly.
    /// </summary>
    private async Task ThrowCoins()
    {
        for (var i = 0; i < 12; i++)
        {
            SceneObject coin = Icon("coin", 80);
            SceneObject.Add(coin);
            coin.Add(new AnimatingToTargetItemView { _moveDuration = 0.9f, _curveXPosition = -0.6f, _curveYPosition = 1 }).AnimateItemToTarget(
                new Vector3(-1.5f, -3, 0), _pouch.Whole.Transform.Position, withScaleUpAndDown: true, Arrive, new Vector3(0.7f));
            await Wait.Seconds(0.07, Token);
        }
    }

    /// <summary>
    /// Passed to the animation as its callback. It removes the coin and counts before writing, so
    /// the first arrival shows 1.
    /// </summary>
    private void Arrive(SceneObject coin)
    {
        coin.Destroy();
        _pouch.SetNonLocalizedText($"{++_coins}");
    }
}
