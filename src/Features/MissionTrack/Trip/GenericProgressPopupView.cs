using System.Numerics;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The whole way up: a duck flies from cloud to cloud, and on each something waits.</summary>
public sealed class GenericProgressPopupView : PopupViewBase, IPopupDataInitializable<GenericProgressLiveOpViewData>
{
    private const float PanelHeight = 1830, Width = 950, Height = 1380, SkyHeight = 2500, JumpSeconds = 1.1f;

    /// <summary>Until a prize that was taken has risen and gone.</summary>
    private const float CollectSeconds = 1.5f;

    private readonly GenericProgressViewController viewController;
    private readonly TimerView timer = Timer(300, TimeFormatterKind.LegacyDurationFormatter);
    private readonly MissionList clouds;
    private GenericProgressLiveOpViewData _data = new("", 0);
    private ILogger? _logger;
    private IGenericProgressRewardsService? _prizes;
    private IGenericProgressService? _progress;
    private int _taken;
    private bool _popupClosed;

    [Template("BalloonTrip")]
    public GenericProgressPopupView()
    {
        var duck = new BalloonDuck(130);
        var way = Way(duck, out var bar, out clouds);
        var info = new GenericProgressInfoComponent();
        SceneObject shade, panel, hand, goOn, collect, timeUp, arrived;
        panel = Popup("Balloon Trip", PanelHeight, OnClickXButton,
            IconButton("info", info.OnInfoButtonClick, Blue, 104).SceneObject.Corner(new Vector2(0, 1), 56, 76), timer.Top(96),
            way.Top(196), Tag("Each win takes you higher!", 720, Violet, 84).Whole.Top(222),
            timeUp = Ribbon("Time is up!", 760).Whole.Top(230).Off(), arrived = Ribbon("You have made it to the stars!", 900).Whole.Top(230).Off(),
            goOn = Button("Continue", OnClickContinueButton, Green, 570, 170).SceneObject.Bottom(40),
            collect = Button("Collect all", OnClickOnClaimAllButton, Orange, 570, 170).SceneObject.Bottom(40).Off(),
            hand = Icon("hand", 150).SceneObject.Corner(new Vector2(0, 1), 170, 62).Turn(75).Off());
        hand.Add(new Floating(14, 0.9f));
        Screen(shade = Shade(), panel).With(this);
        (_showScenario, _hideScenario) = ([Meanwhile(Fade(shade, 0.72f)), Pop(panel)], [Fade(SceneObject, 0)]);
        (info.showFtueScenario, info.stopFtueScenario) = ([Pop(hand)], [Steps.Hide(hand)]);
        viewController = new GenericProgressViewController
        {
            barComponent = bar,
            lifeComponent = duck.Lives,
            infoComponent = SceneObject.Add(info),
            endComponent = SceneObject.Add(new GenericProgressEndComponent
            {
                timeUpScenario = [Pop(timeUp)],
                finishAllMissionsScenario = [Sound(SoundFxType.Win), Pop(arrived)],
                showCollectAllScenario = [Steps.Hide(goOn), Pop(collect)],
                showContinueScenario = [Pulse(goOn, 1.1f)],
            }),
        };
    }

    [Inject]
    public void Construct(ILogger? logger = null, IGenericProgressRewardsService? prizes = null, IGenericProgressService? progress = null) =>
        (_logger, _prizes, _progress) = (logger, prizes, progress);

    public void Initialize(GenericProgressLiveOpViewData data)
    {
        _data = data;
        viewController.Init();
        Listen<GenericProgressMissionClaimClickedSignal>((string _, int _) => GoOnToNextPrize().Forget());
        Listen<LiveOpAbortSignal>(Close, data.Id);
        SignalBus.Get<GenericProgressPopupShownSignal>().Invoke(new(data.Id, data.ImpressionSource, SceneObject.Name));
        timer.BindTimer(data.TimeLeft);
    }

    public async Task ShowProgress(GenericProgressViewData? viewData)
    {
        try
        {
            if (viewData != null)
            {
                await viewController.ShowProgress(viewData.ProgressSteps, Token);
                await ShowFirstPrize();
                return;
            }
            _logger?.Error($"Failed to show progress in popup, ID : {_data.Id}: there is nothing to show", GenericProgressConst.GPE);
            Close();
        }
        catch (OperationCanceledException)
        {
            // The player has closed it.
        }
        catch (Exception error)
        {
            _logger?.Error($"Failed to ShowProgress in popup, ID : {_data.Id}, Error : {error}", GenericProgressConst.GPE);
            Close();
        }
    }

    public override void Close()
    {
        if (!_popupClosed)
            base.Close();
        _popupClosed = true;
        SignalBus.Get<GenericProgressPopupCloseSignal>().Invoke(new(_data.Id, _data.ImpressionSource, SceneObject.Name));
        SignalBus.Get<CloseTooltipSignal>().Invoke();
    }

    protected override void OnDestroy() => timer.UnBindTimer();

    /// <summary>At the duck, or as far below it as the first of the prizes that the player has left behind.</summary>
    private Task ShowFirstPrize() => _progress?.GetData(_data.Id)?.State is { MissionIndex: var duck }
        ? clouds.JumpTo(duck, (_prizes?.GetUnclaimedMissions(_data.Id) ?? []).Append(duck).Min(), CloudPlace.PrizeDepth, JumpSeconds, Ease.InOutCubic)
        : Task.CompletedTask;

    /// <summary>Nothing moves while the player takes one after the other.</summary>
    private async Task GoOnToNextPrize()
    {
        var taken = ++_taken;
        await Wait.Seconds(CollectSeconds, Token);
        if (taken == _taken)
            await ShowFirstPrize();
    }

    /// <summary>The clouds scroll, and the sky behind them a little slower.</summary>
    private static SceneObject Way(BalloonDuck duck, out GenericProgressScrollBarComponent bar, out MissionList list)
    {
        SceneObject sky = TripArt.Sky(Width, SkyHeight).Bottom(0), content = Group(Width, 0, duck.SceneObject), way = Group(Width, Height, sky, content);
        way.Add(new Mask { Radius = 44 });
        way.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        var scroll = way.Add(new ScrollView { Content = Placing.RectOf(content) });
        way.Add(new GenericProgressScrollParallax(Moving(sky, new(0, 0, 0), new(0, Height - SkyHeight, 0)), scroll));
        list = way.Add(new MissionList(scroll, new GenericProgressScrollItems(CloudPlace.First, endItem: null, CloudPlace.ToTheLeft, CloudPlace.ToTheRight)) { Padding = new Margins(0, 420, 0, 0) });

        var place = Placing.RectOf(duck);
        place.SetAnchor(Vector2.Zero);
        place.Hold = new Vector2(0.5f, 0);
        var flight = Moving(duck.SceneObject, default, default);
        flight.OverrideDuration(3.2f, 1.6f);
        duck.SceneObject.Add(new Floating(6, 2.6f, swing: 2.5f));
        var missions = way.Add(new GenericProgressScrollComponent(list));
        var flyer = way.Add(new GenericProgressScrollCharacterComponent(list, (TransformPositionAccessor)flight.progressTweener._genericFloatAccessor!) { progressBarComponent = flight });
        bar = way.Add(new GenericProgressScrollBarComponent(way.Add(new GenericProgressScrollComponents(missions, flyer)))
        {
            graphicRaycaster = way.Add(new CanvasGroup()),
            parameters = new GenericProgressScrollParameters
            {
                FtueJumpTime = 2.2f,
                JumpTime = JumpSeconds,
                DelayTooltipOpen = 0.7f,
                DelayTooltipClose = 0.5f,
                FtueTweenType = Ease.InOutCubic,
                UpTweenType = Ease.InOutCubic,
                DownTweenType = Ease.InOutCubic,
            },
        });
        return way;
    }

    private static GenericFloatProgressBar Moving(SceneObject part, Vector3 from, Vector3 to)
    {
        var bar = part.Add(new GenericFloatProgressBar());
        bar.progressTweener._genericFloatAccessor = part.Add(new TransformPositionAccessor { transformPosition = Placing.RectOf(part), startPosition = from, endPosition = to });
        return bar;
    }

    private void OnClickOnClaimAllButton() => Click("ClaimAllButton");
    private void OnClickContinueButton() => Click("Continue");
    private void OnClickXButton() => Click("X");

    private void Click(string button)
    {
        Close();
        SignalBus.Get<GenericProgressPopupClickedSignal>().Invoke(new(_data.Id, _data.ImpressionSource, SceneObject.Name, button));
    }
}
