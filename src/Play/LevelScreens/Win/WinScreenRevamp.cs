using Core.Event;
using Modules.Core.Scripts.Stats;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Returning;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using PlayerData = Data.DataBaseNS.PlayerData;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Presents a won level step by step and leads on from it. All prizes are the player's before it opens.</summary>
public sealed partial class WinScreenRevamp : PopupViewBase, IPopupDataInitializable<WinScreenPopupData>, IPressTarget
{
    private const string Tag = nameof(WinScreenRevamp);

    /// <summary>Seconds in which a tap may still mean to hurry, and so starts no video.</summary>
    private const float LastHurry = 0.7f;

    /// <summary>Seconds after the stars in which coins and then bars are counted.</summary>
    private const float MostCounting = 1.5f;

    private WinScreenPopupData? _data;
    private ILogger? _logger;
    private IActionSequencerService? _actionSequencerService;
    private IBetweenLevelsEventsProvider? _betweenLevelsEventsProvider;
    private IWinScreenRvPlacement? _winScreenRvPlacement;
    private AppCycleAnalyticsService? _analytics;
    private ReviewService? _reviews;
    private bool _isClosed, _isPresenting;

    [Inject]
    public void Construct(
        ILogger logger, IActionSequencerService? actionSequencer = null, IBetweenLevelsEventsProvider? betweenLevelsEvents = null,
        IWinScreenRvPlacement? winScreenRvPlacement = null, AppCycleAnalyticsService? analytics = null) =>
        (_logger, _actionSequencerService, _betweenLevelsEventsProvider, _winScreenRvPlacement, _analytics) =
        (logger, actionSequencer, betweenLevelsEvents, winScreenRvPlacement, analytics);

    [Inject]
    public void Receive(ReviewService? reviews = null) => _reviews = reviews;

    public void Initialize(WinScreenPopupData data)
    {
        _data = data;
        _isClosed = false;
        if (data.IsBonusLevel)
            headerText.SetLocalization("qv_bl_complete", "Bonus level complete!");
        else
            headerText.SetLocalization(data.CongratsKey, data.CongratsMessage);
        if (data.HasJoinedNelvoMasters)
            _levelText.SetLocalization(LevelName.ExpiredRound, LevelName.ExpiredRound);
        else
            _levelText.SetLocalization("LEVEL_NUMBER", "Level {0}", PlayerData.Progress);
        timeLeftView.Whole.Active = data.ShowTimeLeft;
        timeLeftView.SetLocalization("TIME_LEFT", "{0} left", $"{TimeSpan.FromSeconds(Math.Max(data.TimeLeft, 0)):m\\:ss}");
        currencyController.Initialize(data);
        levelChestController.Initialize(data.LevelChestData);
        rewardedAdsViewController.Activate(data.WinScreenArguments.coinReward?.Amount ?? 0);
        PrepareRows(data);
        Arrange(data.ShowContinueButton, data.StarsCount);
        (data.ShowContinueButton ? showContinueScenario : hideContinueScenario).ExecuteSafe();
        EventManager.LevelInitializeEvent += OnLevelInitialize;
        if (_winScreenRvPlacement is { IsActive: true } offer)
            offer.AddShownSuccess += OnRvAdShownSuccess;
    }

    public override async Task ShowAsync()
    {
        await base.ShowAsync();
        _isPresenting = true;
        try
        {
            await Present(_data!);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger?.Error($"Failed during view animation. Exception {error}", Tag);
        }
        finally
        {
            _isPresenting = false;
            Haste.End();
            _offerVideo.ExecuteSafe();
        }
        EnsureThereIsAWayOn();
        if (!_isClosed)
            _reviews?.TryShowRateUs().Forget();
    }

    /// <summary>A touch hurries everything that comes before the way on, until a popup opens that wants to be read.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (_isPresenting)
            Haste.Begin();
    }

    public void OnPointerUp(PointerEvent pointer) { }

    /// <summary>Among the screens, not above the popups that it opens.</summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        base.SetCanvasOrder(sortingOrder);
        if (canvas != null)
            canvas.Layer = SortingLayers.ScreenSpaceUI;
    }

    public override void Close()
    {
        _isClosed = true;
        Haste.End();
        Unsubscribe();
        base.Close();
    }

    protected override void OnWake() => Listen<PopupOpenedSignal>(Haste.End);
    protected override void OnDestroy() => Unsubscribe();

    /// <summary>After the very first level, there is nothing to see in the lobby yet.</summary>
    public void OnTapToContinueButtonClick()
    {
        if (_isClosed)
            return;
        SignalBus.Get<ShowInterstitialAdSignal>().Invoke(InterstitialAdTrigger.LevelWin, SequenceKind.Level);
        if (PlayerData.Progress == 1)
            OnContinueButtonDown();
        else
            OnHomeButtonDown();
    }

    public void OnContinueButtonDown()
    {
        if (_isClosed || _data == null)
            return;
        _analytics?.SendWinScreenButtonClicked("continue_button");
        var priority = _betweenLevelsEventsProvider?.ShowEvent("ContinueWinScreen") ?? -1;
        _data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.GoToNextLevel;
        _actionSequencerService?.AddAction(SequenceKind.Level, new WinScreenContinueAction(priority + 1));
    }

    public void OnHomeButtonDown()
    {
        if (_isClosed || _data == null)
            return;
        _analytics?.SendWinScreenButtonClicked("next_level");
        _betweenLevelsEventsProvider?.ShowEvent("HomeWinScreen");
        WinScreenHome.Tell();
        Close();
        if (_data.WinScreenArguments.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel)
            _data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.ReturnToLobby;
        EnvironmentManager.Instance?.ReturnToLobbyFromNormal(_data.WinScreenArguments, LevelState.LevelWon);
    }

    /// <summary>The coins are granted already.</summary>
    public void OnRewardedAdsShown()
    {
        _analytics?.SendWinScreenButtonClicked("level_won_rewarded_ad");
        rewardedAdsViewController.Deactivate();
        currencyController.AddCoinsAsync(rewardedAdsViewController.CoinsAmount).Forget();
    }

    private void OnRvAdShownSuccess() => currencyController.AddCoinsAsync(_winScreenRvPlacement!.CoinAmount).Forget();

    /// <summary>
    /// Several bars would distract from the prizes. So only bars that the win has filled are shown, or else the one that is nearly full.
    /// </summary>
    private void PrepareRows(WinScreenPopupData data)
    {
        List<(SceneObject Row, float Share)> rows = [];
        if (!data.HasJoinedNelvoMasters)
            rows.Add((_chestRow, ShareOf(data.LevelChestData.CurrentProgress)));
        rows.AddRange(_widgets.Where(widget => widget.Prepare(data.WinScreenArguments)).Select(static widget => (widget.SceneObject, widget.Share)));
        if (data.WinScreenFeatureProgressData is { ShouldShowCurrentFeatureProgress: true } feature)
        {
            featureProgressController.Initialize(feature);
            rows.Add((_featureRow, ShareOf((feature.CurrentFeatureProgress, feature.CurrentFeatureTarget))));
        }
        var nearest = rows.OrderByDescending(static row => row.Share).FirstOrDefault().Row;
        foreach (var row in (SceneObject[])[_chestRow, .. _widgets.Select(static widget => widget.SceneObject), _featureRow])
            row.Active = row == nearest || rows.Contains((row, 1));

        static float ShareOf((int Done, int Needed) way) => Math.Min((float)way.Done / Math.Max(way.Needed, 1), 1);
    }

    private async Task Present(WinScreenPopupData data)
    {
        TellOpened(data);
        MusicManager.Instance?.StopGameMusic();
        MusicManager.Instance?.FollowFanfare();
        await headerAppear.ExecuteCommandsSafe();
        await ShowStars(data.StarsCount);
        if (_isClosed)
            return;
        var rows = RowsOf(data);
        var counted = Count(data, rows);
        // The player already has all of it. So if the counting takes long, it continues while the buttons are available.
        await Task.WhenAny(counted, Wait.Seconds(MostCounting));
        await TellNews(rows);
        if (!_isClosed)
            await bottomButtonsAppear.ExecuteCommandsSafe();
        await counted;
    }

    private async Task ShowStars(int stars)
    {
        if (stars > _starsScenarios.Length)
            _logger?.Error($"Stars count is greater than available stars scenarios, StarsCount: {stars}, Scenarios: {_starsScenarios.Length}", Tag);
        else if (stars > 0)
            await _starsScenarios[stars - 1].ExecuteCommandsSafe();
    }

    private List<(bool OpensPopup, Func<Task> Fill)> RowsOf(WinScreenPopupData data)
    {
        List<(bool, Func<Task>)> rows =
        [
            .. _widgets.Where(static widget => widget.SceneObject.Active).Select(widget => (widget.OpensPopup, (Func<Task>)(() => Present(widget)))),
        ];
        if (_chestRow.Active)
            rows.Insert(0, (data.LevelChestData.CurrentProgress is var (won, needed) && won >= needed, levelChestController.ShowProgressAsync));
        if (_featureRow.Active && data.WinScreenFeatureProgressData is { } feature)
            rows.Add((feature.OpensPopup, featureProgressController.ShowProgressAsync));
        return rows;
    }

    /// <summary>Popups that open over this one are read, one after the other, before the way on is shown.</summary>
    private async Task TellNews(List<(bool OpensPopup, Func<Task> Fill)> rows)
    {
        foreach (var (_, fill) in rows.Where(static row => row.OpensPopup))
        {
            if (!_isClosed)
                await fill();
        }
    }

    /// <summary>The bars fill while the coins fly in.</summary>
    private Task Count(WinScreenPopupData data, List<(bool OpensPopup, Func<Task> Fill)> rows) => Task.WhenAll(
        [
            multiplierController.ShowMultiplier(data.Multiplier),
            CountCoins(data),
            .. rows.Where(static row => !row.OpensPopup).Select(static row => row.Fill())]);

    /// <summary>The level's own pay stands there from the start, and only its coins are still to come.</summary>
    private async Task CountCoins(WinScreenPopupData data)
    {
        var (gold, found) = (data.WinScreenArguments.remainingTilesGold?.Amount ?? 0, data.EarnedCoin > 0 ? data.InLevelEarnedCoin : 0);
        if (gold > 0)
            await currencyController.AddGoalBasedExtraCoins(gold);
        if (found > 0)
            await currencyController.AddCoinsAsync(found);
        if (gold + found == 0 && currencyController.TotalCoinAmount > 0)
            await _pour.ExecuteCommandsSafe();
    }

    /// <summary>Adds the prize of a full bar.</summary>
    private Task CountOn(int coins) => _isClosed ? Task.CompletedTask : currencyController.AddCoinsAsync(coins);

    private async Task Present(WinScreenWidget widget)
    {
        await widget.Present();
        if (widget.Coins > 0)
            await CountOn(widget.Coins);
    }

    /// <summary>Whatever fails, there must be a button, or the player would be stuck on this screen.</summary>
    private void EnsureThereIsAWayOn()
    {
        if (_isClosed || _tapToContinue.Exists(static tap => tap.SceneObject.ActiveInHierarchy && tap.CanInteract))
            return;
        _logger?.Error("Tap to continue button is not interactable or not visible", Tag);
        OnTapToContinueButtonClick();
    }

    private void TellOpened(WinScreenPopupData data)
    {
        var payload = new WinScreenOpenedAnalyticsPayload(
            data.WinScreenArguments.coinReward?.Amount ?? 0, rewardedAdsViewController.MultiplyCoinsBy, currencyController.TotalCoinAmount,
            rewardedAdsViewController.CoinsAmount, "levelWon")
        {
            ButtonValue = _winScreenRvPlacement?.IsActive == true ? "next_button, triggered_rv_level_won"
                : rewardedAdsViewController.IsRewardedAdEnabled ? "next_button, level_won_rewarded_ad" : "next_button",
        };
        if (data.WinScreenFeatureProgressData is { ShouldShowCurrentFeatureProgress: true } feature)
        {
            payload.CurrentUnlockItemName = feature.CurrentFeatureName;
            payload.CurrentUnlockItemProgress = feature.CurrentFeatureProgress;
            payload.CurrentUnlockItemTarget = feature.CurrentFeatureTarget;
        }
        if (_winScreenRvPlacement is { IsActive: true, RewardsData: { } rewards })
            payload.ExtraReward = $"{rewards.Rewards.FirstOrDefault()?.Name}:{rewards.Rewards.FirstOrDefault()?.Amount}";
        _analytics?.SendWinScreenOpened(payload);
    }

    private void Unsubscribe()
    {
        EventManager.LevelInitializeEvent -= OnLevelInitialize;
        if (_winScreenRvPlacement != null)
            _winScreenRvPlacement.AddShownSuccess -= OnRvAdShownSuccess;
    }

    private void OnLevelInitialize(LevelEntranceDetails details)
    {
        if (details.gameState != GameState.NORMALSEQUENCE)
            return;
        _hideScenario = _leaveAtOnceScenario;
        Close();
    }
}

/// <summary>Leads on to the next level when everything that comes between has been shown.</summary>
public sealed class WinScreenContinueAction(int priority)
    : RunCallbackGameAction(priority, static () => NelvoApplication.RootContainer.Create<ContinueCommand>().Execute());
