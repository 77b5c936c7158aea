/*
 * Runs the win screen from its data to the player's choice of what comes next. Initialize must
 * come first, since ShowAsync presents the data it stores; Present then plays header, stars,
 * prizes, progress rows and buttons in order. Continue queues a WinScreenContinueAction and leaves
 * the screen open until a normal level is initialized, while Home closes it at once and returns to
 * the lobby. Both record the choice in the shared WinScreenArguments, and _isClosed keeps late
 * taps from acting.
 */
using Core.Event;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LevelScreens.Commands;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using PlayerData = Data.DataBaseNS.PlayerData;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Presents a won level step by step and leads on from it. All prizes are the player's before it opens.</summary>
public sealed partial class WinScreenRevamp : PopupViewBase, IPopupDataInitializable<WinScreenPopupData>
{
    /// <summary>
    /// Names this class in the log. Calls to Tag(...) in the layout still reach the method in
    /// Pieces, because a constant cannot be called.
    /// </summary>
    private const string Tag = nameof(WinScreenRevamp);

    private WinScreenPopupData? _data;
    private ILogger? _logger;
    private IActionSequencerService? _actionSequencer;
    private IBetweenLevelsEventsProvider? _betweenLevelsEvents;
    /// <summary>
    /// Set by Close and reset by Initialize, so the screen can be used again.
    /// </summary>
    private bool _isClosed;

    [Inject]
    public void Construct(ILogger logger, IActionSequencerService? actionSequencer = null, IBetweenLevelsEventsProvider? betweenLevelsEvents = null) =>
        (_logger, _actionSequencer, _betweenLevelsEvents) = (logger, actionSequencer, betweenLevelsEvents);

    public void Initialize(WinScreenPopupData data)
    {
        (_data, _isClosed) = (data, false);
        if (data.IsBonusLevel)
            _headerText.SetLocalization("qv_bl_complete", "Bonus level complete!");
        else
            _headerText.SetLocalization(data.CongratsKey, data.CongratsMessage);
        // Progress already includes the level just won, so there is no + 1 as on the play screen:
        // the first win shows level 1.
        _levelText.SetLocalization("LEVEL_NUMBER", "Level {0}", PlayerData.Progress);
        _timeCard.Active = data.ShowTimeLeft;
        // Time below zero is shown as 0:00.
        _timeLeft.SetNonLocalizedText($"{TimeSpan.FromSeconds(Math.Max(data.TimeLeft, 0)):m\\:ss}");
        // With 25 earned and 5 from the level, the counter starts at 25 and Present adds the 5.
        // With 0 earned it starts at 5, and Present adds nothing.
        _coins.Initialize(data.EarnedCoin > 0 ? data.EarnedCoin : data.InLevelEarnedCoin);
        _goldenTiles.Initialize(data.EarnedGoldenTile);
        _packs.Initialize(data.InLevelEarnedPacks);
        // Without a continue choice the main button itself leads home, so a separate home button
        // would only repeat it.
        _homeButton.SceneObject.Active = data.ShowContinueButton;
        levelChestController.Initialize(data.LevelChestData);
        _chestRow.Active = !data.HasJoinedNelvoMasters;
        // Assigns and tests in one step: missing feature data hides the row and leaves its
        // controller untouched.
        if (_featureRow.Active = data.WinScreenFeatureProgressData?.ShouldShowCurrentFeatureProgress == true)
            featureProgressController.Initialize(data.WinScreenFeatureProgressData);
        // Close and OnDestroy both remove this handler; otherwise the static event would keep the
        // screen alive and call it after its end.
        EventManager.LevelInitializeEvent += OnLevelInitialize;
    }

    public override async Task ShowAsync()
    {
        await base.ShowAsync();
        try
        {
            await Present(_data!);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // A failed animation must not trap the player, so the buttons are switched on without
            // their scenario. Cancellation is not caught here and goes on to the caller.
            _logger?.Error($"Failed during view animation. Exception {error}", Tag);
            _buttons.Active = true;
        }
    }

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
        EventManager.LevelInitializeEvent -= OnLevelInitialize;
        base.Close();
    }

    protected override void OnDestroy() => EventManager.LevelInitializeEvent -= OnLevelInitialize;

    /// <summary>After the very first level there is nothing to see in the lobby yet.</summary>
    public void OnTapToContinueButtonClick()
    {
        if (_isClosed)
            return;
        // Progress 1 means that the first level has just been won; the player then goes straight
        // on.
        if (_data?.ShowContinueButton == true || PlayerData.Progress == 1)
            OnContinueButtonDown();
        else
            OnHomeButtonDown();
    }

    public void OnContinueButtonDown()
    {
        if (_isClosed || _data == null)
            return;
        // The action gets one more than the value returned here: 3 gives 4, and no provider gives
        // -1 and so 0.
        var priority = _betweenLevelsEvents?.ShowEvent("ContinueWinScreen") ?? -1;
        _data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.GoToNextLevel;
        // Only queued here. The screen closes later, through OnLevelInitialize.
        _actionSequencer?.AddAction(SequenceKind.Level, new WinScreenContinueAction(priority + 1));
    }

    public void OnHomeButtonDown()
    {
        if (_isClosed || _data == null)
            return;
        _betweenLevelsEvents?.ShowEvent("HomeWinScreen");
        SignalBus.Get<WinScreenReturnToLobbyClickedSignal>().Invoke();
        Close();
        // Continue may have been tapped before Home, which would leave GoToNextLevel behind. Other
        // actions, such as ReturnToRoom, are kept.
        if (_data.WinScreenArguments.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel)
            _data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.ReturnToLobby;
        EnvironmentManager.Instance?.ReturnToLobbyFromNormal(_data.WinScreenArguments, LevelState.LevelWon);
    }

    private async Task Present(WinScreenPopupData data)
    {
        await _headerAppear.ExecuteCommandsSafe();
        // More than three stars is logged and shows none, and the presentation goes on; zero stars
        // skips the step silently.
        if (data.StarsCount > _starsScenarios.Length)
            _logger?.Error($"Stars count is greater than available stars scenarios, StarsCount: {data.StarsCount}, Scenarios: {_starsScenarios.Length}", Tag);
        else if (data.StarsCount > 0)
            await _starsScenarios[data.StarsCount - 1].ExecuteCommandsSafe();
        // A multiplier of 1 would change nothing, and without golden tiles there is nothing to
        // multiply.
        if (data.Multiplier >= 2 && data.EarnedGoldenTile >= 1)
            await _goldenTiles.Multiplication(data.Multiplier);
        // Matches only a reward that is present with an amount of at least 1, and binds that
        // amount to gold.
        if (data.WinScreenArguments.remainingTilesGold is { Amount: >= 1 and var gold })
            await _coins.AddCurrency(gold);
        // Both must be at least 1: if EarnedCoin is 0, the counter already started with the
        // level's coins.
        if (data is { InLevelEarnedCoin: >= 1, EarnedCoin: >= 1 })
            await _coins.AddCurrency(data.InLevelEarnedCoin);
        if (!data.HasJoinedNelvoMasters)
            await levelChestController.ShowProgressAsync();
        if (data.WinScreenFeatureProgressData is { ShouldShowCurrentFeatureProgress: true } feature)
        {
            // What has just come is looked at before the way on is shown.
            var progress = featureProgressController.ShowProgressAsync();
            // A bar that is not yet full goes on moving while the buttons appear.
            if (feature.CurrentFeatureProgressCompleted)
                await progress;
            else
                progress.Forget();
        }
        await _bottomButtonsAppear.ExecuteCommandsSafe();
    }

    private void OnLevelInitialize(LevelEntranceDetails details)
    {
        // Levels initialized in other game states leave the screen open.
        if (details.gameState == GameState.NORMALSEQUENCE)
            Close();
    }
}

/// <summary>Leads on to the next level when everything that comes between has been shown.</summary>
public sealed class WinScreenContinueAction(int priority) : GameAction(priority)
{
    /// <summary>
    /// The command is created only when the action's turn comes, and Complete reports the action as
    /// done after it has executed.
    /// </summary>
    public override void Run()
    {
        base.Run();
        NelvoApplication.RootContainer.Create<ContinueCommand>().Execute();
        Complete();
    }
}
