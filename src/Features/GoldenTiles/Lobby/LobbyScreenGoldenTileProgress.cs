using Core.Signal;
using FeatureToggles.Runtime;
using Modules.GameElementsAndFeature.Signals;
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Core.Ticking;
using Nelvora.Features.GoldenTiles.Quests;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Lobby;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Features.GoldenTiles.Lobby;

/// <summary>The quest at the top of the lobby. After a level it counts the tiles before the player's eyes.</summary>
public sealed partial class LobbyScreenGoldenTileProgress : LobbyWidget
{
    private const int ReturnPriority = 40;

    private IGoldenTileService _quest = null!;
    private IOfflineService _offline = null!;
    private IConfigDefaultsService _toggles = null!;
    private IActionBatcher _actions = null!;
    private GoldenTileQuestReporter _reporter = null!;
    private GoldenTileCounting _counting = null!;
    private ILobbyAnimationConfigService _timings = null!;

    /// <summary>The tiles that came while the player was on another page, and the last step that they have filled.</summary>
    private (int Tiles, GoldenTileFilling Filling)? _unseen;

    [Inject]
    public void Inject(
        IGoldenTileService quest, IOfflineService offline, IConfigDefaultsService toggles, IActionBatcher actions,
        GoldenTileQuestReporter reporter, GoldenTileCounting counting, ILobbyAnimationConfigService timings) =>
        (_quest, _offline, _toggles, _actions, _reporter, _counting, _timings) = (quest, offline, toggles, actions, reporter, counting, timings);

    public override void Initialize()
    {
        _quest.CheckStarted();
        _quest.TryActivateGoldenTileOnFirstLevelToShow();
        TryInitializeGoldenTileUI();
    }

    public override void Deactivate() => SceneObject.Active = false;

    public void TryInitializeGoldenTileUI()
    {
        Show();
        // A new quest may begin while the player is in a level.
        if (SceneObject.ActiveInHierarchy)
            _reporter.Seen(GoldenTileQuestReporter.BadgeShown, _quest.CreateGaeEventStat("badge_in", GoldenTileQuestReporter.Theme));
    }

    protected override void OnWake()
    {
        Listen<SetGoldenTileUIStateSignal>(OnQuestChanged);
        Listen<OfflineModeChangedSignal>(OnConnectionChanged);
        Listen<LobbyReturnActionsStartSignal>(OnLobbyReturn);
        Listen<NavigationMenuChangedSignal>(OnPageChanged);
        UpdateRunner.SecondsUpdate += Tick;
    }

    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= Tick;

    private bool WillFillBar => _quest.IsActive() && _quest.GetGoldenTileQueue() >= _quest.GetRemainingGoldenTileToCompleteStep();
    private bool IsWanted => _toggles.GetToggle("new_lobby") || _toggles.GetToggle("new_overflow_calendric_gae_450");

    private void Show()
    {
        var isActive = _quest.IsActive();
        SceneObject.Active = !_offline.IsOffline && IsWanted && (isActive || _quest.ShouldShowLockedGoldenTile());
        if (!SceneObject.Active)
            return;
        if (isActive)
        {
            UpdateState();
        }
        else
        {
            ShowLocked((_quest.GetFirstLevelToShow() ?? 0) + 1);
            SignalBus.Get<GoldenTileLockedStateShownSignal>().Invoke();
        }
        Tick();
    }

    private void OnConnectionChanged(GameplayMode mode) => TryInitializeGoldenTileUI();

    private void OnQuestChanged(bool isRunning)
    {
        _unseen = null;
        TryInitializeGoldenTileUI();
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }

    /// <summary>If the player leaves before it is their turn, the tiles wait for the next return.</summary>
    private void OnLobbyReturn(ScreenArguments arguments)
    {
        var isReturnToLobby = arguments is not WinScreenArguments
        {
            WinScreenAction: WinScreenFlowController.WinScreenAction.GoToNextLevel or WinScreenFlowController.WinScreenAction.ReturnToRoom,
        };
        _actions.BatchAction(
            new GoldTileProgressGameAction(() => StartLobbyReturnAnimation(isReturnToLobby), isBarFilled: WillFillBar), SequenceKind.Lobby);
    }

    /// <summary>
    /// If the player starts the next level at once, the rewards are given without an animation. Without a connection, the tiles wait.
    /// </summary>
    private async Task StartLobbyReturnAnimation(bool isReturnToLobby)
    {
        _quest.CheckStarted();
        if (_quest.IsActive() && !_offline.IsOffline)
        {
            var tiles = _quest.GetGoldenTileQueue();
            var fillings = _counting.ClaimGoldenTileWithOutVisual(isReturnToLobby);
            if (isReturnToLobby && !SceneObject.ActiveInHierarchy)
                await _counting.PlayPendingPlayableRewardAnimations(fillings);
            else if (isReturnToLobby && tiles > 0)
                await (UIContainer.Instance?.menuManager.IsInScreen(MenuManager.MainScreenIndex) == false
                    ? ShowPrizes(tiles, fillings)
                    : ActivateGoldenClaimSequence(tiles, fillings));
            // A filled step may change what a level pays, so the play button is updated.
            if (fillings.Exists(static filling => filling.IsFull))
                SignalBus.Get<RefreshPlayButtonUISignal>().Invoke();
        }
        Show();
    }

    private async Task ActivateGoldenClaimSequence(int tiles, List<GoldenTileFilling> fillings)
    {
        _explanationButton.Interactable = false;
        try
        {
            await Count(tiles, fillings, filling =>
            {
                // The reward flies without blocking: the player can start the next level meanwhile.
                if (filling.IsFull)
                    _counting.Show(filling).Forget();
            });
        }
        finally
        {
            _explanationButton.Interactable = true;
        }
    }

    /// <summary>Another page has no bar: it fills when the player comes home.</summary>
    private async Task ShowPrizes(int tiles, List<GoldenTileFilling> fillings)
    {
        _unseen = (tiles + (_unseen?.Tiles ?? 0), fillings[^1]);
        foreach (var filling in fillings.Where(static filling => filling.IsFull))
            await _counting.Show(filling);
    }

    private void OnPageChanged(int page)
    {
        if (page == MenuManager.MainScreenIndex && SceneObject.Active && _unseen is { } unseen)
            ShowUnseen(unseen.Tiles, unseen.Filling).Forget();
    }

    private async Task ShowUnseen(int tiles, GoldenTileFilling filling)
    {
        _unseen = null;
        await Count(tiles, [filling], static _ => { });
        Show();
    }

    private void OnExplanationButtonDown()
    {
        _reporter.Seen(
            GoldenTileQuestReporter.Clicked,
            _quest.CreateGaeEventStat("info", GoldenTileQuestReporter.Theme),
            GoldenTileExplanationPopUp.Page);
        UIContainer.Instance?.screenManager?.OpenScreen(GoldenTileExplanationPopUp.ScreenName);
    }

    /// <summary>Only a bar that fills up delays the next level.</summary>
    private sealed class GoldTileProgressGameAction(Func<Task> count, bool isBarFilled) : RunTaskGameAction(count, ReturnPriority)
    {
        public override bool ShouldBlockFlow => isBarFilled;
    }
}
