using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The album itself: what it pays, how far it is, and its sets.</summary>
public sealed partial class AlbumScreenView : GameView
{
    /// <summary>Enough for three sets: the one that is looked at and its neighbours.</summary>
    private const int InitialAmount = 27, MaxPoolSize = 30;

    private AlbumViewData? _data;
    private CardViewPool _cardsPool = null!;

    [Inject]
    public void Inject(CardViewPool cardsPool)
    {
        _cardsPool = cardsPool;
        cardsPool.Initialize(InitialAmount, MaxPoolSize);
    }

    public void Initialize(AlbumViewData data)
    {
        _data = data;
        ShowProgress(data.UniqueCollectedCardsAmount.Value);
        _timer.BindTimer(data.TimeLeft);
        ShowRewards(data.Prize);
        _round.Whole.Active = data.SubEventIndex > 1;
        _round.SetNonLocalizedText($"{data.SubEventIndex}");
        _groupButton.Active = PlayersGroup.Exists;
        _sets.SetItems(data.SetsInOrder);
        data.UniqueCollectedCardsAmount.ValueChanged += ShowProgress;
    }

    public void InitializeCardsPool() => _cardsPool.InitializePoolAsync().Forget();
    public void ClearCardsPool() => _cardsPool.ClearPool();

    public void OnTradingGroupButtonClicked()
    {
        SignalBus.Get<AlbumInfoButtonClickedSignal>().Invoke("join_fb_group", 3);
        PlayersGroup.Open();
    }

    protected override void OnWake()
    {
        Listen<CardsEventEndedSignal>((string _) => _info.Hide());
        Listen<CardsTutorialStartedSignal>(BeginLesson);
        Listen<CardsTutorialFinishedSignal>(() => { _sets.DragEnabled = true; });
        // The tooltip points at something in the list, so the list must not move.
        Listen<ShowTooltipSignal>((ShowTooltipSignalPayload _) => { _sets.Axis.Velocity = 0; });
    }

    /// <summary>Opens the album's own page, which has the parts that the tutorial explains.</summary>
    private void BeginLesson()
    {
        _sets.DragEnabled = false;
        if (UIContainer.Instance?.menuManager is { } menu && !menu.IsInScreen(MenuManager.CardsScreenIndex))
            menu.OpenPage(MenuManager.CardsScreenIndex);
    }

    protected override void OnDestroy()
    {
        _timer.UnBindTimer();
        ClearCardsPool();
        if (_data is { } shown)
            shown.UniqueCollectedCardsAmount.ValueChanged -= ShowProgress;
    }

    private void ShowProgress(int collected)
    {
        _progress.SetProgress(collected, 0, _data!.CardsToCollect);
        if (collected == _data.CardsToCollect)
            _albumCompletedScenario.ExecuteSafe();
    }

    /// <summary>The chest is part of the picture. This shows its contents.</summary>
    private void ShowRewards(GenericRewardsData? prize) =>
        _chestContents.SetRewards(prize?.Rewards is [GenericRewardChestData chest, ..] ? new GenericRewardsData(chest.RewardItems) : prize, default);
}
