/*
 * Shows the track's progress on its lobby icon, with the duck and its balloons, a bar, the points
 * gained and a mark for rewards. The constructor builds these pieces and hands them to one view
 * controller, which Initialize sets up before the base class gets the icon's data. ShowProgress
 * then lets that controller play the steps of a change, and OnEnable announces the icon by its id.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.GenericProgress.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The way to the track. Each news of the present mission is seen there once.</summary>
public sealed class GenericProgressIconView : LobbyIcon
{
    public const string Address = "BalloonTripIcon";

    private readonly GenericProgressViewController viewController;
    private ILogger _logger = null!;

    [Template(Address)]
    public GenericProgressIconView() : this(new BalloonDuck(78, isSmall: true)) { }

    /// <summary>
    /// The duck comes in as a parameter because the same one is needed twice: its scene object by
    /// the base constructor, and its Lives by the view controller below.
    /// </summary>
    private GenericProgressIconView(BalloonDuck duck) : base(duck.SceneObject, "Balloon Trip")
    {
        var (gain, rewards) = (AddGain("balloonTrip"), AddMark());
        SceneObject.Name = Address;
        Tile.Add(TileBar(out var progress));
        // The life component is the duck's own, so the controller moves the very balloons that the
        // icon shows. A gain of 5 is written as "+5".
        viewController = new GenericProgressViewController
        {
            barComponent = SceneObject.Add(new GenericProgressBarSliderComponent(progress)),
            lifeComponent = duck.Lives,
            accumulationComponent = SceneObject.Add(new GenericProgressAccumulationComponent(gain.Amount)
            {
                format = "+{0}",
                accumulationScenarios = [[Sound(SoundFxType.LotusArrived), Call(gain.Show)]],
            }),
            rewardIndicationComponent = SceneObject.Add(new GenericProgressRewardIndicationComponent(rewards)
            {
                idleIndication = [Steps.Show(rewards.Whole)],
                inIndicationScenarios = [[Pop(rewards.Whole)]],
                outIndication = [Steps.Hide(rewards.Whole)],
            }),
        };
    }

    [Inject]
    public void Construct(ILogger logger) => _logger = logger;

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
            // Null data ends here too, since CanShowProgress is false for it; the use of viewData
            // without a check below relies on that.
            if (!CanShowProgress(viewData))
                return;
            await viewController.ShowProgress(viewData!.ProgressSteps, Token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The error is logged and goes no further, so whoever awaits ShowProgress carries on
            // as if the steps had been played.
            _logger.Error($"Failed to ShowProgress in icon, ID : {IconData?.Id}, Error : {error}", GenericProgressConst.GPE);
        }
        catch (OperationCanceledException)
        {
            // The lobby has gone.
        }
    }

    protected override void OnEnable()
    {
        // Without data there is no id to announce, so no signal is sent.
        if (IconData is { } data)
            SignalBus.Get<GenericProgressIconViewEnableSignal>().Invoke(data.Id);
    }
}
