using Core.Signal;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Game.Boosters;

/// <summary>One booster on the play screen: how many there are, what one costs, and how long it still works.</summary>
public sealed partial class BoosterButtonController : GameView
{
    /// <summary>Between two uses.</summary>
    private const float BooterTimeDelay = 0.1f;

    private IBoosterInventoryService _inventory = null!;
    private BoosterManager _manager = null!;
    private IConfigDefaultsService _defaults = null!;
    private double _lastBoosterClickTime;
    private bool _isAlreadyActivated;

    public BoosterType BoosterType { get; }

    private BoosterInventoryHandler Handler => _inventory.GetBoosterHandler(BoosterType);
    private static double Now => GameHost.Current.Clock.Now;

    [Inject]
    public void Construct(IBoosterInventoryService inventory, BoosterManager manager, IConfigDefaultsService defaults) =>
        (_inventory, _manager, _defaults) = (inventory, manager, defaults);

    public int GetUnLockLevel() => Handler.GetBoosterUnlockLevel();

    public void OnButtonDown()
    {
        if (Now - _lastBoosterClickTime <= BooterTimeDelay || _isAlreadyActivated && !_defaults.GetToggle("triggered_booster_ftue"))
            return;
        if (Handler.State == BoosterStateKind.Locked)
        {
            TellUnlockLevel();
            return;
        }
        if (!_manager.TryClickBoosterButton(BoosterType))
            return;
        UpdateBoosterButtonUi();
        _lastBoosterClickTime = Now;
        SignalBus.Get<BoosterUsedSignal>().Invoke();
    }

    public void UpdateBoosterButtonUi()
    {
        var data = Handler.BoosterViewData;
        switch (data.State.Value)
        {
            case BoosterStateKind.Locked:
                ShowLocked(GetUnLockLevel());
                break;
            case BoosterStateKind.Amount:
                ShowAmount(data.Amount.Value);
                break;
            case BoosterStateKind.FreeForTutorial:
                ShowFree();
                break;
            case BoosterStateKind.TimeLimited:
                ShowTimeLeft(data.TimeLeft.Value);
                break;
            case BoosterStateKind.None or BoosterStateKind.WithPrice:
                ShowPrice(_manager.GetPrice(BoosterType));
                break;
        }
    }

    protected override void OnWake()
    {
        _lastBoosterClickTime = Now;
        Listen<UpdateBoosterButtonUISignal>(UpdateBoosterButtonUi);
        Listen<HoleGameTogglePauseBoostersSignal>(_progressBar.TogglePauseResumeCurrentAnimation);
        Listen<HoleGameBoosterActivationStateUpdateSignal>(OnActivationStateUpdate, BoosterType);
    }

    private void OnActivationStateUpdate(HoleGameBoosterActivationStateUpdateData data)
    {
        _isAlreadyActivated = data.IsActive;
        _progressBar.SceneObject.Active = data.IsActive;
        if (data.IsActive)
            _progressBar.PlayAnimationCountdown(data.CurrentDuration, data.TotalDuration);
    }

    private void TellUnlockLevel() => SignalBus.Get<ShowTooltipSignal>().Invoke(new ShowTooltipSignalPayload(
        TooltipAsset, new GenericTextTooltipData((RectTransform)Transform, "booster_locked_button", "Unlocks at Level {0}", dynamicParams: GetUnLockLevel())));
}
