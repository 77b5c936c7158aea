using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The whole way up: a duck flies from cloud to cloud, and on each something waits.</summary>
public sealed partial class GenericProgressPopupView : PopupViewBase, IPopupDataInitializable<GenericProgressLiveOpViewData>
{
    /// <summary>The time until two claimed prizes have risen and disappeared.</summary>
    private const float CollectSeconds = 2.5f;

    /// <summary>Long enough to see the duck arrive, but too short to reach for its prize: an older one is claimed first.</summary>
    private const float ArrivalSeconds = 0.5f;

    private GenericProgressLiveOpViewData _data = new("", 0);
    private ILogger _logger = null!;
    private IGenericProgressRewardsService _prizes = null!;
    private IGenericProgressService _progress = null!;
    private readonly HashSet<int> _waitingPrizes = [];
    private int _taken;
    private bool _popupClosed;

    [Inject]
    public void Construct(ILogger logger, IGenericProgressRewardsService prizes, IGenericProgressService progress) =>
        (_logger, _prizes, _progress) = (logger, prizes, progress);

    public void Initialize(GenericProgressLiveOpViewData data)
    {
        _data = data;
        viewController.Init();
        Listen<GenericProgressMissionClaimClickedSignal>(OnTaken);
        SignalBus.Get<GenericProgressPopupShownSignal>().Invoke(new(data.Id, data.ImpressionSource, SceneObject.Name));
        timer.BindTimer(data.TimeLeft);
    }

    public async Task ShowProgress(GenericProgressViewData? viewData)
    {
        try
        {
            if (viewData != null)
            {
                List<GenericProgressComponentData?> parts = [.. viewData.ProgressSteps?.SelectMany(static step => step ?? []) ?? []];
                ShowTreasure(parts);
                _waitingPrizes.UnionWith(parts.OfType<GenericProgressBarComponentData>().SelectMany(static bar => bar.UnclaimedMissions ?? []));
                _waitingPrizes.UnionWith(parts.OfType<GenericProgressIdleBarComponentData>().SelectMany(static bar => bar.UnclaimedMissions ?? []));
                // At the end, another button replaces it.
                if (!parts.Exists(static part => part is GenericProgressEndCollectAllComponentData))
                    _goOnScenario.ExecuteSafe();
                await viewController.ShowProgress(viewData.ProgressSteps, Token);
                await GoOnToNextPrize(ArrivalSeconds);
                return;
            }
            _logger.Error($"Failed to show progress in popup, ID : {_data.Id}, viewData : False,viewController True ", GenericProgressConst.GPE);
            Close();
        }
        catch (OperationCanceledException)
        {
            // The player has closed it.
        }
        catch (Exception error)
        {
            _logger.Error($"Failed to ShowProgress in popup, ID : {_data.Id}, Error : {error}", GenericProgressConst.GPE);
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

    private void ShowTreasure(List<GenericProgressComponentData?> parts)
    {
        if (parts.OfType<GenericProgressIdleBarComponentData>().FirstOrDefault()?.Config.Missions is [.., { } treasure])
            _treasure.Show(_data.Id, treasure);
    }

    private void OnTaken(string eventId, int mission)
    {
        _waitingPrizes.Remove(mission);
        GoOnToNextPrize(CollectSeconds).Forget();
    }

    /// <summary>The view doesn't move while the player looks at the duck, or claims one prize after the other.</summary>
    private async Task GoOnToNextPrize(float seconds)
    {
        var taken = ++_taken;
        await Wait.Seconds(seconds, Token);
        if (taken == _taken)
            await ShowNextPrize();
    }

    /// <summary>From the oldest prize that the player has left behind up to the duck, so that the view rises from claim to claim.</summary>
    private Task ShowNextPrize()
    {
        if (_progress.GetData(_data.Id)?.State is not { MissionIndex: var duck })
            return Task.CompletedTask;
        var oldest = (_prizes.GetUnclaimedMissions(_data.Id)).Append(duck).Min();
        return oldest < duck && IsInSight(oldest)
            ? Task.CompletedTask
            : _clouds.JumpTo(duck, oldest, TripSight.LowestPrize, JumpSeconds, Ease.InOutCubic, _camera.Highest);
    }

    private bool IsInSight(int prize) => _clouds.EndInView(prize) is var height
        && height >= TripSight.LowestPrize
        && height <= Placing.RectOf(_clouds.View).Size.Y - TripSight.HighestPrize;

    private void OnClickOnClaimAllButton() => Click("ClaimAllButton");
    private void OnClickContinueButton() => Click("Continue");
    private void OnClickXButton() => Click("X");

    private void Click(string button)
    {
        Close();
        SignalBus.Get<GenericProgressPopupClickedSignal>().Invoke(new(_data.Id, _data.ImpressionSource, SceneObject.Name, button));
    }
}
