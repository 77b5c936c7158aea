/*
 * Runs one booster's button: it turns taps into uses of the booster and keeps the label in step
 * with the inventory. A tap passes several checks in OnButtonDown before the manager may spend the
 * booster; signals about purchases, gifts, tutorials and activation arrive through the listeners
 * set up in OnWake. Nearly all of these paths end in UpdateBoosterButtonUi, which reads the
 * handler's state afresh and picks the one label to show. Construct must have run before OnWake,
 * because the handler comes from the injected inventory.
 */
using Core.Event;
using Core.Signal;
using Data;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Boosters;

/// <summary>One booster on the play screen: how many there are, what one costs, and how long it still works.</summary>
public sealed partial class BoosterButtonController : GameView
{
    /// <summary>Between two uses.</summary>
    private const float BooterTimeDelay = 0.1f;

    /// <summary>
    /// The category for log entries. The call Tag("FREE", ...) in the constructor still reaches the
    /// imported method, since a constant can't be invoked.
    /// </summary>
    private const string Tag = "Global";

    private IBoosterInventoryService _inventory = null!;
    private BoosterManager _manager = null!;
    private IConfigDefaultsService _defaults = null!;
    private ILogger _logger = null!;
    /// <summary>
    /// The time of the last accepted use, or of waking if there was none yet.
    /// </summary>
    private double lastBoosterClickTime;
    private bool _isAlreadyActivated, _isDisabledForTutorial;
    /// <summary>
    /// The state at the last redraw, not the current one. The difference between the two shows that
    /// limited time has begun or ended.
    /// </summary>
    private BoosterStateKind lastState;

    public BoosterType BoosterType { get; }

    private BoosterInventoryHandler Handler => _inventory.GetBoosterHandler(BoosterType);
    private static double Now => GameHost.Current.Clock.Now;

    [Inject]
    public void Construct(IBoosterInventoryService inventory, BoosterManager manager, IConfigDefaultsService defaults, ILogger logger) =>
        (_inventory, _manager, _defaults, _logger) = (inventory, manager, defaults, logger);

    public int GetUnLockLevel() => Handler.GetBoosterUnlockLevel();

    /// <summary>Unused: a tutorial catches the tap on the button that it explains, and passes it on at its end.</summary>
    public void SetDisableForTutorial(bool isDisabled) => _isDisabledForTutorial = isDisabled;

    /// <summary>
    /// The comparison is strict: a tap 0.05 seconds after the last use fails, and so does one at
    /// exactly 0.1.
    /// </summary>
    public bool LastBoosterUsedValidation() => Now - lastBoosterClickTime > BooterTimeDelay;

    public void OnButtonDown()
    {
        // A booster that already works swallows further taps, unless the toggle is on; then they
        // go through the same checks below as any other tap.
        if (!LastBoosterUsedValidation() || _isAlreadyActivated && !_defaults.GetToggle("triggered_booster_ftue"))
            return;
        // Comes before the check for the lock and before the manager, so a tap during a lesson
        // only reports itself and never spends a booster.
        if (_isDisabledForTutorial)
        {
            SignalBus.Get<BoosterTutorialClickedSignal>().Invoke(BoosterType);
            return;
        }
        if (Handler.State == BoosterStateKind.Locked)
        {
            ShowUnlockLevel();
            return;
        }
        // If the manager declines, the delay doesn't start again, so the player can tap again at
        // once.
        if (!_manager.TryClickBoosterButton(BoosterType))
            return;
        UpdateBoosterButtonUi();
        lastBoosterClickTime = Now;
        SignalBus.Get<BoosterUsedSignal>().Invoke();
    }

    public void UpdateBoosterButtonUi()
    {
        var (data, isFree) = (Handler.BoosterViewData, Handler.CanUseTimed());
        // Must happen before lastState is overwritten below, because afterwards nothing tells that
        // the clock was bound.
        if (lastState == BoosterStateKind.TimeLimited && data.State.Value != BoosterStateKind.TimeLimited)
            timerView.UnBindTimer();
        lastState = data.State.Value;
        switch (data.State.Value)
        {
            case BoosterStateKind.Locked:
                ShowLocked(GetUnLockLevel());
                break;
            // Free use takes precedence over the amount and the price: a booster in state Amount
            // with 3 in stock shows the free tag, not 3, while CanUseTimed is true.
            case BoosterStateKind.FreeForTutorial:
            // The time for which it was free has ended, but not this level, in which it still is.
            case BoosterStateKind.Amount or BoosterStateKind.WithPrice when isFree:
                Only(freeText);
                break;
            case BoosterStateKind.Amount:
                ShowAmount(data.Amount.Value);
                break;
            case BoosterStateKind.TimeLimited:
                ShowTimeLeft(data.TimeLeft);
                break;
            case BoosterStateKind.WithPrice when _inventory.IsBoostersPermanentPromotionActive():
                Only(plusIcon);
                break;
            case BoosterStateKind.WithPrice:
                ShowPrice(_manager.GetPrice(BoosterType));
                break;
            // A state without a label of its own still shows a price, so the button never stays
            // blank, and the log names the state.
            default:
                ShowPrice(_manager.GetPrice(BoosterType));
                _logger.Error($"UpdateBoosterButtonUi cannot convert BoosterStateKind {data.State.Value}", Tag);
                break;
        }
    }

    protected override void OnWake()
    {
        lastBoosterClickTime = Now;
        Listen<UpdateBoosterButtonUISignal>(UpdateBoosterButtonUi);
        Listen<HoleGameTogglePauseBoostersSignal>(progressBar.TogglePauseResumeCurrentAnimation);
        Listen<HoleGameBoosterActivationStateUpdateSignal>(OnActivationStateUpdate, BoosterType);
        // A win hides the golden bar only; _isAlreadyActivated changes nowhere but in
        // OnActivationStateUpdate.
        Listen<PreLevelWinSignal>((int _, int _, LevelDifficulty _) => _onDeactivatedScenario.ExecuteSafe());
        Listen<GiftBoosterClaimedSignal>((BoosterType claimed) => OnClaimed(claimed));
        Listen<BoosterBoughtSignal>(OnBought);
        Listen<CollectibleArrivedSignal>((GiftData gift) => OnArrived(gift).Forget());
        Listen<PlayBoosterButtonTimerTutorialAnimationSignal>((BoosterType shown) => PlayTimerTutorialAnimation(shown).Forget());
        EventManager.TutorialActivated += HideContents;
        EventManager.TutorialDisabled += UpdateBoosterButtonUi;
        Handler.BoosterViewData.State.OnValueChanged += OnStateChanged;
        // These three are plain events, so each needs its own removal here. Otherwise they would
        // go on calling a button that has ended, and would keep it in memory.
        AtEnd(() =>
        {
            EventManager.TutorialActivated -= HideContents;
            EventManager.TutorialDisabled -= UpdateBoosterButtonUi;
            Handler.BoosterViewData.State.OnValueChanged -= OnStateChanged;
        });
    }

    /// <summary>When free time runs out, the button changes at once. When the player gets some, it changes when the gift has landed.</summary>
    private void OnStateChanged(BoosterStateKind state)
    {
        // Asks what the button last showed, not what the new state is. A change from Amount to
        // TimeLimited is therefore passed over here, and OnClaimed or OnArrived redraws later.
        if (lastState == BoosterStateKind.TimeLimited)
            UpdateBoosterButtonUi();
    }

    /// <summary>
    /// Every active update plays the opening scenario again and sets the countdown anew from the
    /// durations it carries, so a renewed booster needs no inactive update in between.
    /// </summary>
    private void OnActivationStateUpdate(HoleGameBoosterActivationStateUpdateData data)
    {
        _isAlreadyActivated = data.IsActive;
        (data.IsActive ? _onActivatedScenario : _onDeactivatedScenario).ExecuteSafe();
        if (data.IsActive)
            progressBar.PlayAnimationCountdown(data.CurrentDuration, data.TotalDuration);
    }

    private void OnClaimed(BoosterType claimed)
    {
        if (claimed == BoosterType)
            UpdateBoosterButtonUi();
    }

    /// <summary>
    /// Doesn't wait for the animation, so the new amount appears while the text is still flying;
    /// OnArrived redraws only after its pulse.
    /// </summary>
    private void OnBought(GiftData gift)
    {
        if (!IsOfMine(gift))
            return;
        boosterPurchaseAnimationText.SetNonLocalizedText($"x{gift.amount}");
        boosterPurchaseScenario.ExecuteSafe();
        UpdateBoosterButtonUi();
    }

    /// <summary>
    /// The kind is tested first because gift.type is a bare number: a gift of another kind could
    /// carry the same number as this booster.
    /// </summary>
    private bool IsOfMine(GiftData gift) => gift.giftType == GiftType.Booster && (BoosterType)gift.type == BoosterType;

    private async Task OnArrived(GiftData gift)
    {
        if (!IsOfMine(gift))
            return;
        await _collectibleScenario.ExecuteCommandsSafe();
        // The screen may have closed during the wait, and a button that has ended must not be
        // redrawn.
        if (this.Alive())
            UpdateBoosterButtonUi();
    }

    /// <summary>Starts the free time that was waiting for the player, and shows the clock on the button.</summary>
    private async Task PlayTimerTutorialAnimation(BoosterType shown)
    {
        if (shown != BoosterType)
            return;
        // The handler comes first, because the redraw reads its state. In the reverse order the
        // clock would pop up over the old label.
        Handler.ShowLimitedTimeTutorial();
        UpdateBoosterButtonUi();
        if (Handler.State is BoosterStateKind.Amount or BoosterStateKind.TimeLimited or BoosterStateKind.WithPrice)
            await timerTutorialAnimation.ExecuteCommandsSafe();
        else
            _logger.Error($"PlayTimerTutorialAnimation cannot convert BoosterStateKind {Handler.State}", Tag);
    }

    private void ShowUnlockLevel()
    {
        // The bubble and the signal get the same text, so listeners learn exactly what the player
        // was told.
        var message = GetBoosterBubbleMessage();
        SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(
            new BubbleDisplayerInfo(message, new(0, 100), SceneObject, (1, 1), BubbleTextDisplayKind.BoosterButtonToolTip));
        SignalBus.Get<LockedBoosterIconClickedSignal>().Invoke(new(BoosterType, message));
    }

    /// <summary>
    /// The unlock level fills "{0}": for level 12 the default text reads "Unlocks at Level 12".
    /// </summary>
    private string GetBoosterBubbleMessage() =>
        LocalizationUtil.GetTranslationOrDefault("booster_locked_button", "Unlocks at Level {0}", parameters: [GetUnLockLevel()]);
}
