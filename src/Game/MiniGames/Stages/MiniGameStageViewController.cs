using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Shows all stages of a small game with their prizes, above its popup. It opens near the player's stage.</summary>
public sealed class MiniGameStageViewController : GameView
{
    private const float ScrollSeconds = 0.2f, PrizeSize = 260, SecondsToSee = 0.9f;

    /// <summary>How many earlier stages stand above the player's own.</summary>
    private const int ScrollStageOffset = 2;

    private readonly RecyclingList<MiniGameStageViewData> adapter = List<MiniGameStageViewData>(
        MiniGameStageComponent.Width, 1340, MiniGameStageComponent.Height + 16, static () => new MiniGameStageComponent());

    private readonly CollectablesView collectablesView;
    private readonly SceneObject _list;
    private List<MiniGameStageViewData> _data = [];
    private string _eventId = "", _popupName = "";
    private string? _impressionSource;
    private ILogger _logger = null!;

    /// <param name="purse">Shows the player's coins while a prize flies in.</param>
    public MiniGameStageViewController(CoinPurse purse)
    {
        collectablesView = new() { Purse = purse, collectableTemplate = static () => CollectablesView.Rising(PrizeSize, SecondsToSee) };
        Group(0, 0,
            _list = Group(0, 0, Shade(), Popup("Prizes", 1500, Close, adapter.Top(120))).Fill().Off(),
            purse,
            Group(0, 0).With(collectablesView).At(0, 0))
                .Fill()
                .With(this);
    }

    [Inject]
    public void Receive(ILogger logger) => _logger = logger;

    public void Initialize(MiniGamePopupViewData popup, string popupName)
    {
        _data = [.. popup.StagesViewData];
        _eventId = popup.Id;
        _popupName = popupName;
        _impressionSource = popup.ImpressionSource;
        Listen<MiniGameStageClaimClickedSignal>(OnStageRewardClaimed, _eventId);
    }

    public void Open()
    {
        _list.Active = true;
        adapter.SetItems(_data);
        adapter.ScrollTo(Math.Max(_data.FindIndex(static stage => stage.IsCurrentStage) - ScrollStageOffset, 0));
    }

    public void Close() => _list.Active = false;

    /// <summary>Whether the player can look at other stages.</summary>
    public void SetScrollEnabled(bool enabled) => adapter.DragEnabled = enabled;

    /// <param name="newStageIndex">The stage that comes next.</param>
    /// <param name="isCompleteAllStages">True after the last stage, which then stays the player's place.</param>
    public async Task CompleteStage(int newStageIndex, bool isCompleteAllStages)
    {
        UpdateViewDataOnCompleteStage(newStageIndex, isCompleteAllStages);
        if (!_list.Active)
            return;
        SetScrollEnabled(false);
        adapter.SetItems(_data);
        await ScrollToStage(Math.Min(newStageIndex, _data.Count - 1));
        // The player may have closed the list meanwhile.
        if (_list.ActiveInHierarchy)
        {
            if (GetMiniGameStageComponent(newStageIndex - 1) is not { } completed)
            {
                _logger.Error($"Failed to get current stage component for index {newStageIndex - 1}", MiniGameLiveOpController.Tag);
                return;
            }
            await completed.OnStageCompleted();
            if (!IsDestroyed && GetMiniGameStageComponent(newStageIndex) is { } next)
                await next.OnStageSelected();
        }
        if (!IsDestroyed)
            SetScrollEnabled(true);
    }

    /// <summary>Lets a claimed prize fly to the player, and then opens the chests and packs in it.</summary>
    public static async Task PlayCollectableAnimation(CollectablesView flight, string eventId, Vector3 anchor, GenericRewardsData rewards)
    {
        try
        {
            await flight.PlayCollectAnimation(anchor, rewards);
        }
        finally
        {
            // Even if the player closes the popup now, the chests that were won are still opened.
            SignalBus.Get<MiniGameStageClaimAnimationFinished>().Invoke(eventId, rewards.Rewards);
        }
    }

    private Task ScrollToStage(int index)
    {
        // It may also end because all this is being closed: what follows waits until that is done.
        var arrived = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        adapter.ScrollTo(Math.Max(index - ScrollStageOffset, 0), seconds: ScrollSeconds, arrived: arrived.SetResult);
        return arrived.Task;
    }

    private MiniGameStageComponent? GetMiniGameStageComponent(int index) => adapter.RowAt(index) as MiniGameStageComponent;

    private void UpdateViewDataOnCompleteStage(int newStageIndex, bool isCompleteAllStages)
    {
        if (!Change(newStageIndex - 1, stage => stage with { IsCompleted = true, IsCurrentStage = isCompleteAllStages }))
            _logger.Error($"Failed to get current stage for index {newStageIndex}", MiniGameLiveOpController.Tag);
        else if (!isCompleteAllStages)
            Change(newStageIndex, static stage => stage with { IsCurrentStage = true });
    }

    private void OnStageRewardClaimed(MiniGameStageClaimClickedPayload claim)
    {
        if (!Change(claim.StageIndex, static stage => stage with { IsClaimed = true }))
            _logger.Error($"Failed to get stage for index {claim.StageIndex}", MiniGameLiveOpController.Tag);
        if (_list.Active)
            adapter.SetItems(_data);
        PlayCollectableAnimation(collectablesView, _eventId, claim.RewardsCollectionAnchor, claim.Rewards ?? new([])).Forget();
        SignalBus.Get<MiniGamePopupClickedSignal>().Invoke(
            _eventId, new MiniGamePopupClickedPayload(_popupName, _impressionSource, "claim", claim.StageIndex));
    }

    private bool Change(int stageIndex, Func<MiniGameStageViewData, MiniGameStageViewData> change)
    {
        var place = _data.FindIndex(stage => stage.Index == stageIndex);
        if (place >= 0)
            _data[place] = change(_data[place]);
        return place >= 0;
    }
}
