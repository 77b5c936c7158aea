/*
 * Runs the lobby page: opens it, greets the player and answers events. Activate starts an
 * asynchronous sequence that waits for the background, then greets the area, chooses a layout and
 * initializes the play button, piggy bank, ads button and widgets, so these may not be ready when
 * Activate returns. Signals are listened to from OnEnable, the CollectibleArrived event from
 * OnWake until OnDestroy. _greetedProgress and _greetedArea remember what was greeted last, so
 * that returning to the page does not repeat it.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Nelvora.Core;
using Nelvora.Engine.Motion;
using Nelvora.Game.Analytics;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The lobby's main page, with the button that starts the next level.</summary>
public sealed partial class LobbyScreenLifeSystem : LobbyScreenFlat
{
    private const float BounceScale = 1.15f, BounceSeconds = 0.07f;

    private Sequence? collectibleArrivedSequence;
    private int _greetedProgress;
    /// <summary>
    /// Null until the first greeting, so the first named area counts as new.
    /// </summary>
    private string? _greetedArea;
    private IAppCycleAnalyticsService _analytics = null!;
    private IContentBlockService _contentBlocks = null!;
    private IContentPacksDataController _contentPacks = null!;
    private ISecondaryProgressionService _secondaryProgression = null!;
    private IContentBlockBackgroundController _backgroundController = null!;
    private IContentBlockCollection _collection = null!;

    /// <summary>
    /// The services are null until this has run. The two tuples are matched by position, so a new
    /// service must take the same place in both.
    /// </summary>
    [Inject]
    public void Construct(
        IAppCycleAnalyticsService analytics, IContentBlockService contentBlocks, IContentPacksDataController contentPacks,
        ISecondaryProgressionService secondaryProgression, IContentBlockBackgroundController backgrounds, IContentBlockCollection collection) =>
        (_analytics, _contentBlocks, _contentPacks, _secondaryProgression, _backgroundController, _collection) =
        (analytics, contentBlocks, contentPacks, secondaryProgression, backgrounds, collection);

    public override string GetName() => ScreenManager.LobbyScreen;

    public override void Activate(ScreenArguments? screenArguments) => ActivateSequence(screenArguments).Forget();

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        // The widgets get the counterpart of their Initialize call in ActivateSequence. The icon
        // signal is raised at both ends, after the widgets have changed.
        base.DeactivateNow(closeScreenArguments);
        widgets.ForEach(static widget => widget.Deactivate());
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }

    public override void OnPageSelected(string impressionSource) => _analytics.SendOnLobbyView(
        impressionSource, _collection.GetCollectionRewardIndicatorStatus(), _collection.GetUnclaimedCollectionRewardsCount());

    protected override void OnCanvasAlphaIsZero() => playButton.OnAlphaIsZero();
    protected override void OnCanvasAlphaIsOne() => playButton.OnAlphaIsOne();

    protected override void OnWake()
    {
        // Starting from the present progress means that only levels won after this point are
        // celebrated.
        _greetedProgress = PlayerData.Progress;
        currencyPanelVisibilitySO = new CurrencyPanelVisibilitySO(
            new CurrencyPanelVisibility(showCoin: true, showLife: true, showLotus: false, showSettings: true, showTopBadges: true, sortingOrder: 0));
        EventManager.CollectibleArrived += OnCollectibleArrived;
    }

    protected override void OnEnable()
    {
        Listen<EnterEGTSignal>(OnEnterEgt);
        Listen<ReturnToLobbySignal>(GreetNextLevel);
        Listen<LoadingPanelDisableSignal>(Arrive);
        _invitingScenario.ExecuteSafe();
    }

    /// <summary>
    /// Without this the event would keep a reference to the destroyed page and go on calling it.
    /// </summary>
    protected override void OnDestroy() => EventManager.CollectibleArrived -= OnCollectibleArrived;

    private async Task ActivateSequence(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // A background that fails to load is logged inside, so the steps below still run. Only a
        // cancellation comes through and ends the sequence here.
        await PlaceBackground();
        GreetArea();
        ShowLayout();
        SetCurrencyPanelVisibility();
        // Creates the button's logic. Before this, the button's UpdateView does nothing.
        playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.Lobby);
        lobbyScreenPiggyBank.Initialize(PiggyBankData.ShouldShowButtonAtLobby(), PiggyBankData.IsPiggyBankFull(), PiggyBankData.Variables.coin);
        noAdsPurchaseButton.Initialize();
        widgets.ForEach(static widget => widget.Initialize());
        LobbyNotificationManager.Instance.UpdateAll();
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }

    /// <summary>After the last level, shows the invitation to what comes next, if there is something.</summary>
    private void ShowLayout()
    {
        var bar = UIContainer.Instance?.menuManager.menuScreen;
        if (_contentBlocks.IsEndOfContent && !_contentBlocks.IsEligibleToEnterEGT)
        {
            // Content has ended and EGT is neither open to the player nor entered: bar and
            // scenarios stay as they are.
            if (!_contentBlocks.IsAlreadyEnteredEGT)
                return;
            bar?.ActivateEgtLayout();
            egtProgressScenario.ExecuteSafe();
            return;
        }
        bar?.ActivateNormalLayout();
        // The invitation wins over the second row. A player who is eligible while there is no
        // future content gets one of the two regular scenarios.
        var isInvited = _contentBlocks.IsEligibleToEnterEGT && _contentPacks.ThereIsFutureContent;
        var hasSecondRow = _secondaryProgression.IsAvailable;
        (isInvited ? eligibleEgtScenario : hasSecondRow ? regularWithSecondaryProgressionScenario : regularProgressScenario).ExecuteSafe();
    }

    /// <summary>If the scenery can't be loaded, the game can still be played.</summary>
    private async Task PlaceBackground()
    {
        try
        {
            // The load gets no cancellation from here, so it runs on even if the page closes
            // meanwhile.
            var view = (await _backgroundController.LoadBackgroundView(CancellationToken.None)).SceneObject.Fill().Turn(0);
            backgroundContainer.Add(view);
            view.Transform.LocalScale = System.Numerics.Vector3.One;
            view.Active = true;
            // The look is read only if there is a menu bar. If the view then has no
            // ContentBlockBackgroundView, the error is logged below, with the background already
            // in place.
            UIContainer.Instance?.menuManager.menuScreen?.ShowSky(view.Get<ContentBlockBackgroundView>()!.Look);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Exception(error);
        }
    }

    private void OnEnterEgt()
    {
        joinEgtScenario.ExecuteSafe();
        // Not awaited, so the button is refreshed without waiting for the scenery.
        PlaceBackground().Forget();
        playButton.UpdateView();
    }

    /// <summary>Shows the area's name for a moment: then the sky is free again.</summary>
    private void GreetArea()
    {
        // Nothing happens without a block, without a name, or for the area greeted last. Only one
        // name is remembered, so going from A to B and back to A greets A again.
        if (_contentBlocks.CurrentBlock?.name is not { } area || area == _greetedArea)
            return;
        _greetedArea = area;
        // The name is both the key and the second argument, where ShowBonusText passes its plain
        // wording.
        _areaText.SetLocalization(area, area);
        _areaScenario.ExecuteSafe();
    }

    /// <summary>When the curtain has opened after a win.</summary>
    private void GreetNextLevel()
    {
        // If the page woke at progress 11 and the player returns with 12, the scenario runs.
        // Another return with 12 does nothing.
        if (PlayerData.Progress > _greetedProgress)
            _nextLevelScenario.ExecuteSafe();
        // Taken over even when it has not grown, so after a fall in progress the next win counts
        // from the lower value.
        _greetedProgress = PlayerData.Progress;
    }

    /// <summary>A prize that lands on the button makes it jump.</summary>
    private void OnCollectibleArrived()
    {
        // Two sequences would pull at the same scale, so a bounce still running is stopped first.
        // The new one goes to 1.15 and ends at 1, wherever the old one stopped, in 0.07 + 0.07 =
        // 0.14 seconds.
        collectibleArrivedSequence?.Kill();
        var button = playButton.SceneObject.Transform;
        collectibleArrivedSequence = Move.Sequence().For(playButton.SceneObject)
            .Append(button.ScaleTo(BounceScale, BounceSeconds)).Append(button.ScaleTo(1, BounceSeconds));
        VibrationManager.VibrateLight();
        SoundManager.Instance?.PlaySoundFx(SoundFxType.LotusArrived, 0, isLooping: false);
        playButtonParticleSystem.Play();
    }
}
