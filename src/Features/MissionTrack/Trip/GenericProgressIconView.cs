using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The track in small: how far the player is in the present mission, the lives, and how many rewards wait.</summary>
public sealed class GenericProgressIconView : IconView
{
    public const string Address = "BalloonTripIcon";

    private readonly GenericProgressViewController viewController;
    private ILogger? _logger;

    [Template(Address)]
    public GenericProgressIconView()
    {
        LocalizedText time = TileNote(""), won = Hugging(Label("", Number.At(64), 0), 160), waiting = Badge("");
        SceneObject timePlate = NotePlate(time), bar = CountingBar(144, 38, out var progress, Green), mark = Badge("!").Whole.Corner(Vector2.One, -16, -16);
        SceneObject gift = waiting.Whole.Corner(Vector2.One, -16, -16).Off(), arriving = Row(4, won).At(0, 20).Off();
        var duck = new BalloonDuck(58);
        var tile = Card(Sky, 160, 160, duck.SceneObject.Top(4), bar.Bottom(34), TileName("Trip"), BelowName(timePlate), mark, gift, arriving);
        Pressable(Group(160, 160, tile.Top(0)), Address, OnClick).SceneObject.With(this);
        SceneObject.Add(new IconTimerView(timePlate.Add(new TimerView(time, TimeFormatterKind.LegacyDurationFormatter)), timePlate));
        SceneObject.Add(new GenericBadgeIndicatorView(mark));
        (_showScenario, _hideScenario) = ([Pop(tile)], [Fade(tile, 0)]);
        viewController = new GenericProgressViewController
        {
            barComponent = SceneObject.Add(new GenericProgressBarSliderComponent(progress)),
            lifeComponent = duck.Lives,
            accumulationComponent = SceneObject.Add(new GenericProgressAccumulationComponent(won)
            {
                format = "+{0}",
                accumulationScenarios = [[Sound(SoundFxType.LotusArrived), Pop(arriving, 0.3f), Wait(0.4f), Fade(arriving, 0), Steps.Hide(arriving)]],
            }),
            rewardIndicationComponent = SceneObject.Add(new GenericProgressRewardIndicationComponent(waiting)
            {
                idleIndication = [Steps.Show(gift)],
                inIndicationScenarios = [[Pop(gift)]],
                outIndication = [Steps.Hide(gift)],
            }),
        };
    }

    [Inject]
    public void Construct(ILogger? logger = null) => _logger = logger;

    public override void Initialize(IIconData data)
    {
        viewController.Init();
        base.Initialize(data);
    }

    public bool CanShowProgress(GenericProgressViewData? viewData) => viewData != null && viewController.CanShowProgress(viewData.ProgressSteps);

    public async Task ShowProgress(GenericProgressViewData? viewData)
    {
        try
        {
            if (CanShowProgress(viewData))
                await viewController.ShowProgress(viewData!.ProgressSteps, Token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger?.Error($"Failed to ShowProgress in icon, ID : {IconData?.Id}, Error : {error}", GenericProgressConst.GPE);
        }
        catch (OperationCanceledException)
        {
            // The lobby has gone.
        }
    }

    protected override void OnEnable()
    {
        if (IconData is { } data)
            SignalBus.Get<GenericProgressIconViewEnableSignal>().Invoke(data.Id);
    }
}
